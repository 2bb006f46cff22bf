import {useQueryClient} from '@tanstack/react-query'
import {useFocusEffect} from 'expo-router'
import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text} from 'react-native'
import {useAppTheme} from '@/shell/theme'
import {Screen} from './screen'

type WorkPageProps = {
  title: string
  query: {isPending: boolean; isError: boolean; isFetching: boolean}
  /** Names of the queries that are loaded anew whenever the user comes back. */
  refreshed: readonly string[]
  children: ReactNode
}

/** A tab with the user's own work. */
export function WorkPage({title, query, refreshed, children}: WorkPageProps) {
  const {colors} = useAppTheme()
  const cache = useQueryClient()
  const {isPending, isError, isFetching} = query
  function load() {
    // What is already on its way need not be sent twice.
    for (const name of refreshed) void cache.refetchQueries({queryKey: [name]}, {cancelRefetch: false})
  }
  useFocusEffect(load)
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
          style={({pressed}) => [styles.retry, pressed && styles.pressed]}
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
  pressed: {opacity: 0.55},
  retryText: {fontSize: 17, lineHeight: 24, fontWeight: '600'},
})
