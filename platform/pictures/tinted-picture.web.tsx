/*
 * Shows a picture through an SVG filter that the browser applies itself, so a new matrix needs no
 * new decoding.
 */
import {useId, useState} from 'react'
import type {TintedPictureProps} from './tinted-picture'

export function TintedPicture({uri, matrix, fit}: TintedPictureProps) {
  const filter = useId()
  // Holds the address that failed instead of a flag, so another address is tried at once without a
  // reset.
  const [broken, setBroken] = useState<string>()
  return (
    <>
      <svg width={0} height={0} style={{position: 'absolute'}}>
        {/* Without the colour space the colours would differ from those of the finished picture. */}
        <filter id={filter} colorInterpolationFilters="sRGB">
          <feColorMatrix values={matrix.join(' ')} />
        </filter>
      </svg>
      {broken !== uri && (
        <img
          src={uri}
          alt=""
          draggable={false}
          onError={() => setBroken(uri)}
          style={{
            position: 'absolute',
            width: '100%',
            height: '100%',
            objectFit: fit,
            filter: `url(#${CSS.escape(filter)})`,
          }}
        />
      )}
    </>
  )
}
