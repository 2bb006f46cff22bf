import type {ReactNode} from 'react'
import {Platform} from 'react-native'

type BarOverProps = {bar: ReactNode; children: ReactNode}

/**
 * A bar that floats over what it may blur. A browser reads and tabs in this order, and nobody should have to go through a
 * whole list to get there. On a phone the bar would find nothing to blur yet.
 */
export const BarOver = ({bar, children}: BarOverProps) =>
  Platform.OS === 'web' ? (
    <>
      {bar}
      {children}
    </>
  ) : (
    <>
      {children}
      {bar}
    </>
  )
