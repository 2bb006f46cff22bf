/** Both belong to whoever builds the app: what leads to the phones' push service, and the project that pushes. */
module.exports = (config) => {
  const {PUSH_SERVICES_FILE, PUSH_PROJECT} = process.env
  if (PUSH_SERVICES_FILE) config.android = {...config.android, googleServicesFile: PUSH_SERVICES_FILE}
  if (PUSH_PROJECT) config.extra = {...config.extra, eas: {...config.extra?.eas, projectId: PUSH_PROJECT}}
  return config
}
