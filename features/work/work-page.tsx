import type {ReactNode} from 'react'
import {ActivityIndicator, StyleSheet, Text} from 'react-native'
import type {QueryName} from '@/api/queries/changed'
import {RefreshFailed} from '@/shell/lists/list-state'
import {useFresh} from '@/shell/pages/use-fresh'
import {useAppTheme} from '@/shell/theme'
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
      {isPending && <ActivityIndicator accessibilityLabel="正在加载" color={colors.tint} />}
      <RefreshFailed query={{isError, isFetching, refetch: load}} title="加载失败，点击重试" />
      {children}
    </Screen>
  )
}

const styles = StyleSheet.create({
  title: {fontSize: 34, lineHeight: 41, fontWeight: '700'},
})
