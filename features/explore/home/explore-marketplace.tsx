/*
 * Keeps the chosen primary tab and section, asks for the lists of the matching place and filters
 * their cards for what is shown. The cards go to the waterfall, except under '活动', where the
 * activity list takes its place. Scroll offsets come back from the list into the section row,
 * whose shared values fold the row and resize the spacer at the head of the list. A card that
 * opens in place lives in the overlay state: CardOverlay is mounted above the feed while the same
 * progress value scales the page behind it.
 */
import {BlurTargetView} from 'expo-blur'
import {useRef, useState} from 'react'
import {StyleSheet, useWindowDimensions, View} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import Animated, {useAnimatedStyle} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useFavorites} from '@/features/cards/waterfall/use-favorites'
import {useInertBeneath} from '@/platform/screen/beneath'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {useRefresh} from '@/shell/lists/use-refresh'
import {BarOver} from '@/shell/pages/bar-over'
import {useFresh} from '@/shell/pages/use-fresh'
import {useAppTheme} from '@/shell/theme'
import {CardOverlay} from './card-overlay'
import {ExploreActivityList} from './explore-activity-list'
import {ExploreHeader} from './explore-header'
import {type ExploreSection, exploreSections, selectExploreTasks} from './explore-sections'
import {ExploreWaterfall} from './explore-waterfall'
import {type PrimarySection, primarySections} from './primary-tabs'
import {useCardOverlay} from './use-card-overlay'
import {exploreListNames, useExploreLists} from './use-explore-lists'
import {useExplorePlace} from './use-explore-place'
import {neighbour, useHorizontalSteps} from './use-horizontal-steps'
import {type SectionRow, useSectionRow} from './use-section-row'
import {cardWidth, collapseThreshold, pictureHeight} from './waterfall-layout'

/**
 * With fewer cards than this the section row stays open at any offset, as so short a list may have
 * little to scroll. Five cards count as short, six do not.
 */
const FEW_CARDS = 6

/** The first screen after a sign-in: everything that can be taken on, booked or backed nearby. */
export function ExploreMarketplace() {
  const {colors, isDark} = useAppTheme()
  const {width} = useWindowDimensions()
  const [primary, setPrimary] = useState<PrimarySection>('2 km')
  const [section, setSection] = useState<ExploreSection>('推荐')
  // The blur target wraps the feed alone. The header lies over it and is not part of what it
  // blurs.
  const content = useRef<View>(null)
  const beneath = useRef<View>(null)
  const {refreshing, refresh} = useRefresh(exploreListNames)
  const place = useExplorePlace()
  // '示例' and '2 km' both ask by the district and differ in the filter below. In 榆次区 of 晋中市 they
  // ask for 榆次区, while '城市' asks for 晋中市.
  const lists = useExploreLists(
    primary === '城市' ? place.cityKeyword : place.districtKeyword,
    place.position,
  )
  const favorites = useFavorites()
  const overlay = useCardOverlay()
  useInertBeneath(beneath, overlay.settled)

  // Only '推荐' waits for the abilities. Its cards are held back meanwhile, and the empty list shows
  // as loading.
  const isOpening = lists.isOpening && section === '推荐'
  const cards = isOpening ? [] : selectExploreTasks(lists.cards, section, primary === '示例')
  const [first] = cards
  // A list that is still loading is not called short, or its missing cards would pin the row open
  // before they arrive.
  const isShort =
    !isOpening && !lists.home.isLoading && !lists.contracts.isLoading && cards.length < FEW_CARDS
  // One string such as '2 km 推荐' serves as the waterfall's key and as the row's `list`. A change
  // therefore mounts a new list at its top and tells the row to start from offset 0 as well.
  const list = `${primary} ${section}`
  // The threshold follows the first card. In a window 390 wide a card is 187 wide and its picture
  // 221 high, which gives round(0.35 * (221 + 105)) = 114. A publication is at least 290 high and
  // gives 138; without cards it is 96.
  const row = useSectionRow(
    list,
    section === '活动' || isShort,
    collapseThreshold(first && pictureHeight(0, cardWidth(width), Boolean(first.publication))),
  )
  // Whoever had a look at an offer finds the cards where they were: a new one at the top would move them all.
  useFresh([...exploreListNames, 'abilities'], {stale: true, isRead: () => row.scrollY.get() > 0})

  // Another primary tab starts at '推荐' again, while the current one leaves the section alone.
  function switchPrimarySection(next: PrimarySection) {
    if (next === primary) return
    setPrimary(next)
    setSection('推荐')
  }
  // At either end neighbour returns the current tab, so the early return above also keeps the
  // section when a swipe leads nowhere.
  const stepPrimary = (step: 1 | -1) => switchPrimarySection(neighbour(primarySections, primary, step))
  const stepSection = (step: 1 | -1) => setSection(neighbour(exploreSections, section, step))
  // A swipe over the feed moves between sections while their row is open, and between primary tabs
  // once it is folded.
  const feedSteps = useHorizontalSteps(row.open ? stepSection : stepPrimary)

  const feed = {lists, refreshing, refresh, onScroll: row.onScroll, spacer: <HeaderSpacer row={row} />}
  const {progress} = overlay
  // At progress 1 the page has its full size, at 0 it lies behind the opened card at 0.985, and
  // halfway at 0.9925.
  const behind = useAnimatedStyle(() => ({transform: [{scale: 0.985 + 0.015 * progress.get()}]}))
  const header = (
    <ExploreHeader
      primary={primary}
      section={section}
      placeLabel={place.label}
      row={row}
      blurTarget={content}
      onPrimary={(next) => {
        // The haptic belongs to presses; the swipe callbacks change the tab without it.
        selectionHaptic()
        switchPrimarySection(next)
      }}
      onPrimaryStep={stepPrimary}
      onSection={(next) => {
        selectionHaptic()
        setSection(next)
      }}
      onSectionStep={stepSection}
    />
  )
  return (
    <View style={[styles.fill, {backgroundColor: isDark ? colors.background : '#FAFAFC'}]}>
      <Animated.View
        ref={beneath}
        importantForAccessibility={overlay.opened ? 'no-hide-descendants' : 'auto'}
        style={[styles.fill, behind]}
      >
        <BarOver bar={header}>
          <GestureDetector gesture={feedSteps} touchAction="pan-y">
            <BlurTargetView ref={content} style={styles.fill}>
              {section === '活动' ? (
                <ExploreActivityList {...feed} />
              ) : (
                <ExploreWaterfall
                  key={list}
                  {...feed}
                  cards={cards}
                  section={section}
                  favorites={favorites}
                  overlay={overlay}
                />
              )}
            </BlurTargetView>
          </GestureDetector>
        </BarOver>
      </Animated.View>
      {overlay.opened && <CardOverlay card={overlay.opened} overlay={overlay} />}
    </View>
  )
}

/** As high as the header, also while the row of sections opens and closes. */
function HeaderSpacer({row: {progress, height}}: {row: SectionRow}) {
  const {top} = useSafeAreaInsets()
  // Uses the same progress times height as the folding row, so list and header move in step. With
  // an inset of 47 and a row of 48 that is half open, the spacer is 47 + 50 + 24 = 121 high.
  const style = useAnimatedStyle(() => ({height: top + 50 + progress.get() * height.get()}))
  return <Animated.View style={style} />
}

const styles = StyleSheet.create({fill: {flex: 1}})
