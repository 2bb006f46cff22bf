import type {ReactNode} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {failureText} from '@/api/failure-text'
import {Button} from './button'
import {type, typography, useAppTheme} from './theme'

type Query<Data> = {
  data?: Data
  isError: boolean
  isPending?: boolean
  isFetching?: boolean
  error: unknown
  refetch: () => unknown
}
type PagedQuery = {isFetchingNextPage: boolean; isFetchNextPageError: boolean; fetchNextPage: () => unknown}
export type Notice = {icon?: ReactNode; title?: string; line?: string}

type ListStateProps<Data> = {
  query: Query<Data>
  loading?: Notice
  /** In place of the failure's own sentence and of "重试". */
  failed?: Notice & {retry?: string}
  /** Said once it has loaded, where `children` draw nothing. */
  empty?: Notice
  /** Draws what has come. A list that draws rows by itself takes this view, without any, as its empty component. */
  children?: (data: Data) => ReactNode
}

/**
 * What a query has brought. It stays when only a refresh fails. Where there is nothing, this says why: it is still
 * loading, it has failed, or there is none.
 */
export function ListState<Data>({query, loading, failed, empty, children}: ListStateProps<Data>) {
  const {data, isPending, isError, isFetching, error, refetch} = query
  if (children && data !== undefined && !isPending) {
    const content = children(data)
    if (!empty || [content].flat().some(Boolean)) return content
  }
  if (isError && !isFetching)
    return (
      <NoticeView title={failed ? undefined : failureText(error)} {...failed}>
        <Retry label={failed?.retry} onPress={refetch} />
      </NoticeView>
    )
  if (empty && !isPending && !isError) return <NoticeView {...empty} />
  return (
    <NoticeView {...loading}>
      <Spinner size="large" />
    </NoticeView>
  )
}

/** The foot of a list that loads more as it is scrolled. */
export function ListEnd({query}: {query: PagedQuery}) {
  if (query.isFetchingNextPage)
    return (
      <View style={styles.end}>
        <Spinner size="small" />
      </View>
    )
  if (!query.isFetchNextPageError) return null
  return (
    <View style={styles.end}>
      <Retry label="加载更多" onPress={query.fetchNextPage} />
    </View>
  )
}

function NoticeView({icon, title, line, children}: Notice & {children?: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.notice}>
      {icon}
      {!!title && <Text style={[styles.title, {color: colors.text}]}>{title}</Text>}
      {!!line && <Text style={[styles.line, {color: colors.secondaryText}]}>{line}</Text>}
      {children}
    </View>
  )
}

function Spinner({size}: {size: 'small' | 'large'}) {
  const {colors} = useAppTheme()
  return <ActivityIndicator accessibilityLabel="正在加载" size={size} color={colors.tertiaryText} />
}

const Retry = ({label = '重试', onPress}: {label?: string; onPress: () => unknown}) => (
  <Button soft label={label} onPress={() => void onPress()} style={styles.retry} />
)

const styles = StyleSheet.create({
  notice: {
    flexGrow: 1,
    minHeight: 240,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 32,
    paddingVertical: 40,
    gap: 10,
  },
  title: {...type(18, '600'), textAlign: 'center'},
  line: {...typography.bodyLarge, textAlign: 'center'},
  retry: {minWidth: 128, marginTop: 8, paddingHorizontal: 22},
  end: {alignItems: 'center', paddingVertical: 20},
})
