const preset = require('jest-expo/android/jest-preset')

const alias = {
  '^@/(.*)$': '<rootDir>/$1',
  '^iconoir/(.*)$': '<rootDir>/node_modules/iconoir-react-native/dist/regular/$1',
  '^iconoir-solid/(.*)$': '<rootDir>/node_modules/iconoir-react-native/dist/solid/$1',
}
const {
  '\\.[jt]sx?$': [babelJest, options],
  ...assets
} = preset.transform

module.exports = {
  // For what hangs. The first test of a cold run has the whole app to compile, perhaps on a busy machine.
  testTimeout: 5 * 60 * 1000,
  projects: [
    {
      // Screens and rules, with Android's own files and the React Compiler, as the phone has them.
      displayName: 'app',
      preset: 'jest-expo/android',
      testMatch: ['<rootDir>/{api,features,platform,shell}/**/*.test.{ts,tsx}'],
      moduleNameMapper: alias,
      setupFiles: [...(preset.setupFiles ?? []), '<rootDir>/jest.setup.js'],
      transform: {
        ...assets,
        '\\.[jt]sx?$': [babelJest, {caller: {...options.caller, supportsReactCompiler: true}}],
      },
    },
    {
      // The local server, and the app's calls against it, in plain Node.
      displayName: 'server',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/server/**/*.test.ts'],
      setupFiles: ['<rootDir>/server/test-device/setup.ts'],
      // The device in memory: files, key store.
      moduleNameMapper: {
        '^@/platform/(?:.*/)?(.*)$': '<rootDir>/server/test-device/$1',
        '^expo/virtual/env$': '<rootDir>/server/test-device/env',
        ...alias,
      },
      transform: {'\\.[jt]sx?$': ['babel-jest', {presets: ['babel-preset-expo']}]},
    },
  ],
}
