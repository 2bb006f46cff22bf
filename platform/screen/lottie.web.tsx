import type {AnimationItem} from 'lottie-web'
import {useEffect, useRef} from 'react'
import {View} from 'react-native'
import type {LottieProps} from './lottie'

let count = 0

/** Half as large as a whole live room, which opens sooner without it. */
const loadPlayer = () => import('lottie-web/build/player/lottie_light')

/** The player that the phone's package brings for browsers is fifteen times as large, and far slower. */
export function Lottie({animation, size, loop = false}: LottieProps) {
  const place = useRef<View>(null)
  useEffect(() => {
    let player: AnimationItem | undefined
    let isGone = false
    loadPlayer().then(
      ({default: lottie}) => {
        if (isGone) return
        player = lottie.loadAnimation({
          container: place.current as unknown as Element,
          renderer: 'svg',
          loop,
          autoplay: true,
          // It rewrites what it is given, each part as often as the document names it.
          animationData: JSON.parse(JSON.stringify(animation)),
        })
        // A document has half as many frames as a screen shows. Half of the players draw in the one time, half in the
        // other.
        player.setSubframe(false)
        player.goToAndPlay((count++ % 2) / 2, true)
      },
      (error: unknown) => console.warn('[lottie] no player', error),
    )
    return () => {
      isGone = true
      player?.destroy()
    }
  }, [animation, loop])
  return <View ref={place} style={[{width: size, height: size}, apart]} />
}

/** Its frames then paint nothing else anew. */
const apart = {contain: 'strict', willChange: 'transform'} as object
