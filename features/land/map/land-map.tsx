import {memo, type ReactNode, type Ref} from 'react'
import {View} from 'react-native'
import Svg from 'react-native-svg'
import type {LandParcel, VillageLocation} from '@/api/schema/land-parcel'
import {landColors} from './land-colors'
import {VillageMarker} from './village-marker'

export type LandMapHandle = {
  /** Back to the first view, at once. */
  reset: () => void
  zoom: (factor: number) => void
  /** Where on the screen the home village's drawing ends, in points from the map's top. */
  getVillageAnchor: () => number
}

export type LandMapProps = {
  mapRef?: Ref<LandMapHandle>
  /** The middle of the map. */
  homeVillage?: VillageLocation | null
  /** Also the one that is being entered. */
  parcels: LandParcel[]
  dark: boolean
  /** The map's size in points. */
  width: number
  height: number
  onSelect: (parcelId: string) => void
  onBlankTap?: () => void
  onVillagePress?: () => void
  /** While given, a dashed place waits for the first parcel. */
  onAddFirstParcel?: () => void
  /** Fly to that place, once. */
  revealFirstParcel?: boolean
  onCaptionChange?: (text: string, nearHomeVillage: boolean) => void
  selectedParcelId?: string | null
  draftParcelId?: string
  /** How much of the map's bottom a panel covers while a parcel is selected. */
  detailHeight?: number
  topInset?: number
  /** Draw the children below the parcels. */
  weatherBehindParcels?: boolean
  /** What lies over the map, such as its weather. */
  children?: ReactNode
}

/** The land around the home village, drawn anew only when a property changes. */
export const StableLandMap = memo(function StableLandMap(props: LandMapProps) {
  const {homeVillage, dark, width, height, children} = props
  return (
    <View style={{width, height, overflow: 'hidden', backgroundColor: landColors(dark).ground}}>
      <Svg width={width} height={height} viewBox="-300 -400 600 800">
        {homeVillage && <VillageMarker x={0} y={0} name={homeVillage.village} dark={dark} isHome />}
      </Svg>
      {children}
    </View>
  )
})
