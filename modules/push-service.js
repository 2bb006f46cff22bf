/** Both belong to whoever builds the app: what leads to the phones' push service, and the project that pushes. */
module.exports = (config) => {
  const googleServicesFile = process.env.PUSH_SERVICES_FILE
  const projectId = process.env.PUSH_PROJECT
  if (googleServicesFile) config.android = {...config.android, googleServicesFile}
  if (projectId) config.extra = {...config.extra, eas: {...config.extra?.eas, projectId}}
  return config
}
