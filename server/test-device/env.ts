/** What the bundler would have put in place of the build settings. */
export const env = process.env
