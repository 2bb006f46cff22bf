import type {NativeStackNavigationOptions, NativeStackNavigationProp} from 'expo-router'
import {type ReactElement, useEffect, useState} from 'react'
import {View} from 'react-native'
import {useAppTheme} from '@/shell/theme'

/** The phone's navigator draws sheets itself. */
export const sheetOptions: NativeStackNavigationOptions = {presentation: 'formSheet'}

type Frame = {
  children: ReactElement
  options: NativeStackNavigationOptions
  navigation: NativeStackNavigationProp<Record<string, object | undefined>>
}
export const sheetLayout = ({children, options, navigation}: Frame) =>
  options.presentation === 'formSheet' ? (
    <SheetPage
      detents={Array.isArray(options.sheetAllowedDetents) ? options.sheetAllowedDetents : WHOLE}
      navigation={navigation}
    >
      {children}
    </SheetPage>
  ) : (
    children
  )

const WHOLE = [1]

/**
 * The navigator's sheet is clear, and always as high as it can be drawn up. Before that its end, where one writes, lies
 * below the screen.
 */
function SheetPage({children, detents, navigation}: Omit<Frame, 'options'> & {detents: number[]}) {
  const {colors} = useAppTheme()
  const [height = 1, setHeight] = useState(detents[0])
  useEffect(
    () =>
      navigation.addListener('sheetDetentChange', ({data}) =>
        // A closed sheet has none, and keeps its page as it was.
        setHeight((now) => detents[data.index] ?? now),
      ),
    [navigation, detents],
  )
  return (
    <View style={{flex: 1, backgroundColor: colors.surface}}>
      <View style={{height: `${(100 * height) / Math.max(...detents)}%`}}>{children}</View>
    </View>
  )
}
