/*
 * Keeps two texts apart: what stands in the field and what was last searched for. A search text
 * brings up the results, otherwise typed words bring up suggestions, and an empty field shows the
 * history and trending words. Submitting, a suggestion, a past search and a trending word all end
 * in the same search function, which fills the field and remembers the words. Matching runs over
 * the items from useSearchItems, whose source also tells whether they are still loading.
 */
import {useRef, useState} from 'react'
import {Keyboard, Pressable, ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {Search, XmarkCircleSolid} from '@/shell/icons/glyphs'
import {pageColumn} from '@/shell/pages/page-column'
import {PageHead} from '@/shell/pages/page-head'
import {pressed as underFinger, radii, textSelectionColors, type, useAppTheme} from '@/shell/theme'
import {SearchDiscovery} from './search-discovery'
import {useSearchHistory} from './search-history'
import {type ExploreSearchItem, findItems, suggestItems} from './search-items'
import {SearchResults, type SearchTab} from './search-results'
import {useSearchItems} from './use-search-items'

/** Searches on the phone what the explore tab has loaded. */
export function ExploreSearchScreen() {
  const {colors} = useAppTheme()
  const [input, setInput] = useState('')
  // Empty means no search has been made or the field was cleared. It decides first which of the
  // three views is shown.
  const [query, setQuery] = useState('')
  // Lives here and not in the results, because a new search and the clear button both set it back
  // to 全部.
  const [tab, setTab] = useState<SearchTab>('全部')
  const {history, add, clear} = useSearchHistory()
  const {items, trending, source} = useSearchItems()

  // Works on the trimmed words: " 小麦 " puts 小麦 in the field, the results and the history. Blank
  // input changes nothing and leaves the keyboard open.
  function search(text: string) {
    const words = text.trim()
    if (!words) return
    setInput(words)
    setQuery(words)
    setTab('全部')
    Keyboard.dismiss()
    void add(words)
  }
  // Typing leaves the last search in place. After a search for 玉米, the field may read 玉米地 while
  // the results are still those for 玉米, until it is submitted. Emptying the field, or leaving just
  // spaces, ends the search.
  function change(text: string) {
    setInput(text)
    if (!text.trim()) setQuery('')
  }

  // The key gives every new search a fresh SearchResults, so nothing it remembers carries over
  // from the words before. The tab survives this, as it is passed in.
  return (
    // The last suggestions would lie beneath the keyboard, where nobody can scroll to.
    <KeyboardAvoidingView behavior="padding" style={[styles.page, {backgroundColor: colors.background}]}>
      <SearchHeader input={input} onType={change} onSearch={search} onClear={() => setTab('全部')} />
      {query ? (
        <SearchResults
          key={query}
          matches={findItems(items, query)}
          source={source}
          tab={tab}
          onTab={setTab}
        />
      ) : input.trim() ? (
        <SearchSuggestions
          suggestions={suggestItems(items, input)}
          loading={source.isPending}
          onSearch={search}
        />
      ) : (
        <SearchDiscovery
          history={history}
          trending={trending}
          onSearch={onceATap(search)}
          onClearHistory={onceATap(clear)}
        />
      )}
    </KeyboardAvoidingView>
  )
}

type SearchHeaderProps = {
  input: string
  onType: (text: string) => void
  onSearch: (text: string) => void
  onClear: () => void
}

/**
 * Holds no text of its own: the field shows what the screen passes down, and each change goes back
 * up through onType.
 */
function SearchHeader({input, onType, onSearch, onClear}: SearchHeaderProps) {
  const {colors, scheme} = useAppTheme()
  const field = useRef<TextInput>(null)

  // onType with an empty text also ends the search, so the screen returns to its discovery view.
  // The focus waits for the next frame, after these changes had a chance to be drawn, and the
  // field may be gone by then, hence the question mark.
  function clear() {
    onType('')
    onClear()
    requestAnimationFrame(() => field.current?.focus())
  }

  // The search key and the button both submit the text as it stands and leave trimming to the
  // screen. The clear button appears for any text, even a single space.
  return (
    <PageHead backLabel="返回探索" backStyle={styles.back} style={styles.header}>
      <View style={[styles.field, {backgroundColor: colors.primaryButtonSoft}]}>
        <Search size={19} color={colors.secondaryText} />
        <TextInput
          ref={field}
          autoFocus
          value={input}
          onChangeText={onType}
          onSubmitEditing={() => onSearch(input)}
          enterKeyHint="search"
          placeholder="搜索任务、合约、活动、内容"
          placeholderTextColor={colors.secondaryText}
          selectionColor={textSelectionColors[scheme].tint}
          style={[styles.input, {color: colors.text}]}
        />
        {!!input && (
          <IconButton label="清空搜索" onPress={clear} style={styles.clear}>
            <XmarkCircleSolid size={20} color={colors.tertiaryText} />
          </IconButton>
        )}
      </View>
      <Pressable
        accessibilityRole="button"
        onPress={() => onSearch(input)}
        style={({pressed}) => [styles.go, pressed && underFinger]}
      >
        <Text style={[styles.goText, {color: colors.text}]}>搜索</Text>
      </Pressable>
    </PageHead>
  )
}

type SearchSuggestionsProps = {
  suggestions: ExploreSearchItem[]
  /**
   * Holds back the line about missing matches while items may still arrive.
   */
  loading: boolean
  onSearch: (text: string) => void
}

/** What fits the words that are being typed. */
function SearchSuggestions({suggestions, loading, onSearch}: SearchSuggestionsProps) {
  const {colors} = useAppTheme()
  // Without keyboardShouldPersistTaps, the first tap on a row would just close the keyboard. A row
  // searches for its full title, not for the words typed so far.
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.suggestions}>
      {suggestions.map(({id, title, type}) => (
        <Pressable
          key={id}
          accessibilityRole="button"
          onPress={() => onSearch(title)}
          style={({pressed}) => [
            styles.suggestion,
            {borderBottomColor: colors.separator},
            pressed && underFinger,
          ]}
        >
          <Search size={19} color={colors.tertiaryText} />
          <Text numberOfLines={1} style={[styles.title, {color: colors.text}]}>
            {title}
          </Text>
          <Text style={[styles.kind, {color: colors.secondaryText}]}>{type}</Text>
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
 * minWidth 0 in input lets the text field shrink beside its icons instead of pushing them out.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  header: {...pageColumn, paddingHorizontal: 6, paddingBottom: 8},
  back: {width: 42, height: 48},
  field: {
    flex: 1,
    height: 48,
    borderRadius: radii.round,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 12,
  },
  input: {
    flex: 1,
    minWidth: 0,
    height: 48,
    paddingHorizontal: 6,
    paddingVertical: 0,
    fontSize: 16,
  },
  clear: {height: 48},
  go: {minWidth: 50, height: 48, paddingHorizontal: 8, alignItems: 'center', justifyContent: 'center'},
  goText: type(17, '600'),
  suggestions: {...pageColumn, paddingHorizontal: 16},
  suggestion: {
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: {...type(17), flex: 1},
  kind: type(15),
  none: {...type(16), paddingTop: 40, textAlign: 'center'},
})
