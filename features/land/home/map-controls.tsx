/*
 * Lays the floating buttons over the map: close, list and reset along the top, zoom and weather at
 * the side. Presses go either to the map through its ref or to the parent's callbacks, and most of
 * them also restart the countdown in the shared hiding controls. When that countdown ends the
 * layer turns transparent and lets touches through, but stays mounted so that focus can still
 * reach it and bring it back.
 */
import type {ReactNode, RefObject} from 'react'
import {StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {MapGlassSurface} from '@/features/land/map-glass-surface'
import type {LandMapHandle} from '@/features/land/map/land-map'
import {chosen} from '@/shell/controls/chosen'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {ArrowUp, CloudOff, CloudRain, List, Minus, Plus, X} from '@/shell/icons/glyphs'
import {CappedText} from '@/shell/looks/capped-text'
import {type, useAppTheme} from '@/shell/theme'
import type {HidingControls} from './use-hiding-controls'

/**
 * Zooming out passes the reciprocal, 1 / 1.12 or about 0.893, so that one step in and one step out
 * multiply to 1.
 */
const ZOOM_STEP = 1.12

type MapControlsProps = {
  blurTarget: RefObject<View | null>
  /**
   * Read at the moment of a press, not while rendering. As long as the map isn't mounted the ref
   * is null, and zoom and reset do nothing.
   */
  map: RefObject<LandMapHandle | null>
  weatherEnabled: boolean
  controls: HidingControls
  onClose: () => void
  onList: () => void
  onWeather: () => void
}

/** What floats over the map while all land shows. */
export function MapControls(props: MapControlsProps) {
  const {blurTarget, map, weatherEnabled, controls, onClose, onList, onWeather} = props
  const {colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  // Wraps an action so that pressing it also restarts the time until the controls hide. The
  // wrapper returns a handler, so it can be made during render without running anything.
  const used = (act: () => void) => () => {
    controls.hideLater()
    act()
  }
  // A plain function that is called, not a component that is rendered. As a component it would be
  // a new type on each render, and React would remount the buttons and lose their focus and press
  // state.
  const glass = (content: ReactNode) => <MapGlassSurface blurTarget={blurTarget}>{content}</MapGlassSurface>
  const reset = used(() => map.current?.reset())
  // Both the pointer events and the opacity follow visible: opacity alone would leave unseen
  // buttons catching touches meant for the map.
  return (
    <View
      pointerEvents={controls.visible ? 'box-none' : 'none'}
      onFocus={() => {
        // Stops a running countdown first, so the controls can't vanish while a button holds the
        // focus. Losing the focus starts the countdown again.
        controls.stay()
        controls.show()
      }}
      onBlur={controls.hideLater}
      style={[styles.layer, {paddingTop: top + 10}, !controls.visible && styles.unseen]}
    >
      <View pointerEvents="box-none" style={styles.row}>
        {glass(
          <IconButton label="关闭地图，返回上一页" onPress={used(onClose)}>
            <X size={22} color={colors.text} />
          </IconButton>,
        )}
        <View style={styles.pair}>
          {glass(
            <IconButton label="土地清单" onPress={used(onList)}>
              <List size={22} color={colors.text} />
            </IconButton>,
          )}
          {glass(
            <IconButton label="回到初始位置" onPress={reset}>
              <ArrowUp size={22} color={colors.text} />
            </IconButton>,
          )}
        </View>
      </View>
      <View pointerEvents="box-none" style={styles.side}>
        {glass(
          <>
            <IconButton label="放大" onPress={used(() => map.current?.zoom(ZOOM_STEP))}>
              <Plus size={22} color={colors.text} />
            </IconButton>
            <IconButton label="缩小" onPress={used(() => map.current?.zoom(1 / ZOOM_STEP))}>
              <Minus size={22} color={colors.text} />
            </IconButton>
            <IconButton label="附近" onPress={reset}>
              <CappedText largest={1.4} style={[type(14, '600'), {color: colors.text}]}>
                附近
              </CappedText>
            </IconButton>
          </>,
        )}
        {glass(
          <IconButton
            label={weatherEnabled ? '关闭天气效果' : '开启天气效果'}
            {...chosen(weatherEnabled)}
            onPress={onceATap(onWeather)}
          >
            {weatherEnabled ? (
              <CloudRain size={22} color={colors.text} />
            ) : (
              <CloudOff size={22} color={colors.secondaryText} />
            )}
          </IconButton>,
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  unseen: {opacity: 0},
  layer: {...StyleSheet.absoluteFill, paddingHorizontal: 12, gap: 12},
  row: {flexDirection: 'row', justifyContent: 'space-between'},
  pair: {flexDirection: 'row', gap: 10},
  side: {alignItems: 'flex-end', gap: 12},
})
