import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {failureText} from '@/api/wire/failure-text'
import {Button} from '@/shell/controls/button'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'

/** A reader tells of a failure by itself. */
const spoken = {role: 'alert', accessibilityLiveRegion: 'polite'} as const

type Attempt = {isError: boolean; isFetching?: boolean; refetch: () => unknown}
type Query<Data> = Attempt & {data?: Data; isPending?: boolean; error: unknown}
type Notice = {icon?: ReactNode; title?: string; line?: string}
type Failure = Notice & {retry?: string}

type ListStateProps<Data> = {
  query: Query<Data>
  loading?: Notice
  /** In place of the failure's own sentence and of "重试". */
  failed?: Failure
  /** What an empty list says once it has loaded. */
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
  const isEmpty = Array.isArray(data) && !data.length
  if (children && data !== undefined && !isPending && !(isEmpty && empty)) return children(data)
  if (isError && !isFetching)
    return (
      <NoticeView isFailure title={failed ? undefined : failureText(error)} {...failed}>
        <Button soft label={failed?.retry ?? '重试'} onPress={() => void refetch()} style={styles.retry} />
      </NoticeView>
    )
  if (empty && !isPending && !isError) return <NoticeView {...empty} />
  return (
    <NoticeView {...loading}>
      <Spinner size="large" />
    </NoticeView>
  )
}

type RefreshFailedProps = Failure & {query: Attempt; accessibilityLabel?: string}

/** One row that offers another try: above what is still there from the last time, or where there is room for no more. */
export function RefreshFailed({query, icon, title, line, retry, accessibilityLabel}: RefreshFailedProps) {
  const {colors} = useAppTheme()
  const {isError, isFetching = false, refetch} = query
  if (!isError) return null
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityLiveRegion="polite"
      aria-busy={isFetching}
      disabled={isFetching}
      onPress={() => void refetch()}
      style={({pressed}) => [
        styles.row,
        {backgroundColor: colors.surface},
        (pressed || isFetching) && underFinger,
      ]}
    >
      {icon}
      <View style={[styles.words, !!retry && styles.fill]}>
        {!!title && <Text style={[type(15, '600'), {color: colors.tint}]}>{title}</Text>}
        {!!line && (
          <Text selectable style={[type(14), {color: colors.secondaryText}]}>
            {line}
          </Text>
        )}
      </View>
      {!!retry && <Text style={[type(15, '600'), {color: colors.tint}]}>{retry}</Text>}
    </Pressable>
  )
}

type PagedQuery = Attempt & {
  isFetchingNextPage: boolean
  isFetchNextPageError: boolean
  fetchNextPage: () => unknown
}

/** The foot of a list that loads more as it is scrolled. */
export function ListEnd({query, failed}: {query: PagedQuery; failed: string}) {
  if (query.isFetchingNextPage) return <Spinner size="small" />
  if (!query.isError || query.isFetching) return null
  return (
    <View accessibilityLiveRegion="polite">
      <Button
        soft
        label={failed}
        onPress={() => void (query.isFetchNextPageError ? query.fetchNextPage() : query.refetch())}
      />
    </View>
  )
}

type NoticeViewProps = Notice & {isFailure?: boolean; children?: ReactNode}

function NoticeView({icon, title, line, isFailure, children}: NoticeViewProps) {
  const {colors} = useAppTheme()
  return (
    <View {...(isFailure && spoken)} style={styles.notice}>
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
  row: {
    // In a parent that centres, a phone would leave the words no width beside the retry.
    alignSelf: 'stretch',
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: radii.control,
  },
  words: {flexShrink: 1, gap: 2},
  fill: {flex: 1},
})
