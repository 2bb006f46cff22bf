import type {Ref} from 'react'
import {Pressable, type PressableProps, type View} from 'react-native'

/** The bundler puts it in place of the browser's own, which knows no `hitSlop`: small buttons were hard to hit there. */
export default function PressableWithReach({
  hitSlop,
  children,
  ...press
}: PressableProps & {ref?: Ref<View>}) {
  if (!hitSlop) return <Pressable {...press}>{children}</Pressable>
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof hitSlop === 'number' ? {top: hitSlop, right: hitSlop, bottom: hitSlop, left: hitSlop} : hitSlop
  return (
    <Pressable {...press}>
      {(state) => (
        <>
          <span style={{position: 'absolute', inset: `${-top}px ${-right}px ${-bottom}px ${-left}px`}} />
          {typeof children === 'function' ? children(state) : children}
        </>
      )}
    </Pressable>
  )
}
