/*
 * Opens a camera stream for the chosen mode and side, shows it in a video element, and offers
 * photos and films through the ref. The stream is state: once it is set, the handle is built with
 * it, and then the parent is told that it is ready. Permission is handled apart from the view: it
 * is read from the browser where that is possible, and otherwise found out by opening the devices
 * for a moment.
 */
import {useEffect, useEffectEvent, useImperativeHandle, useRef, useState} from 'react'
import type {CameraViewProps} from './camera'
import {BITS_PER_SECOND} from './film-size'
import {drawPicture} from './media.web'
import {openDevices, requireSecurePage} from './open-devices'

/** Phones play these, too. What a browser would choose by itself they often don't. */
const FILM_TYPES = ['video/mp4;codecs=avc1.42E01E,opus', 'video/mp4']

/**
 * Another mode or side changes the key, which mounts a fresh component: the old stream is closed
 * and the state starts empty, so readiness is told anew.
 */
export const CameraView = (props: CameraViewProps) => (
  <LiveCamera key={`${props.mode} ${props.facing}`} {...props} />
)

function LiveCamera(props: CameraViewProps) {
  const {ref, mode, facing, flash = false, torch = false, onReady, onUnavailable} = props
  const isLit = flash || torch
  const video = useRef<HTMLVideoElement>(null)
  const recorder = useRef<MediaRecorder>(undefined)
  const [stream, setStream] = useState<MediaStream>()
  const ready = useEffectEvent(onReady)
  const unavailable = useEffectEvent(onUnavailable)

  useEffect(() => {
    let isOpen = true
    let opened: MediaStream | undefined
    const close = () => opened?.getTracks().forEach((track) => track.stop())
    async function open() {
      opened = await openDevices({
        video: {facingMode: facing === 'back' ? 'environment' : 'user', width: 1280, height: 720},
        audio: mode === 'video',
      })
      // The view may have gone while the devices were still opening. Its cleanup then had nothing
      // to close yet, so the late stream is stopped here, or the camera would stay on.
      if (!isOpen || !video.current) return close()
      video.current.srcObject = opened
      await video.current.play()
      setStream(opened)
    }
    open().catch((error: unknown) => {
      if (!isOpen) return
      console.warn('[camera] not available', error)
      unavailable()
    })
    return () => {
      isOpen = false
      close()
    }
  }, [mode, facing])

  // Only now the handle below has the stream.
  useEffect(() => {
    if (stream) ready()
  }, [stream])

  useEffect(() => {
    const [track] = stream?.getVideoTracks() ?? []
    // Only phones have a light, and only some browsers know of it.
    const light = {advanced: [{torch: isLit} as MediaTrackConstraintSet]}
    if (track && 'torch' in track.getCapabilities()) track.applyConstraints(light).catch(() => {})
  }, [stream, isLit])

  useImperativeHandle(ref, () => ({
    async takePicture(quality) {
      if (!video.current) return undefined
      const {videoWidth: width, videoHeight: height} = video.current
      // The rectangle is the whole frame in the video's own pixels, such as 1280 by 720, not just
      // the part that "cover" leaves visible.
      return (await drawPicture(video.current, {x: 0, y: 0, width, height}, width, quality)).uri
    },
    record: (maxSeconds) =>
      new Promise((resolve, reject) => {
        if (!stream) return resolve(undefined)
        const recording = (recorder.current = new MediaRecorder(stream, {
          mimeType: FILM_TYPES.find((type) => MediaRecorder.isTypeSupported(type)),
          videoBitsPerSecond: BITS_PER_SECOND,
        }))
        // Ends the film just as stopRecording does; whichever comes first, the stop event clears
        // this timer.
        const limit = setTimeout(() => recording.stop(), maxSeconds * 1000)
        recording.addEventListener('stop', () => clearTimeout(limit))
        recording.addEventListener('error', () => reject(new Error('The film broke off')))
        // Started without a time slice, the recorder hands over its data once, after it has
        // stopped, so this is the whole film. An empty one answers undefined.
        recording.addEventListener('dataavailable', ({data}) =>
          resolve(data.size ? URL.createObjectURL(data) : undefined),
        )
        recording.start()
      }),
    stopRecording() {
      if (recorder.current?.state === 'recording') recorder.current.stop()
    },
  }))

  return (
    <video
      ref={video}
      muted
      playsInline
      style={{
        position: 'absolute',
        inset: 0,
        width: '100%',
        height: '100%',
        objectFit: 'cover',
        transform: facing === 'front' ? 'scaleX(-1)' : undefined,
      }}
    />
  )
}

/**
 * Until the query answers, `mayUse` is undefined and `canAsk` true; "prompt" makes them false and
 * true, "denied" false and false.
 */
export function useCameraAccess() {
  const [state, setState] = useState<PermissionState>()
  useEffect(() => {
    let permission: PermissionStatus | undefined
    const read = () => setState(permission?.state)
    navigator.permissions.query({name: 'camera' as PermissionName}).then(
      (found) => {
        permission = found
        read()
        found.addEventListener('change', read)
      },
      // This browser tells only when it is asked for the camera itself.
      () => setState('prompt'),
    )
    return () => permission?.removeEventListener('change', read)
  }, [])
  return {
    mayUse: state && state === 'granted',
    canAsk: state !== 'denied',
    async ask() {
      requireSecurePage()
      if (state === 'denied') throw new Error('请在浏览器的网站设置里允许使用相机，然后刷新页面。')
      // Whatever else is wrong shows once the view opens.
      const isAllowed = await mayUse({video: true}).catch(() => true)
      setState(isAllowed ? 'granted' : 'denied')
    },
  }
}

export const mayRecordSound = () => mayUse({audio: true})
export const mayFilm = () => mayUse({video: true, audio: true})

/**
 * Opens the devices only to learn the answer and stops them at once, so that none stays on. A
 * refusal gives false; any other failure goes on to the caller.
 */
async function mayUse(devices: MediaStreamConstraints) {
  try {
    const stream = await openDevices(devices)
    for (const track of stream.getTracks()) track.stop()
    return true
  } catch (error) {
    if (error instanceof DOMException && error.name === 'NotAllowedError') return false
    throw error
  }
}
