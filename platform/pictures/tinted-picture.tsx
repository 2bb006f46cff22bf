import {Canvas, ColorMatrix, Image, type SkImage} from '@shopify/react-native-skia'
import {useEffect, useState} from 'react'
import {type LayoutChangeEvent, StyleSheet, View} from 'react-native'
import {decodePicture} from './decode-picture'
import type {ColorMatrix as Matrix} from './look-shader'

export type TintedPictureProps = {uri: string; matrix: Matrix; fit: 'contain' | 'cover'}

/** More than any phone shows of a picture. A camera's own 12 million points would take 48 MB of memory each. */
const LONGEST_SIDE = 1440
const MOST_KEPT = 12

/** The last pictures, so that fifteen filters of one are read once. What could not be read is tried again. */
const decoded = new Map<string, Promise<SkImage | undefined>>()

function decode(uri: string) {
  const reading = decoded.get(uri) ?? decodePicture(uri, LONGEST_SIDE)
  // What was asked for last stays longest.
  decoded.delete(uri)
  decoded.set(uri, reading)
  const [oldest] = decoded.keys()
  if (decoded.size > MOST_KEPT && oldest) decoded.delete(oldest)
  void reading.then((picture) => !picture && decoded.delete(uri))
  return reading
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
