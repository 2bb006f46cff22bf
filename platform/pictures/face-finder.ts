import type {FaceDetection, Results} from '@mediapipe/face_detection'
import {createQueue} from '@/platform/queue'
import type {Face} from './look-shader'

/** Its files load each other by address, so they lie beside the page and not in its code. */
const FOLDER = '/face-finder/'

declare global {
  interface Window {
    FaceDetection?: typeof FaceDetection
  }
}

let loading: Promise<FaceDetection> | undefined
/** What is looked for, one picture after the other: an answer does not tell its question. */
const inTurn = createQueue()

async function load() {
  await new Promise<void>((resolve, reject) => {
    const script = document.createElement('script')
    script.src = `${FOLDER}face_detection.js`
    script.onload = () => resolve()
    script.onerror = () => reject(new Error('The face finder did not load'))
    document.head.append(script)
  })
  if (!window.FaceDetection) throw new Error('The face finder did not start')
  const finder = new window.FaceDetection({locateFile: (name) => FOLDER + name})
  finder.setOptions({model: 'short', minDetectionConfidence: 0.5})
  await finder.initialize()
  return finder
}

export const facesIn = (picture: ImageBitmap) => inTurn(() => look(picture))

async function look(picture: ImageBitmap) {
  loading ??= load()
  let finder: FaceDetection
  try {
    finder = await loading
  } catch (error) {
    // The signal may be back next time.
    loading = undefined
    throw error
  }
  const canvas = document.createElement('canvas')
  canvas.width = picture.width
  canvas.height = picture.height
  canvas.getContext('2d')?.drawImage(picture, 0, 0)
  let faces: Face[] = []
  finder.onResults(({detections}) => void (faces = detections.flatMap(faceOf)))
  await finder.send({image: canvas})
  return faces
}

function faceOf({landmarks}: Results['detections'][number]): Face[] {
  const [leftEye, rightEye, nose, mouth] = landmarks.map(({x, y}) => [x, y] as const)
  return leftEye && rightEye && nose && mouth ? [{leftEye, rightEye, nose, mouth}] : []
}
