import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text} from 'react-native'
import type {QueryName} from '@/api/changed'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {useFresh} from '@/shell/use-fresh'
import {Screen} from './screen'

type WorkPageProps = {
  title: string
  query: {isPending: boolean; isError: boolean; isFetching: boolean}
  /** Loaded anew whenever the tab is opened. */
  refreshed: readonly QueryName[]
  children: ReactNode
}

/** A tab with the user's own work. */
export function WorkPage({title, query, refreshed, children}: WorkPageProps) {
  const {colors} = useAppTheme()
  const {isPending, isError, isFetching} = query
  const load = useFresh(refreshed)
  return (
    <Screen>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        {title}
      </Text>
      {isFetching && (isPending || isError) && (
        <ActivityIndicator accessibilityLabel="正在加载" color={colors.tint} />
      )}
      {isError && !isFetching && (
        <Pressable
          accessibilityRole="button"
          onPress={load}
          style={({pressed}) => [styles.retry, pressed && underFinger]}
        >
          <Text style={[styles.retryText, {color: colors.tint}]}>加载失败，点击重试</Text>
        </Pressable>
      )}
      {children}
    </Screen>
  )
}

const styles = StyleSheet.create({
  title: {fontSize: 34, lineHeight: 41, fontWeight: '700'},
  retry: {minHeight: 44, justifyContent: 'center', alignSelf: 'flex-start'},
  retryText: type(17, '600'),
})
