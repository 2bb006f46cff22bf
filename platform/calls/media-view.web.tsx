/*
 * Puts a stream into a video element through a ref, because srcObject has no HTML attribute and
 * must be set on the element itself; another stream replaces the former one in the same element.
 */
import {useEffect, useRef} from 'react'
import type {MediaViewProps} from './media-view'

/** Fills its parent with a moving picture. Its sound is played elsewhere. */
export function MediaView({stream, fit = 'cover', mirrored = false}: MediaViewProps) {
  const video = useRef<HTMLVideoElement>(null)
  useEffect(() => {
    if (video.current) video.current.srcObject = stream
  }, [stream])
  return (
    <video
      ref={video}
      autoPlay
      muted
      playsInline
      style={{
        position: 'absolute',
        inset: 0,
        width: '100%',
        height: '100%',
        objectFit: fit,
        transform: mirrored ? 'scaleX(-1)' : undefined,
        pointerEvents: 'none',
      }}
    />
  )
}
