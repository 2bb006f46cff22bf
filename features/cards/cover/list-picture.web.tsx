import {Asset} from 'expo-asset'
import {smallCopy} from '@/api/schema/media'
import {onLineBack} from '@/api/wire/line-back'
import {PHOTO_SCALE} from './card-layout'
import type {ListPictureProps} from './list-picture'

/** The browser's own picture. The shared one draws itself three more times as it loads, which a fast list feels. */
export function ListPicture({source, fit = 'cover', fadesIn, enlarged}: ListPictureProps) {
  const uri = typeof source === 'string' ? smallCopy(source) : Asset.fromModule(source).uri
  return (
    <img
      key={uri}
      ref={fadesIn ? fadeInOnceLoaded : comeWithTheLine}
      src={uri}
      alt=""
      style={{
        position: 'absolute',
        inset: 0,
        width: '100%',
        height: '100%',
        objectFit: fit,
        scale: enlarged ? PHOTO_SCALE : undefined,
        pointerEvents: 'none',
      }}
    />
  )
}

/** Until it is whole it stays unseen: on a weak line it would build up in strips. */
function fadeInOnceLoaded(picture: HTMLImageElement | null) {
  if (!picture || picture.complete) return
  const show = () => (picture.style.opacity = '')
  picture.style.opacity = '0'
  picture.onload = () => {
    show()
    picture.animate({opacity: [0, 1]}, 180)
  }
  return comeWithTheLine(picture, show)
}

/** What failed for want of a signal is asked for again when there is one. */
function comeWithTheLine(picture: HTMLImageElement | null, onFailure?: () => void) {
  if (!picture) return
  let stop = () => {}
  picture.onerror = () => {
    onFailure?.()
    stop()
    stop = onLineBack(() => {
      stop()
      picture.setAttribute('src', picture.src)
    })
  }
  return () => stop()
}
