import {useEffect, useEffectEvent, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, useColorScheme, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'

/** In degrees of the map's own coordinates. */
export type Point = {latitude: number; longitude: number}

type MapPlace = Point & {id: string; name: string}

export type MapAreaProps = {
  /** The map goes there whenever this changes. A new `key` brings back one that was moved by hand. */
  center: Point
  zoom: number
  /** The radius is in metres. */
  circle?: {center: Point; radius: number; line: string; fill: string}
  /** A name just below its point. */
  label?: {point: Point; name: string}
  /** Shows where the person is. */
  person?: Point
  /** Turns until the map is there. */
  spinnerColor: string
  /** What a map draws that has no provider: the places within so many metres. */
  findPlaces: (center: Point, radius: number) => Promise<MapPlace[]>
  /** The map leaves its place. Without this it can't be moved by hand. */
  onMove?: () => void
  /** The map stands still with this point in its middle; the first time once it has loaded. */
  onRest?: (center: Point) => void
}

type Size = {width: number; height: number}

const day = {ground: '#D5E0C6', dot: '#6F7F5C', name: '#4C5940', label: '#111111'}
const night = {ground: '#1F261C', dot: '#8FA07A', name: '#C3CFB4', label: '#FFFFFF'}
/** What fills a circle by day would light up the whole map. */
const NIGHT_FILL = 'rgba(255, 255, 255, 0.07)'

const EARTH_METERS = 40075017
/** The whole earth is this wide at zoom 0. */
const WORLD = 256
const CLOSEST = 18
const FARTHEST = 8
/** Further than this the server doesn't look. */
const MOST_METERS = 50000

const worldSize = (zoom: number) => WORLD * 2 ** zoom

function project({latitude, longitude}: Point, zoom: number) {
  const sine = Math.sin((latitude * Math.PI) / 180)
  return {
    x: (longitude / 360 + 0.5) * worldSize(zoom),
    y: (0.5 - Math.atanh(sine) / (2 * Math.PI)) * worldSize(zoom),
  }
}

const unproject = (x: number, y: number, zoom: number): Point => ({
  latitude: (Math.asin(Math.tanh((0.5 - y / worldSize(zoom)) * 2 * Math.PI)) * 180) / Math.PI,
  longitude: (x / worldSize(zoom) - 0.5) * 360,
})

const metersPerUnit = (latitude: number, zoom: number) =>
  (EARTH_METERS * Math.cos((latitude * Math.PI) / 180)) / worldSize(zoom)

/**
 * A small map of the places that the server knows, of plain views. It simply draws itself again while it is moved, and
 * its names stay upright and sharp.
 */
export function DrawnMap(props: MapAreaProps) {
  const {center, zoom, circle, label, person, spinnerColor, findPlaces, onMove, onRest} = props
  const colors = useColorScheme() === 'dark' ? night : day
  const [size, setSize] = useState<Size>()
  const [camera, setCamera] = useState({center, zoom})
  const [grasped, setGrasped] = useState<typeof camera>()
  const [places, setPlaces] = useState<MapPlace[]>()

  const [asked, setAsked] = useState({center, zoom})
  if (
    asked.zoom !== zoom ||
    asked.center.latitude !== center.latitude ||
    asked.center.longitude !== center.longitude
  ) {
    setAsked({center, zoom})
    setCamera({center, zoom})
  }

  const isStill = grasped === undefined
  const {latitude, longitude} = camera.center
  const findHere = useEffectEvent(async ({width, height}: Size) => {
    const reach = Math.hypot(width, height) * metersPerUnit(latitude, camera.zoom)
    return findPlaces(camera.center, Math.min(MOST_METERS, reach))
  })
  const tellRest = useEffectEvent(() => onRest?.(camera.center))
  useEffect(() => {
    if (!size || !isStill) return
    let isCurrent = true
    findHere(size)
      .catch((error) => console.warn('[map] places not loaded', error))
      .then((found) => isCurrent && setPlaces((known) => found ?? known ?? []))
    tellRest()
    return () => {
      isCurrent = false
    }
  }, [size, isStill, latitude, longitude, camera.zoom])

  function hold() {
    setGrasped(camera)
    onMove?.()
  }
  const letGo = () => setGrasped(undefined)
  const drag = Gesture.Pan()
    .runOnJS(true)
    .onStart(hold)
    .onChange(({changeX, changeY}) =>
      setCamera(({center, zoom}) => {
        const middle = project(center, zoom)
        return {center: unproject(middle.x - changeX, middle.y - changeY, zoom), zoom}
      }),
    )
    .onFinalize(letGo)
  // What stands under the pin stays there.
  const pinch = Gesture.Pinch()
    .runOnJS(true)
    .onStart(hold)
    .onChange(({scaleChange}) =>
      setCamera(({center, zoom}) => ({center, zoom: withinReach(zoom + Math.log2(scaleChange))})),
    )
    .onFinalize(letGo)
  const onWheel = ({deltaY}: {deltaY: number}) =>
    setCamera(({center, zoom}) => ({center, zoom: withinReach(zoom - deltaY / 400)}))

  const middle = project(camera.center, camera.zoom)
  const onScreen = (point: Point) => {
    const {x, y} = project(point, camera.zoom)
    return {left: x - middle.x + (size?.width ?? 0) / 2, top: y - middle.y + (size?.height ?? 0) / 2}
  }
  const radius = circle && circle.radius / metersPerUnit(circle.center.latitude, camera.zoom)
  const map = (
    <View
      // Android would leave out a view that draws nothing, and its touches with it.
      collapsable={false}
      style={[styles.area, {backgroundColor: colors.ground}]}
      onLayout={({nativeEvent: {layout}}) => setSize({width: layout.width, height: layout.height})}
      {...(onMove && {onWheel})}
    >
      {circle && radius && (
        <View
          style={[
            styles.circle,
            onScreen(circle.center),
            {
              width: 2 * radius,
              height: 2 * radius,
              margin: -radius,
              borderRadius: radius,
              borderColor: circle.line,
              backgroundColor: colors === night ? NIGHT_FILL : circle.fill,
            },
          ]}
        />
      )}
      {size &&
        withRoom(places ?? [], label, onScreen).map(({id, name, left, top}) => (
          <View key={id} aria-hidden style={[styles.place, {left, top}]}>
            <View style={[styles.dot, {backgroundColor: colors.dot}]} />
            <Text maxFontSizeMultiplier={LARGEST_NAME} style={[styles.name, {color: colors.name}]}>
              {name}
            </Text>
          </View>
        ))}
      {person && <View style={[styles.person, onScreen(person)]} />}
      {label && (
        <View style={[styles.place, onScreen(label.point)]}>
          <Text
            maxFontSizeMultiplier={LARGEST_NAME}
            style={[styles.name, styles.label, {color: colors.label}]}
          >
            {label.name}
          </Text>
        </View>
      )}
      {!places && <ActivityIndicator color={spinnerColor} style={StyleSheet.absoluteFill} />}
    </View>
  )
  return onMove ? <GestureDetector gesture={Gesture.Simultaneous(drag, pinch)}>{map}</GestureDetector> : map
}

const withinReach = (zoom: number) => Math.min(CLOSEST, Math.max(FARTHEST, zoom))

const NAME_WIDTH = 72
const NAME_HEIGHT = 30
/** In larger letters they would lie over each other. */
const LARGEST_NAME = 1.2

/** The places whose names don't lie over others. */
function withRoom(
  places: MapPlace[],
  label: MapAreaProps['label'],
  onScreen: (point: Point) => {left: number; top: number},
) {
  const taken: {left: number; top: number}[] = []
  if (label) {
    const {left, top} = onScreen(label.point)
    // Above the label stands a pin.
    taken.push({left, top}, {left, top: top - NAME_HEIGHT})
  }
  return places.flatMap((place) => {
    const at = onScreen(place)
    const isFree = taken.every(
      ({left, top}) => Math.abs(left - at.left) > NAME_WIDTH || Math.abs(top - at.top) > NAME_HEIGHT,
    )
    if (!isFree) return []
    taken.push(at)
    return {...place, ...at}
  })
}

const styles = StyleSheet.create({
  area: {flex: 1, overflow: 'hidden', userSelect: 'none'},
  circle: {position: 'absolute', borderWidth: 2},
  // No wider than a point, so that its content stands centred under it. In a height of 0 a phone shows no name.
  place: {position: 'absolute', width: 0, alignItems: 'center', overflow: 'visible'},
  dot: {width: 6, height: 6, marginTop: -3, borderRadius: 3},
  name: {width: 120, paddingTop: 2, fontSize: 13, textAlign: 'center'},
  label: {paddingTop: 6, fontWeight: '600'},
  person: {
    position: 'absolute',
    width: 16,
    height: 16,
    margin: -8,
    borderRadius: 8,
    borderWidth: 3,
    borderColor: '#FFFFFF',
    backgroundColor: '#2F7BF6',
  },
})
