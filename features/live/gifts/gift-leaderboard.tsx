/*
 * Lists a room's givers in a sheet, one row each with rank, avatar, name and beans, and polls for
 * new figures while it is mounted. The rows keep the order in which the query delivers them, and
 * the rank is taken from the data, so nothing is sorted here.
 */
import {useQuery} from '@tanstack/react-query'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {giftLeaderboardQuery} from '@/api/queries/live'
import {StageSheet} from '@/features/live/stage-sheet'
import {useLargeType} from '@/shell/looks/use-large-type'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {type} from '@/shell/theme'

const POLL_MS = 5000

/** Who has given most in a room. */
export function GiftLeaderboard({sessionId, onClose}: {sessionId: string; onClose: () => void}) {
  const {bottom} = useSafeAreaInsets()
  const isLarge = useLargeType()
  // The default turns the undefined of a query without data into an empty list, so the map and the
  // length check need no guard. The interval stands after the spread so that it wins over one in
  // the shared options.
  const {data: givers = []} = useQuery({...giftLeaderboardQuery(sessionId), refetchInterval: POLL_MS})
  // Gold goes by rank and not by place in the list, so two givers who share rank 3 both get it.
  return (
    <StageSheet
      title="本场贡献榜"
      closeLabel="关闭贡献榜"
      onClose={onClose}
      bottomInset={bottom}
      style={styles.sheet}
    >
      <ScrollView contentContainerStyle={styles.rows}>
        {givers.map(({userId, name, avatarUrl, beans, rank}) => (
          <View key={userId} accessible style={styles.row}>
            <Text style={[styles.rank, rank <= 3 && styles.top]}>{rank}</Text>
            <UserAvatar uri={avatarUrl} label={name} size={34} />
            <View style={[styles.words, isLarge && styles.stacked]}>
              <Text numberOfLines={1} style={styles.name}>
                {name}
              </Text>
              <Text style={styles.beans}>{beans} Korvi豆</Text>
            </View>
          </View>
        ))}
        {!givers.length && <Text style={styles.empty}>还没有人送出礼物</Text>}
      </ScrollView>
    </StageSheet>
  )
}

/**
 * The least width and the tabular figures of the rank keep the avatars in line from row to row.
 */
const styles = StyleSheet.create({
  sheet: {minHeight: 320, maxHeight: '70%'},
  rows: {paddingHorizontal: 20, paddingVertical: 10, gap: 14},
  row: {minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 12},
  rank: {...type(17, '700'), minWidth: 26, color: '#C7C7CC', fontVariant: ['tabular-nums']},
  top: {color: '#FFD60A'},
  words: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12},
  stacked: {flexDirection: 'column', alignItems: 'flex-start', gap: 0},
  name: {...type(16, '600'), flexGrow: 1, flexShrink: 1, color: '#FFFFFF'},
  beans: {...type(14), color: '#E5E5EA', fontVariant: ['tabular-nums']},
  empty: {...type(15), color: '#B0B0B6', textAlign: 'center', paddingVertical: 48},
})
