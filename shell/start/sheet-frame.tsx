import type {NativeStackNavigationOptions} from 'expo-router'
import type {ReactElement} from 'react'

/** The phone's navigator draws sheets itself. */
export const sheetOptions: NativeStackNavigationOptions = {presentation: 'formSheet'}

type Frame = {children: ReactElement; options: NativeStackNavigationOptions}
export const sheetLayout = ({children}: Frame) => children
