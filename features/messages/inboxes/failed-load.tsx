/*
 * Draws a line of text that is also a button: pressing it asks the given query to load again. When
 * it is shown is up to the caller.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

/**
 * Just `refetch` is asked for, so a query with any kind of data fits.
 */
type FailedLoadProps = {label: string; query: {refetch: () => unknown}}

/** Stands above rows that are still there from the last time. */
export function FailedLoad({label, query}: FailedLoadProps) {
  const {colors} = useAppTheme()
  // The result of `refetch` is dropped, so nothing here waits for it.
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => void query.refetch()}
      style={({pressed}) => [styles.line, pressed && underFinger]}
    >
      <Text style={[styles.text, {color: colors.secondaryText}]}>{label}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  line: {minHeight: 48, alignItems: 'center', justifyContent: 'center'},
  text: type(15, '600'),
})
