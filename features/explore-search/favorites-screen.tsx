/*
 * Lists the stored favorites and lets the user remove them one at a time. The list comes from a
 * query; a removal is sent to the server and the query is then fetched again, so a row disappears
 * through new data and not through a local edit. The page content is also the blur target of the
 * title bar, which is drawn over it.
 */
import {FlashList} from '@shopify/flash-list'
import {useMutation, useQuery, useQueryClient} from '@tanstack/react-query'
import {BlurTargetView} from 'expo-blur'
import {useRef} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {fetchFavorites, setFavorite} from '@/api/favorites'
import type {FavoriteRef} from '@/api/schema/favorite'
import {tellFailure} from '@/shell/dialog'
import {ExploreTitleBar, exploreTitleBarHeight} from '@/shell/explore-title-bar'
import {IconButton} from '@/shell/icon-button'
import {StarSolid} from '@/shell/icons/glyphs'
import {Loading} from '@/shell/loading'
import {pageColumn} from '@/shell/page-column'
import {pastDoubleTap} from '@/shell/past-double-tap'
import {semanticColors, useAppTheme} from '@/shell/theme'
import {useGoBack} from '@/shell/use-go-back'

/**
 * The query and its invalidation share this key; if they differed, a removed entry would stay on
 * screen.
 */
const queryKey = ['favorites']

export function FavoritesScreen() {
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const goBack = useGoBack()
  const cache = useQueryClient()
  // The title bar blurs what this ref points to. It stands outside the target, so it does not
  // become part of its own background.
  const content = useRef<View>(null)
  const favorites = useQuery({queryKey, queryFn: fetchFavorites})
  // onSuccess returns the promise of the invalidation, and the mutation stays pending until that
  // promise settles. Without the return, the stars would be enabled again while the old list is
  // still shown.
  const removal = useMutation({
    // The next entry moves up under the finger.
    mutationFn: (targetId: string) => pastDoubleTap(setFavorite(targetId, false)),
    // The star stays busy until the entry has gone.
    onSuccess: () => cache.invalidateQueries({queryKey}),
    onError: (error) => tellFailure('操作未完成', error),
  })
  // variables keeps the last id after the mutation has ended, so isPending has to be tested first.
  // Undefined means that no row is busy.
  const removing = removal.isPending ? removal.variables : undefined
  // The list scrolls beneath the title bar, so its first row needs the bar's height, plus 16
  // points of air, as padding.
  const paddingTop = exploreTitleBarHeight(top) + 16
  // Missing data and an empty array both leave the list branch. The inner test then tells them
  // apart: an empty array shows the hint, while undefined means nothing has loaded yet and passes
  // the query to Loading. removing goes in as extraData because the rows depend on it and the data
  // array does not change when a removal starts.
  return (
    <View style={[styles.fill, {backgroundColor: colors.background}]}>
      <BlurTargetView ref={content} style={styles.fill}>
        {favorites.data?.length ? (
          <FlashList
            data={favorites.data}
            extraData={removing}
            keyExtractor={({targetType, targetId}) => `${targetType}-${targetId}`}
            renderItem={({item}) => (
              <FavoriteRow
                favorite={item}
                busy={removing === item.targetId}
                disabled={removal.isPending}
                onRemove={removal.mutate}
              />
            )}
            contentContainerStyle={{paddingTop, paddingHorizontal: 16, paddingBottom: bottom + 32}}
          />
        ) : (
          <View style={[styles.fill, {paddingTop}]}>
            {favorites.data ? <NoFavorites /> : <Loading query={favorites} />}
          </View>
        )}
      </BlurTargetView>
      <ExploreTitleBar title="收藏" onBack={goBack} blurTarget={content} />
    </View>
  )
}

type FavoriteRowProps = {
  favorite: FavoriteRef
  /**
   * Marks the one entry being removed, whereas disabled holds for the whole list. With three rows
   * and the second being removed, one star fades and all three refuse presses.
   */
  busy: boolean
  disabled: boolean
  onRemove: (targetId: string) => void
}

function FavoriteRow({favorite: {targetType, targetId}, busy, disabled, onRemove}: FavoriteRowProps) {
  const {colors, scheme} = useAppTheme()
  // The scheme picks a pair from one accent: in dark mode the star takes accent.dark and its tile
  // accent.darkSoft.
  const accent = semanticColors.completed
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
        pressedOpacity={0.4}
      >
        <StarSolid size={24} color={colors.tertiaryText} />
      </IconButton>
    </View>
  )
}

/**
 * Stands inside a wrapper that already clears the title bar, so its own top padding is extra
 * distance below the bar.
 */
function NoFavorites() {
  const {colors} = useAppTheme()
  return (
    <View style={styles.none}>
      <StarSolid size={64} color={colors.separator} />
      <Text style={[styles.noneTitle, {color: colors.text}]}>还没有收藏</Text>
      <Text style={[styles.noneLine, {color: colors.secondaryText}]}>看到喜欢的内容，点收藏稍后再看</Text>
    </View>
  )
}

/**
 * The remove button reaches 12 points past the row's content edge. A 24-point star centred in 48
 * points has 12 points around it, so the margin brings the star itself to the edge.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  row: {
    ...pageColumn,
    minHeight: 76,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  tile: {width: 48, height: 48, borderRadius: 14, alignItems: 'center', justifyContent: 'center'},
  words: {flex: 1, gap: 2},
  title: {fontSize: 17, lineHeight: 24, fontWeight: '600'},
  id: {fontSize: 14, lineHeight: 20},
  remove: {width: 48, height: 48, marginRight: -12},
  faint: {opacity: 0.4},
  none: {flex: 1, alignItems: 'center', paddingTop: 104, paddingHorizontal: 32, gap: 10},
  noneTitle: {marginTop: 8, fontSize: 20, lineHeight: 28, fontWeight: '600'},
  noneLine: {fontSize: 16, lineHeight: 24, textAlign: 'center'},
})
