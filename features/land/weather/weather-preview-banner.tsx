/*
 * Floats a notice over the map during a weather preview, with the seconds left and a button to end
 * it. The countdown only displays: `onEnd` is called by the button, so whoever shows the banner
 * must end the preview at `endsAt`.
 */
import {type RefObject, useEffect, useState} from 'react'
import {StyleSheet, Text, type View} from 'react-native'
import {MapGlassSurface} from '@/features/land/map-glass-surface'
import {TextButton} from '@/shell/controls/text-button'
import {type, useAppTheme} from '@/shell/theme'

type WeatherPreviewBannerProps = {
  name: string
  /**
   * In milliseconds, on the same clock as `Date.now()`.
   */
  endsAt: number
  blurTarget: RefObject<View | null>
  bottom: number
  onEnd: () => void
}

/** Tells that the weather on the map is not that outside. */
export function WeatherPreviewBanner(props: WeatherPreviewBannerProps) {
  const {name, endsAt, blurTarget, bottom, onEnd} = props
  const {colors} = useAppTheme()
  return (
    <MapGlassSurface variant="sheet" blurTarget={blurTarget} style={[styles.banner, {bottom}]}>
      <Text accessibilityLiveRegion="polite" style={[type(17, '600'), {color: colors.text}]}>
        {`${name}效果预览`}
      </Text>
      <Countdown endsAt={endsAt} color={colors.secondaryText} />
      <TextButton label="结束预览，返回天气卡片" labelStyle={type(15, '600')} onPress={onEnd} />
    </MapGlassSurface>
  )
}

/**
 * Rounds up and stops at zero: 14200 ms left reads 15, and a time gone by reads 0.
 */
const secondsUntil = (time: number) => Math.max(0, Math.ceil((time - Date.now()) / 1000))

function Countdown({endsAt, color}: {endsAt: number; color: string}) {
  const [seconds, setSeconds] = useState(() => secondsUntil(endsAt))
  useEffect(() => {
    // Reads the clock anew at each tick instead of subtracting one, so late ticks do not add up.
    const timer = setInterval(() => setSeconds(secondsUntil(endsAt)), 1000)
    return () => clearInterval(timer)
  }, [endsAt])
  return (
    <Text
      style={[type(14), {color, fontVariant: ['tabular-nums']}]}
    >{`非实时天气 · ${seconds} 秒后自动结束`}</Text>
  )
}

const styles = StyleSheet.create({
  banner: {position: 'absolute', left: 12, right: 12, alignItems: 'center', paddingTop: 14, gap: 2},
})
