/*
 * Shows the matches of a search under a row of tabs, one for everything and one for each type. The
 * parent owns both the matches and the chosen tab; this code only filters and reports taps through
 * onTab. The filtered rows are put in place of the data of the combined source query and handed to
 * ListState, which passes rows on to the list. Each row opens the href that its item already
 * carries, so no routing by type is needed here.
 */
import {FlashList} from '@shopify/flash-list'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {dragClosesKeyboard} from '@/platform/screen/keyboard'
import {ListCell} from '@/platform/screen/list-cell'
import {TabRow} from '@/shell/controls/tab-row'
import {ChevronRight, Search} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {CappedText} from '@/shell/looks/capped-text'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pageColumn} from '@/shell/pages/page-column'
import {pressed as underFinger, radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {type ExploreSearchItem, searchTypes} from './search-items'
import type {useSearchItems} from './use-search-items'

/**
 * 全部 is no item type. It stands in front of the real ones and has its own case in ofTab.
 */
const tabs = ['全部', ...searchTypes] as const
export type SearchTab = (typeof tabs)[number]

type SearchResultsProps = {
  matches: ExploreSearchItem[]
  /**
   * The combined query behind the items. Its data is replaced before use; its other fields reach
   * ListState unchanged.
   */
  source: ReturnType<typeof useSearchItems>['source']
  tab: SearchTab
  onTab: (tab: SearchTab) => void
}

/**
 * The list is keyed by the tab, so a change of tab mounts a new list that starts at the top
 * instead of keeping the old scroll offset. Row keys are the item ids, which carry a prefix per
 * type and so do not clash under 全部. The bottom inset is added to the padding so that the last row
 * can scroll clear of the screen's edge.
 */
export function SearchResults({matches, source, tab, onTab}: SearchResultsProps) {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  // Used for the count on every tab as well as for the rows, so a count cannot differ from the
  // list it announces. With two tasks and one contract the tabs get 3, 2, 1, 0 and 0.
  const ofTab = (name: SearchTab) => (name === '全部' ? matches : matches.filter(({type}) => type === name))
  return (
    <>
      <TabRow names={tabs} selected={tab} countOf={(name) => ofTab(name).length} onSelect={onTab} />
      <ListState
        query={{...source, data: ofTab(tab)}}
        empty={{
          icon: <Search size={40} color={colors.tertiaryText} />,
          title: '没有找到相关内容',
          line: '换个关键词，或尝试搜索地点和任务类型',
        }}
      >
        {(rows) => (
          <FlashList
            CellRendererComponent={ListCell}
            key={tab}
            data={rows}
            keyExtractor={({id}) => id}
            renderItem={({item}) => <ResultRow item={item} />}
            {...dragClosesKeyboard}
            contentContainerStyle={{paddingBottom: bottom + 32}}
          />
        )}
      </ListState>
    </>
  )
}

/**
 * Keyed by the words of searchTypes. A new type needs an entry here, because ResultRow reads its
 * colours from it without a fallback.
 */
const accents = {
  任务: semanticColors.task,
  合约: semanticColors.contract,
  助农: semanticColors.completed,
  动态: semanticColors.content,
}

function ResultRow({item: {title, detail, type, href}}: {item: ExploreSearchItem}) {
  const {colors, scheme} = useAppTheme()
  const router = useRouter()
  // With large type the detail may take as many lines as it needs, while the title stays at two.
  const isLarge = useLargeType()
  // The scheme picks the shade: in the dark scheme the badge is filled with darkSoft and its word
  // is drawn in dark.
  const accent = accents[type]
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => router.push(href)}
      style={({pressed}) => [styles.row, pressed && underFinger]}
    >
      <View style={[styles.badge, {backgroundColor: accent[`${scheme}Soft`]}]}>
        <CappedText largest={1.3} style={[styles.badgeText, {color: accent[scheme]}]}>
          {type}
        </CappedText>
      </View>
      <View style={[styles.body, {borderBottomColor: colors.separator}]}>
        <View style={styles.words}>
          <Text numberOfLines={2} style={[styles.title, {color: colors.text}]}>
            {title}
          </Text>
          <Text
            numberOfLines={isLarge ? undefined : 2}
            style={[styles.detail, {color: colors.secondaryText}]}
          >
            {detail}
          </Text>
        </View>
        <ChevronRight size={18} color={colors.tertiaryText} />
      </View>
    </Pressable>
  )
}

/**
 * The separator belongs to the body and not to the row, so it starts after the badge. The height
 * of 80 is a minimum, which lets a row grow with its text.
 */
const styles = StyleSheet.create({
  row: {
    ...pageColumn,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingLeft: 16,
  },
  badge: {width: 52, height: 52, borderRadius: radii.control, alignItems: 'center', justifyContent: 'center'},
  badgeText: type(15, '700'),
  body: {
    flex: 1,
    minHeight: 80,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 14,
    paddingRight: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  words: {flex: 1, gap: 3},
  title: type(17, '600'),
  detail: type(15),
})
