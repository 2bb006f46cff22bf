import {cpSync, mkdirSync} from 'node:fs'
import path from 'node:path'

const SOURCE = 'node_modules/@mediapipe/face_detection'
const TARGET = 'public/face-finder'
const FILES = [
  'face_detection.js',
  'face_detection_short.binarypb',
  'face_detection_short_range.tflite',
  'face_detection_solution_simd_wasm_bin.js',
  'face_detection_solution_simd_wasm_bin.wasm',
  'face_detection_solution_simd_wasm_bin.data',
]

/** Puts beside the page what finds faces in a browser: its files ask for each other by address. */
export function placeFaceFinder() {
  mkdirSync(TARGET, {recursive: true})
  for (const file of FILES) cpSync(path.join(SOURCE, file), path.join(TARGET, file))
}
