/*
 * Shows the land around the home village and handles taps on it. The layout gives places in world
 * pixels, and one shared camera turns them into points for the painted pictures, the ground layer
 * and the labels, so these move together. Without a selected parcel it is an overview with
 * villages and names; with one, the camera goes to that parcel and later returns to where it was.
 * Pictures and the choice of labels follow the frame painted last, while the layers follow the
 * camera itself.
 */
import {memo, type ReactNode, type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef} from 'react'
import {StyleSheet, View} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import {cancelAnimation, useDerivedValue, withTiming} from 'react-native-reanimated'
import {containsMapPoint} from '@/api/schema/land/land-geometry'
import {SCHEMATIC_VILLAGE} from '@/api/schema/land/land-layout'
import type {LandParcel, VillageLocation} from '@/api/schema/land/land-parcel'
import {useAppTheme} from '@/shell/theme'
import {FirstParcelGuide} from './first-parcel-guide'
import {HomeVillageOverlay} from './home-village-overlay'
import {initialLandCamera, type LandCamera, parcelFocusCamera, VIEW_WIDTH} from './land-camera'
import {landColors} from './land-colors'
import {
  AcreageLabel,
  LEAST_PARCEL_LABEL_SCALE,
  ParcelMapLabel,
  VillageName,
  villageNameShows,
} from './map-labels'
import {GroundLayer, LabelLayer} from './map-layers'
import {MapStatusLine} from './map-status-line'
import {MovingPicture} from './moving-picture'
import type {Frame} from './shape'
import {parcelTenureLabels} from './tenure-labels'
import {useLandLayout} from './use-land-layout'
import {useMapCamera} from './use-map-camera'
import {useMapCaption} from './use-map-caption'
import {useMapShapes} from './use-map-shapes'
import {useNearbyVillages} from './use-nearby-villages'
import {usePaintedFrame} from './use-painted-frame'
import {useRoadData} from './use-road-data'
import {VillageRipple} from './village-ripple'

export type LandMapHandle = {
  /** Back to the first view, at once. */
  reset: () => void
  zoom: (factor: number) => void
  /** Where on the screen the home village's drawing ends, in points from the map's top. */
  getVillageAnchor: () => number
}

type LandMapProps = {
  mapRef?: Ref<LandMapHandle>
  /** The middle of the map. */
  homeVillage?: VillageLocation | null
  /** Also the one that is being entered. */
  parcels: LandParcel[]
  /** The map's size in points. */
  width: number
  height: number
  /**
   * While a parcel is selected, only a tap on that same parcel gets here.
   */
  onSelect: (parcelId: string) => void
  /**
   * Called in the overview alone, when a tap meets neither the village, the first parcel's place
   * nor a parcel.
   */
  onBlankTap?: () => void
  onVillagePress?: () => void
  /** While given, a dashed place waits for the first parcel. */
  onAddFirstParcel?: () => void
  /** Fly to that place, once. */
  revealFirstParcel?: boolean
  onCaptionChange?: (text: string, nearHomeVillage: boolean) => void
  /**
   * An id that isn't among the visible parcels counts as no selection, and the overview stays.
   */
  selectedParcelId?: string | null
  /**
   * This parcel is drawn without any label.
   */
  draftParcelId?: string
  /** How much of the map's bottom a panel covers while a parcel is selected. */
  detailHeight?: number
  topInset?: number
  /** Something that can be seen through lies over the line at the map's foot. */
  isFootCovered?: boolean
  /** Draw the children below the parcels. */
  weatherBehindParcels?: boolean
  /** What lies over the map, such as its weather. */
  children?: ReactNode
}

/** Where the first parcel will lie, in world pixels from the village. */
const FIRST_PARCEL_SITE = {x: -230, y: -560}
const FLIGHT_MS = 1400

/**
 * Tests only the point, edges included, not the size of what stands there. Names and labels
 * outside the painted frame are not rendered.
 */
const isNear = ({x, y}: {x: number; y: number}, frame: Frame) =>
  x >= frame.x && x <= frame.x + frame.width && y >= frame.y && y <= frame.y + frame.height

