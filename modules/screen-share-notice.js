const {AndroidConfig, withStringsXml} = require('expo/config-plugins')

/** The notice that Android shows for as long as the screen is shared. The media library brings it in English. */
const TEXTS = {
  media_projection_notification_title: '屏幕共享',
  media_projection_notification_text: '正在共享你的屏幕',
  ongoing_notification_channel_name: '屏幕共享',
}

module.exports = (config) =>
  withStringsXml(config, (project) => {
    const items = Object.entries(TEXTS).map(([$name, _]) => ({$: {name: $name}, _}))
    project.modResults = AndroidConfig.Strings.setStringItem(items, project.modResults)
    return project
  })
