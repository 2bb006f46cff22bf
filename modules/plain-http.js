const {AndroidConfig, withAndroidManifest} = require('expo/config-plugins')

/** Android refuses unencrypted addresses. Only an app that is built for such a server may use them. */
module.exports = (config) =>
  withAndroidManifest(config, (project) => {
    const servers = [process.env.EXPO_PUBLIC_API_URL, process.env.EXPO_PUBLIC_WEBSOCKET_URL]
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults).$
    if (servers.some((address) => /^(http|ws):/i.test(address)))
      application['android:usesCleartextTraffic'] = 'true'
    else delete application['android:usesCleartextTraffic']
    return project
  })
