/*
 * Lists the favourites from favoritesQuery and lets each be removed with its star. A tap runs one
 * shared removal action, which tells the server first and then announces the change, so the entry
 * leaves through the reloaded list and is never taken out by hand here. The action's state flows
 * back into the rows: one is marked busy, and all are locked.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {setFavorite} from '@/api/favorites'
import {changed} from '@/api/queries/changed'
import {favoritesQuery} from '@/api/queries/people'
import type {FavoriteRef} from '@/api/schema/favorite'
import {IconButton} from '@/shell/controls/icon-button'
import {useAction} from '@/shell/controls/use-action'
import {StarSolid} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, semanticColors, type, useAppTheme} from '@/shell/theme'

export function FavoritesScreen() {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const favorites = useQuery(favoritesQuery)
  // If setFavorite fails, the second step is skipped and the entry stays. The target id given to
  // run is also what the rows compare with removal.row.
  const removal = useAction('操作未完成', async (targetId: string) => {
    await setFavorite(targetId, false)
    // The star stays busy until the entry has gone.
    await changed('favorite')
  })
  // The data does not change when a removal starts, so extraData is what makes the rows redraw.
  // The list runs beneath the bar, and barHeight pushes its first row clear of it.
  return (
    <GlassPage title="收藏">
      {(barHeight) => (
        <FlashList
          data={favorites.data}
          extraData={removal.row}
          keyExtractor={({targetType, targetId}) => `${targetType}-${targetId}`}
          renderItem={({item}) => (
            <FavoriteRow
              favorite={item}
              busy={removal.row === item.targetId}
              disabled={removal.busy}
              onRemove={removal.run}
            />
          )}
          ListEmptyComponent={
            <ListState
              query={favorites}
              empty={{
                icon: <StarSolid size={64} color={colors.separator} />,
                title: '还没有收藏',
                line: '看到喜欢的内容，点收藏稍后再看',
              }}
            />
          }
          contentContainerStyle={{
            paddingTop: barHeight + 16,
            paddingHorizontal: 16,
            paddingBottom: bottom + 32,
          }}
        />
      )}
    </GlassPage>
  )
}

type FavoriteRowProps = {
  favorite: FavoriteRef
  /**
   * True for the row being removed, while disabled holds for every row during that time, so a
   * second removal cannot start alongside the first.
   */
  busy: boolean
  disabled: boolean
  onRemove: (targetId: string) => void
}

function FavoriteRow({favorite: {targetType, targetId}, busy, disabled, onRemove}: FavoriteRowProps) {
  const {colors, scheme} = useAppTheme()
  // The scheme picks the shade by name: dark reads accent.dark for the star and accent.darkSoft
  // for the tile behind it.
  const accent = semanticColors.completed
  // Any target type other than task is labelled as content. The id is selectable so that it can be
  // copied.
  return (
    <View style={[styles.row, {borderBottomColor: colors.separator}]}>
      <View style={[styles.tile, {backgroundColor: accent[`${scheme}Soft`]}]}>
        <StarSolid size={22} color={accent[scheme]} />
      </View>
      <View style={styles.words}>
        <Text style={[styles.title, {color: colors.text}]}>
          {targetType === 'task' ? '任务收藏' : '内容收藏'}
        </Text>
        <Text selectable style={[styles.id, {color: colors.secondaryText}]}>
          {targetId}
        </Text>
      </View>
      <IconButton
        label="取消收藏"
        aria-busy={busy}
        disabled={disabled}
        onPress={() => onRemove(targetId)}
        style={[styles.remove, busy && styles.faint]}
      >
        <StarSolid size={24} color={colors.tertiaryText} />
      </IconButton>
    </View>
  )
}

/**
 * The star is 24 wide in a button of 48, which leaves 12 on each side when centred. The margin of
 * -12 takes that back, so the star itself ends at the edge of the row while the touch area stays
 * large.
 */
const styles = StyleSheet.create({
  row: {
    ...pageColumn,
    minHeight: 76,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  tile: {width: 48, height: 48, borderRadius: radii.control, alignItems: 'center', justifyContent: 'center'},
  words: {flex: 1, gap: 2},
  title: type(17, '600'),
  id: type(14),
  remove: {width: 48, height: 48, marginRight: -12},
  faint: {opacity: 0.4},
})
