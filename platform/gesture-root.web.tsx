import type {PropsWithChildren} from 'react'
import {StyleSheet, View} from 'react-native'

/** A browser's gestures need no root, so their code comes with the first screen that has some. */
export const GestureRoot = ({children}: PropsWithChildren) => <View style={styles.fill}>{children}</View>

const styles = StyleSheet.create({fill: {flex: 1}})
