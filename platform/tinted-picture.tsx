import {Canvas, ColorMatrix, Image, Skia, type SkImage} from '@shopify/react-native-skia'
import {useEffect, useState} from 'react'
import {type LayoutChangeEvent, StyleSheet, View} from 'react-native'
import type {ColorMatrix as Matrix} from './look-shader'

export type TintedPictureProps = {uri: string; matrix: Matrix; fit: 'contain' | 'cover'}

/** More than any phone shows of a picture. A camera's own 12 million points would take 48 MB of memory each. */
const LONGEST_SIDE = 1440
const MOST_KEPT = 12

/** The last pictures, so that fifteen filters of one are read once. What could not be read is tried again. */
const decoded = new Map<string, Promise<SkImage | undefined>>()

function decode(uri: string) {
  const reading = decoded.get(uri) ?? read(uri).catch(() => undefined)
  // What was asked for last stays longest.
  decoded.delete(uri)
  decoded.set(uri, reading)
  const [oldest] = decoded.keys()
  if (decoded.size > MOST_KEPT && oldest) decoded.delete(oldest)
  void reading.then((picture) => !picture && decoded.delete(uri))
  return reading
}

async function read(uri: string) {
  const whole = Skia.Image.MakeImageFromEncoded(await Skia.Data.fromURI(uri))
  if (!whole) return undefined
  const scale = Math.min(1, LONGEST_SIDE / Math.max(whole.width(), whole.height()))
  const [width, height] = [Math.round(whole.width() * scale), Math.round(whole.height() * scale)]
  const surface = Skia.Surface.Make(width, height)
  if (!surface) return whole
  const [from, to] = [Skia.XYWHRect(0, 0, whole.width(), whole.height()), Skia.XYWHRect(0, 0, width, height)]
  surface.getCanvas().drawImageRect(whole, from, to, Skia.Paint())
  const small = surface.makeImageSnapshot()
  surface.dispose()
  whole.dispose()
  return small
}

/** Fills its parent with a picture, whose colours go through a matrix. Nothing shows of what can't be read. */
export function TintedPicture({uri, matrix, fit}: TintedPictureProps) {
  const [picture, setPicture] = useState<SkImage>()
  const [size, setSize] = useState({width: 0, height: 0})

  useEffect(() => {
    let isCurrent = true
    void decode(uri).then((read) => isCurrent && setPicture(read))
    return () => {
      isCurrent = false
    }
  }, [uri])

  function measure({nativeEvent}: LayoutChangeEvent) {
    const {width, height} = nativeEvent.layout
    setSize((before) => (before.width === width && before.height === height ? before : {width, height}))
  }

  return (
    <View onLayout={measure} style={StyleSheet.absoluteFill}>
      {picture && size.width > 0 && size.height > 0 && (
        <Canvas style={StyleSheet.absoluteFill}>
          <Image image={picture} fit={fit} x={0} y={0} {...size}>
            <ColorMatrix matrix={[...matrix]} />
          </Image>
        </Canvas>
      )}
    </View>
  )
}
