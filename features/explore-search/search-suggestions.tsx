/*
 * Shows suggestions as rows under the search field. Pressing one hands its title to onSearch, so a
 * suggestion starts a search for its words instead of opening the entry.
 */
import {Pressable, ScrollView, StyleSheet, Text} from 'react-native'
import {Search} from '@/shell/icons/glyphs'
import {pageColumn} from '@/shell/page-column'
import {useAppTheme} from '@/shell/theme'
import type {ExploreSearchItem} from './search-items'

type SearchSuggestionsProps = {
  /**
   * The ids serve as React keys and must be unique across all types in the list.
   */
  suggestions: ExploreSearchItem[]
  /**
   * Holds back the hint about no matches while results may still come; until then an empty list
   * leaves the page blank.
   */
  loading: boolean
  onSearch: (text: string) => void
}

/** What fits the words that are being typed. */
export function SearchSuggestions({suggestions, loading, onSearch}: SearchSuggestionsProps) {
  const {colors} = useAppTheme()
  // With the keyboard open, a ScrollView by default spends the first tap on closing it. The
  // handled setting lets that tap reach the row.
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
      {suggestions.map(({id, title, type}) => (
        <Pressable
          key={id}
          accessibilityRole="button"
          onPress={() => onSearch(title)}
          style={({pressed}) => [
            styles.row,
            {borderBottomColor: colors.separator},
            pressed && styles.pressed,
          ]}
        >
          <Search size={19} color={colors.tertiaryText} />
          <Text numberOfLines={1} style={[styles.title, {color: colors.text}]}>
            {title}
          </Text>
          <Text style={[styles.type, {color: colors.secondaryText}]}>{type}</Text>
        </Pressable>
      ))}
      {!suggestions.length && !loading && (
        <Text style={[styles.none, {color: colors.secondaryText}]}>
          没有匹配的搜索建议，点击“搜索”查看结果
        </Text>
      )}
    </ScrollView>
  )
}

/**
 * The title takes the space left over and is cut to one line, so the type at the end of the row
 * stays visible.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16},
  row: {
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  pressed: {opacity: 0.55},
  title: {flex: 1, fontSize: 17, lineHeight: 24},
  type: {fontSize: 15, lineHeight: 22},
  none: {paddingTop: 40, fontSize: 16, lineHeight: 24, textAlign: 'center'},
})
