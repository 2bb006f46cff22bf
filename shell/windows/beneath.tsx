import {type ReactNode, useRef} from 'react'
import {StyleSheet, View} from 'react-native'
import {useInertBeneath} from '@/platform/screen/beneath'

/** What something covers at times. Readers and the Tab key then stay away from it, and find back afterwards. */
export function Beneath({covered, children}: {covered: boolean; children: ReactNode}) {
  const view = useRef<View>(null)
  useInertBeneath(view, covered)
  return (
    <View
      ref={view}
      // Otherwise a phone makes this view only when it is covered, and moves maps and live pictures into it.
      collapsable={false}
      importantForAccessibility={covered ? 'no-hide-descendants' : 'auto'}
      style={StyleSheet.absoluteFill}
    >
      {children}
    </View>
  )
}
