import {Image} from 'expo-image'
import {StyleSheet, View} from 'react-native'
import {useAppTheme} from '@/shell/theme'
import {useChatBackground, wallpaperOf} from './use-chat-background'

/** Lies behind the messages of every chat and takes no touches. */
export function ChatBackground() {
  const {isDark} = useAppTheme()
  const isPlain = useChatBackground(({selected}) => selected === 'default')
  const picture = useChatBackground(wallpaperOf)
  if (isPlain) return <View style={[styles.layer, {backgroundColor: isDark ? '#000000' : '#F8F8FA'}]} />
  return <Wallpaper picture={picture} />
}

/** A picture behind bubbles, dimmed at night. */
export function Wallpaper({picture}: {picture?: string | number}) {
  const {isDark} = useAppTheme()
  if (!picture) return null
  // Our own pictures are pale from edge to edge, which would dazzle at night.
  const night = typeof picture === 'string' ? 'rgba(0,0,0,0.45)' : 'rgba(0,0,0,0.7)'
  return (
    <View style={styles.layer}>
      <Image source={picture} contentFit="cover" accessible={false} style={StyleSheet.absoluteFill} />
      {isDark && <View style={[StyleSheet.absoluteFill, {backgroundColor: night}]} />}
    </View>
  )
}

/** For words that lie on the wallpaper itself, without a bubble. The plain background needs nothing. */
export function useWallpaperPlate() {
  const {isDark} = useAppTheme()
  const isPlain = useChatBackground(({selected}) => selected === 'default')
  return isPlain
    ? undefined
    : [styles.plate, {backgroundColor: isDark ? 'rgba(12,14,18,0.76)' : 'rgba(255,255,255,0.78)'}]
}

const styles = StyleSheet.create({
  plate: {marginBottom: 3, paddingHorizontal: 10, paddingVertical: 3, borderRadius: 12, overflow: 'hidden'},
  layer: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
})
