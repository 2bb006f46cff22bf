/*
 * Lays the given cards out in a two-column masonry list, with the spacer above them and a loading,
 * failed or empty state when there are none. Scrolling, refreshing and padding come from useFeed.
 * Each cell passes a press to the overlay and registers its view there, so that the overlay can
 * measure where the card lies. Picture heights are worked out twice from the same index and width,
 * for the item type and for the cell, and the two have to agree.
 */
import {FlashList} from '@shopify/flash-list'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {combined} from '@/api/queries/combined'
import type {ExploreCardItem} from '@/features/cards/waterfall/explore-card-item'
import {ExploreWaterfallCard} from '@/features/cards/waterfall/explore-waterfall-card'
import type {useFavorites} from '@/features/cards/waterfall/use-favorites'
import {ListCell} from '@/platform/screen/list-cell'
import {ListState, RefreshFailed} from '@/shell/lists/list-state'
import {type, useAppTheme} from '@/shell/theme'
import type {ExploreSection} from './explore-sections'
import type {CardOverlayState} from './use-card-overlay'
import {type FeedProps, useFeed} from './use-feed'
import {cardWidth, pictureHeight} from './waterfall-layout'

type Hosts = {favorites: ReturnType<typeof useFavorites>; overlay: CardOverlayState}
type WaterfallProps = FeedProps & Hosts & {cards: ExploreCardItem[]; section: ExploreSection}

/** The cards in two columns that are kept even. */
export function ExploreWaterfall({cards, section, favorites, overlay, ...feed}: WaterfallProps) {
  // Measured once for the whole list, so that item types and cells use one width. A window of 390
  // gives (390 - 16) / 2 = 187; one of 600 is held at 252.
  const width = cardWidth(useWindowDimensions().width)
  return (
    <FlashList
      CellRendererComponent={ListCell}
      {...useFeed(feed, 5)}
      masonry
      // Lists that arrive late would push the first cards out of sight.
      maintainVisibleContentPosition={{disabled: true}}
      optimizeItemArrangement
      numColumns={2}
      data={cards}
      extraData={[favorites.ids, overlay.opened]}
      keyExtractor={({id}) => id}
      // Cards of one type are alike in height: the list then knows where the next ones go before it has drawn them.
      getItemType={({publication, entityType}, index) =>
        publication ? `cover-${entityType}` : `photo-${pictureHeight(index, width, false)}`
      }
      renderItem={({item, index}) => <Cell {...{item, index, width, favorites, overlay}} />}
      ListHeaderComponent={
        <>
          {feed.spacer}
          {section === '能力' && <OwnOffersLink offers={feed.lists.abilities} />}
        </>
      }
      ListEmptyComponent={<NothingHere {...feed.lists} />}
    />
  )
}

type CellProps = Hosts & {item: ExploreCardItem; index: number; width: number}

/**
 * Abilities get no favourite toggle. The source of the open page is matched by entityType as well
 * as id, so that two kinds of card with the same id are not both marked.
 */
function Cell({item, index, width, favorites, overlay}: CellProps) {
  // When a cell is reused for another item, the ref callback of the old id is cleaned up before
  // the one for the new id registers the view.
  const {opened, open, cardRef} = overlay
  return (
    <ExploreWaterfallCard
      task={item}
      width={width}
      imageHeight={pictureHeight(index, width, Boolean(item.publication))}
      favorite={favorites.ids.has(item.id)}
      onFavorite={item.entityType === 'ability' ? undefined : favorites.toggle}
      onOpen={open}
      cardRef={cardRef(item.id)}
      isDetailSource={opened?.id === item.id && opened.entityType === item.entityType}
      style={styles.card}
    />
  )
}

/**
 * Sits in the list header and is therefore there without cards too. It carries the failure of the
 * abilities query, which NothingHere leaves out of its own state.
 */
function OwnOffersLink({offers}: {offers: FeedProps['lists']['abilities']}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  return (
    <View style={styles.ownOffers}>
      <Pressable accessibilityRole="link" onPress={() => router.push('/abilities')} style={styles.link}>
        <Text style={[styles.linkText, {color: colors.text}]}>我的能力集与预约 →</Text>
      </Pressable>
      <RefreshFailed query={offers} title="能力集加载失败，点击重试" />
    </View>
  )
}

/**
 * The state shown follows home and contracts, and waiting for the abilities counts as pending so
 * that it does not look empty. A retry reaches further: it also refetches the abilities and both
 * campaign lists.
 */
function NothingHere({isOpening, home, contracts, abilities, campaigns}: FeedProps['lists']) {
  const query = combined([home, contracts])
  return (
    <ListState
      query={{
        ...query,
        isPending: isOpening || query.isPending,
        refetch: combined([home, contracts, abilities, ...campaigns]).refetch,
      }}
      failed={{title: '探索内容加载失败', line: '点击重新加载真实任务与合约', retry: '重新加载'}}
      empty={{title: '附近暂无可接内容', line: '新任务和合约发布后会显示在这里'}}
    />
  )
}

const styles = StyleSheet.create({
  // The cards are a little wider than their column less its margins.
  card: {alignSelf: 'center', marginBottom: 8},
  ownOffers: {paddingHorizontal: 8},
  link: {minHeight: 44, justifyContent: 'center'},
  linkText: type(15, '600'),
})
