/*
 * Runs the browser tests in e2e, four at a time, on a touch page of a phone's size in Chinese.
 * findBrowser picks the browser, and a pretended camera and microphone need no consent.
 */
import {defineConfig} from '@playwright/test'
import {findBrowser} from './scripts/browser'

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: 4,
  timeout: 120000,
  // A busy machine takes ten seconds only to open a page.
  expect: {timeout: 30000},
  forbidOnly: Boolean(process.env.CI),
  reporter: [['list']],
  use: {
    viewport: {width: 390, height: 844},
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    hasTouch: true,
    trace: 'retain-on-failure',
    launchOptions: {
      executablePath: findBrowser(),
      args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
    },
  },
})
