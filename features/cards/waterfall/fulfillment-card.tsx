/*
 * Draws the figures below a card of finished work: a block with a line on top, and inside it
 * views, likes and a status. The block takes any children, so callers can put lines of their own
 * around the figures.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {Eye, Heart} from '@/shell/icons/glyphs'
import {type, useAppTheme} from '@/shell/theme'

/** The block of figures under the card of finished work. */
export function FulfillmentCardData({children}: {children?: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.block, {backgroundColor: colors.surface, borderTopColor: colors.separator}]}>
      {children}
    </View>
  )
}

/**
 * A missing number becomes "—", while 0 stays "0"; 12345 is written "12,345".
 */
const figure = (value?: number) => value?.toLocaleString('zh-CN') ?? '—'

type FulfillmentCardStatsProps = {views?: number; likes?: number; status?: string}

/**
 * Each icon and its number are read out as one element. The label tells a number not yet counted
 * from a zero, which "—" alone would not do aloud. An empty status leaves no line.
 */
export function FulfillmentCardStats({views, likes, status}: FulfillmentCardStatsProps) {
  const {colors} = useAppTheme()
  const text = [styles.figure, {color: colors.secondaryText}]
  return (
    <>
      <View style={styles.row}>
        <View
          accessible
          accessibilityLabel={views === undefined ? '查看人数暂未统计' : `${views} 人查看`}
          style={styles.pair}
        >
          <Eye size={15} color={colors.secondaryText} />
          <Text style={text}>{figure(views)}</Text>
        </View>
        <View
          accessible
          accessibilityLabel={likes === undefined ? '点赞数暂未统计' : `${likes} 个赞`}
          style={styles.pair}
        >
          <Heart size={15} color={colors.secondaryText} />
          <Text style={text}>{figure(likes)}</Text>
        </View>
      </View>
      {!!status && <Text style={[styles.status, {color: colors.text}]}>{status}</Text>}
    </>
  )
}

const styles = StyleSheet.create({
  block: {borderTopWidth: StyleSheet.hairlineWidth, padding: 10, gap: 6},
  row: {flexDirection: 'row', gap: 16},
  pair: {flexDirection: 'row', alignItems: 'center', gap: 4},
  figure: {...type(12), fontVariant: ['tabular-nums']},
  status: type(13, '600'),
})