/** The land around the home village, drawn anew only when a property changes. */
export const StableLandMap = memo(function StableLandMap(props: LandMapProps) {
  const {mapRef, homeVillage, parcels, width, height, selectedParcelId = null, draftParcelId} = props
  const {detailHeight = 0, topInset = 0, revealFirstParcel = false, weatherBehindParcels, children} = props
  const {onSelect, onBlankTap, onVillagePress, onAddFirstParcel, onCaptionChange, isFootCovered} = props

  const {isDark: dark} = useAppTheme()
  const layout = useLandLayout(parcels, homeVillage, height / width)
  const {center, centerX, centerY, bounds, visible, homeName, ripple} = layout
  const selected = visible.find(({parcel}) => parcel.id === selectedParcelId)
  const isOverview = !selected

  // Takes world pixels. The village comes first, then the first parcel's place, then the parcels,
  // so a parcel beneath the village's drawing can't be tapped in the overview. The two boxes don't
  // meet: the village's reaches 160 above its point, the other ends 560 - 180 = 380 above it.
  function handleTap(x: number, y: number) {
    const site = {x: centerX + FIRST_PARCEL_SITE.x, y: centerY + FIRST_PARCEL_SITE.y}
    const [fromVillageX, fromVillageY] = [x - centerX, y - centerY]
    if (
      isOverview &&
      onVillagePress &&
      Math.abs(fromVillageX) <= 170 &&
      fromVillageY >= -160 &&
      fromVillageY <= 275
    )
      return onVillagePress()
    if (isOverview && onAddFirstParcel && Math.abs(x - site.x) <= 210 && Math.abs(y - site.y) <= 180)
      return onAddFirstParcel()
    // Where parcels overlap, the later one in the list wins. While one is selected the others are
    // not asked at all.
    const tapped = (selected ? [selected] : visible).findLast(({projected}) =>
      containsMapPoint(projected, [x, y]),
    )
    if (tapped) return onSelect(tapped.parcel.id)
    if (isOverview) onBlankTap?.()
  }

  const initial = initialLandCamera([centerX, centerY], width, height)
  const {camera, unit, gesture, resetCamera, zoom} = useMapCamera(bounds, width, height, handleTap, initial)
  const viewHeight = height / unit
  // Without a dependency list the handle is made anew after each render, so it works with the
  // present center and unit.
  useImperativeHandle(mapRef, () => ({
    reset: resetCamera,
    zoom,
    // 275 is also the lower edge of the village's tap area. With the camera's y 1000 above the
    // village, scale 0.5 and unit 0.65, this gives 1275 * 0.5 * 0.65, about 414 points.
    getVillageAnchor: () => (centerY + 275 - camera.get().y) * camera.get().scale * unit,
  }))

  // The overview's camera while a parcel is selected, otherwise empty.
  const cameraBefore = useRef<LandCamera>(undefined)
  const focus = selected && parcelFocusCamera(selected, width, height - detailHeight, topInset)
  // `focus` is a new object in each render. Its bare numbers let the effect run only when the
  // target really changes, so a rerender doesn't undo the user's dragging.
  const {x: focusX, y: focusY, scale: focusScale} = focus ?? {}
  useLayoutEffect(() => {
    if (focusX !== undefined && focusY !== undefined && focusScale !== undefined) {
      // Going straight from one parcel to another keeps the first remembered camera, so closing
      // the last one leads back to the overview and not to the parcel before.
      cameraBefore.current = cameraBefore.current ?? camera.get()
      camera.set({x: focusX, y: focusY, scale: focusScale})
    } else if (cameraBefore.current) {
      camera.set(cameraBefore.current)
      // Emptied so that the next selection remembers the view of its own time.
      cameraBefore.current = undefined
    }
  }, [camera, focusX, focusY, focusScale])

  // Keeps the flight to one for as long as the map is mounted, though the effect runs again when
  // the layout or size changes.
  const hasFlown = useRef(false)
  const {x: initialX, y: initialY, scale: initialScale} = initial
  useEffect(() => {
    if (!revealFirstParcel || hasFlown.current) return
    hasFlown.current = true
    // Dividing by `unit` makes a world pixel 0.7 points on a screen of any width.
    const scale = 0.7 / unit
    camera.set({x: centerX - VIEW_WIDTH / 2 / scale, y: centerY - viewHeight / 2 / scale, scale})
    // The animation starts from the value set just before, the village in the middle of the view,
    // and ends at the first view.
    camera.set(withTiming({x: initialX, y: initialY, scale: initialScale}, {duration: FLIGHT_MS}))
    return () => cancelAnimation(camera)
  }, [camera, revealFirstParcel, centerX, centerY, unit, viewHeight, initialX, initialY, initialScale])

  const places = visible.map(({x, y, parcel: {name}}) => ({x, y, name}))
  useMapCaption(
    camera,
    viewHeight,
    {x: centerX, y: centerY, name: homeName},
    isOverview ? places : undefined,
    onCaptionChange,
  )

  const villages = useNearbyVillages(center, bounds, homeName)
  const roads = useRoadData(camera, unit, height, `${centerX}:${centerY}`)
  const shapes = useMapShapes({
    layout,
    selectedParcelId: selected?.parcel.id,
    draftParcelId,
    villages: villages.shown,
    roads,
    dark,
  })
  const frame = usePaintedFrame(camera, unit, height)
  // Dragging leaves this number as it is, so labels find their places anew only on a zoom.
  const cameraScale = useDerivedValue(() => camera.get().scale)
  const label = {cameraScale, unit, dark}
  const place = {camera, unit, originX: centerX, originY: centerY}

  // Later layers lie over earlier ones: picture, ground, children, then labels. With
  // `weatherBehindParcels` the picture is split in two, and the parcels are painted above the
  // children. The children take no touches, which leaves those to the gesture around them.
  return (
    <View style={[styles.map, {width, height, backgroundColor: landColors(dark).ground}]}>
      <GestureDetector gesture={gesture}>
        <View style={StyleSheet.absoluteFill} collapsable={false}>
          <MovingPicture {...place} frame={frame} shapes={weatherBehindParcels ? shapes.below : shapes.all} />
          {isOverview && (
            <GroundLayer {...place} scale={frame.landScale}>
              {homeName !== '' && (
                <HomeVillageOverlay
                  {...SCHEMATIC_VILLAGE}
                  dark={dark}
                  name={homeName}
                  onPress={onVillagePress}
                />
              )}
              {onAddFirstParcel && (
                <FirstParcelGuide
                  {...FIRST_PARCEL_SITE}
                  dark={dark}
                  reveal={revealFirstParcel}
                  onAdd={onAddFirstParcel}
                />
              )}
              {villageNameShows(frame.landScale) &&
                villages.shown
                  .filter((village) => isNear(village, frame))
                  .map(({id, x, y, name}) => (
                    <VillageName key={id} x={x - centerX} y={y - centerY} dark={dark} name={name} />
                  ))}
              {ripple !== undefined && <VillageRipple radius={ripple} dark={dark} />}
            </GroundLayer>
          )}
          <View style={[StyleSheet.absoluteFill, styles.untouchable]}>{children}</View>
          {weatherBehindParcels && <MovingPicture {...place} frame={frame} shapes={shapes.parcels} />}
          <LabelLayer {...place}>
            {isOverview &&
              frame.landScale / unit >= LEAST_PARCEL_LABEL_SCALE &&
              visible
                .filter((item) => item.parcel.id !== draftParcelId && isNear(item, frame))
                .map(({x, y, parcel}) => (
                  <ParcelMapLabel
                    key={parcel.id}
                    {...label}
                    x={x - centerX}
                    y={y - centerY}
                    parcel={parcel}
                  />
                ))}
            {selected &&
              selected.parcel.id !== draftParcelId &&
              parcelTenureLabels(selected).map((part) => (
                <AcreageLabel
                  key={part.label}
                  {...label}
                  x={selected.x + part.x - centerX}
                  y={selected.y + part.y - centerY}
                  area={part.area}
                />
              ))}
          </LabelLayer>
        </View>
      </GestureDetector>
      {!isFootCovered && <MapStatusLine {...{villages, roads}} />}
    </View>
  )
})

/**
 * Layers reach beyond the map's edges as the camera moves, and are cut off there.
 */
const styles = StyleSheet.create({
  map: {overflow: 'hidden'},
  untouchable: {pointerEvents: 'none'},
})
