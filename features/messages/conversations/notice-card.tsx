/*
 * Draws one entry of the notice list as a row of the messages tab: a round icon, the title, the
 * time and one line of copy. The row itself is a MessageListCard, which is given the parts, and
 * opening and deletion go straight to the callbacks. No state is kept here, so what is seen
 * follows from `item` and the theme alone.
 */
import {StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {type, useAppTheme} from '@/shell/theme'
import {MessageListCard, PICTURE_SIZE} from './message-list-card'
import type {NoticeEntry} from './notices'

type NoticeCardProps = {item: NoticeEntry; onOpen: () => void; onDelete: () => void}

/** All notices of one kind, by their latest. */
export function NoticeCard({item, onOpen, onDelete}: NoticeCardProps) {
  const {colors, isDark} = useAppTheme()
  // `unread` shows as a dot and also comes first in the spoken hint. Parts that are false or empty
  // drop out before the join, so a read entry has no stray comma: copy "A" and time "5月3日" give
  // "A，5月3日".
  const {title, icon, color, soft, copy, time, unread} = item
  return (
    <MessageListCard
      accessibilityLabel={`打开${title}`}
      accessibilityHint={[unread && '未读', copy, time].filter(Boolean).join('，')}
      onOpen={onOpen}
      actions={[
        {
          label: '删除',
          accessibilityLabel: `删除${title}`,
          icon: 'trash.fill',
          backgroundColor: '#D94A4A',
          onPress: onDelete,
        },
      ]}
      picture={
        <View style={[styles.picture, {backgroundColor: isDark ? colors.elevated : soft}]}>
          <SymbolView name={icon} size={22} tintColor={color} />
        </View>
      }
      name={title}
      time={time}
    >
      <View style={styles.line}>
        <Text numberOfLines={1} style={[styles.copy, {color: colors.secondaryText}]}>
          {copy}
        </Text>
        {unread && <View accessibilityLabel="未读" style={styles.dot} />}
      </View>
    </MessageListCard>
  )
}

/**
 * The radius is derived from PICTURE_SIZE, so the picture stays a circle when that size changes.
 */
const styles = StyleSheet.create({
  picture: {
    width: PICTURE_SIZE,
    height: PICTURE_SIZE,
    borderRadius: PICTURE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  line: {flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 24},
  copy: {...type(15), flex: 1},
  dot: {width: 9, height: 9, borderRadius: 5, backgroundColor: '#2F7DF6'},
})
