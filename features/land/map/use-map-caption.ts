import {type SharedValue, useAnimatedReaction} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {type LandCamera, VIEW_WIDTH} from './land-camera'

type Place = {x: number; y: number; name: string}
type Caption = {text: string; nearHome: boolean}

/** Wider views than this many world pixels are about all the land, not about one parcel. */
const WIDE_VIEW = 1200
const NEAR_VILLAGE = 350

/** What the view shows. `height` is the view's in its own units. */
export function captionOf(camera: LandCamera, height: number, village: Place, parcels: Place[]): Caption {
  'worklet'
  if (!parcels.length) return {text: '拖动地图，探索周边区域', nearHome: false}
  if (VIEW_WIDTH / camera.scale > WIDE_VIEW) return {text: `我的土地 · ${parcels.length} 处`, nearHome: false}
  const x = camera.x + VIEW_WIDTH / 2 / camera.scale
  const y = camera.y + height / 2 / camera.scale
  let nearest = parcels[0]!
  let least = Infinity
  for (const parcel of parcels) {
    const distance = Math.hypot(parcel.x - x, parcel.y - y)
    if (distance < least) {
      least = distance
      nearest = parcel
    }
  }
  const toVillage = Math.hypot(village.x - x, village.y - y)
  return village.name && toVillage <= NEAR_VILLAGE && toVillage <= least
    ? {text: `${village.name}为中心 · 拖动查看周边`, nearHome: true}
    : {text: `${nearest.name}附近 · 拖动查看周边`, nearHome: false}
}

/** Tells a new caption when the camera has moved to another place. */
export function useMapCaption(
  camera: SharedValue<LandCamera>,
  height: number,
  village: Place,
  /** Missing while there is nothing to tell. */
  parcels: Place[] | undefined,
  onChange: ((text: string, nearHomeVillage: boolean) => void) | undefined,
) {
  useAnimatedReaction(
    () => (parcels && onChange ? captionOf(camera.get(), height, village, parcels) : null),
    (caption, last) => {
      if (onChange && caption && (caption.text !== last?.text || caption.nearHome !== last.nearHome))
        scheduleOnRN(onChange, caption.text, caption.nearHome)
    },
  )
}
