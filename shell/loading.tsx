/*
 * Fills the place of content with a spinner, or with the failure's text and a button that asks
 * again. The query's isError alone decides between the two, so the caller has to stop rendering
 * this once there is something to show.
 */
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {failureText} from '@/api/failure-text'
import {Button} from './button'
import {useAppTheme} from './theme'

type LoadingProps = {query: {isError: boolean; error: unknown; refetch: () => unknown}}

/** Stands in for what a query has not brought yet, and lets the user ask again when it failed. */
export function Loading({query}: LoadingProps) {
  const {colors} = useAppTheme()
  if (!query.isError)
    return (
      <View style={styles.center}>
        <ActivityIndicator accessibilityLabel="正在加载" size="large" color={colors.tertiaryText} />
      </View>
    )
  // The arrow keeps the press event from reaching refetch as an argument. The text goes away when
  // the query itself clears isError.
  return (
    <View style={styles.center}>
      <Text style={[styles.failure, {color: colors.secondaryText}]}>{failureText(query.error)}</Text>
      <Button
        soft
        label="重试"
        onPress={() => query.refetch()}
        style={styles.retry}
        labelStyle={styles.retryText}
      />
    </View>
  )
}

/**
 * Grows with a parent that has room to give, and keeps 240 points where the parent is only as high
 * as its content.
 */
const styles = StyleSheet.create({
  center: {flexGrow: 1, minHeight: 240, alignItems: 'center', justifyContent: 'center', padding: 32, gap: 18},
  failure: {fontSize: 17, lineHeight: 26, textAlign: 'center'},
  retry: {minWidth: 128, minHeight: 48, borderRadius: 24},
  retryText: {fontWeight: '600'},
})
