/*
 * Offers three ways into a search without typing: the words searched before, the trending words
 * and the fixed quick finds. Every entry is a plain text, and a tap hands it to onSearch, so this
 * view keeps no state and the screen above decides what follows. Group gives the three sections
 * the same heading.
 */
import type {ReactNode} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/controls/icon-button'
import {ChevronRight, Clock, Trash, TrendingUp} from '@/shell/icons/glyphs'
import {pageColumn} from '@/shell/pages/page-column'
import {numeralFont, pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {quickFinds} from './search-items'

/**
 * Compared with an index that starts at 0, so the ranks 1, 2 and 3 get the strong colour and 4
 * onwards the pale one.
 */
const TOP_RANKS = 3

type SearchDiscoveryProps = {
  /**
   * The texts serve as keys as well, so neither list may hold the same one twice. withSearch sees
   * to that for the history by dropping an older equal entry.
   */
  history: string[]
  trending: string[]
  onSearch: (text: string) => void
  onClearHistory: () => void
}

/** What the search offers before anything is typed. */
export function SearchDiscovery({history, trending, onSearch, onClearHistory}: SearchDiscoveryProps) {
  const {colors} = useAppTheme()
  // Added to the 32 below the last entry, so it can be scrolled clear of the system's bottom edge:
  // an inset of 34 makes 66. This paddingBottom wins over the general padding in styles.content.
  const {bottom} = useSafeAreaInsets()
  // The history and its clear button disappear together once it is empty, while the other two
  // groups keep their headings. The keyboard may be open here, so taps are let through to the
  // entries instead of merely closing it. The quick finds take their order and their wording from
  // the keys of quickFinds.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[styles.content, {paddingBottom: bottom + 32}]}
    >
      {history.length > 0 && (
        <Group
          title="最近搜索"
          action={
            <IconButton label="清空搜索历史" onPress={onClearHistory} style={styles.clear}>
              <Trash size={21} color={colors.secondaryText} />
            </IconButton>
          }
        >
          <View style={styles.chips}>
            {history.map((text) => (
              <Pressable
                key={text}
                accessibilityRole="button"
                onPress={() => onSearch(text)}
                style={({pressed}) => [
                  styles.chip,
                  {backgroundColor: colors.primaryButtonSoft},
                  pressed && underFinger,
                ]}
              >
                <Clock size={16} color={colors.secondaryText} />
                <Text numberOfLines={1} style={[styles.chipText, {color: colors.primaryButtonSoftText}]}>
                  {text}
                </Text>
              </Pressable>
            ))}
          </View>
        </Group>
      )}
      <Group title="大家在搜" icon={<TrendingUp size={20} color={colors.text} />}>
        <View style={styles.trending}>
          {trending.map((word, index) => (
            <Pressable
              key={word}
              accessibilityRole="button"
              onPress={() => onSearch(word)}
              style={({pressed}) => [styles.trend, pressed && underFinger]}
            >
              <Text style={[styles.rank, {color: index < TOP_RANKS ? colors.text : colors.tertiaryText}]}>
                {index + 1}
              </Text>
              <Text style={[styles.word, {color: colors.text}]}>{word}</Text>
            </Pressable>
          ))}
        </View>
      </Group>
      <Group title="快捷查找">
        {Object.keys(quickFinds).map((text) => (
          <Pressable
            key={text}
            accessibilityRole="button"
            onPress={() => onSearch(text)}
            style={({pressed}) => [
              styles.quick,
              {borderBottomColor: colors.separator},
              pressed && underFinger,
            ]}
          >
            <Text style={[styles.word, {color: colors.text}]}>{text}</Text>
            <ChevronRight size={18} color={colors.tertiaryText} />
          </Pressable>
        ))}
      </Group>
    </ScrollView>
  )
}

/**
 * The icon stands before the title and the action after it. Both may be left out.
 */
type GroupProps = {title: string; icon?: ReactNode; action?: ReactNode; children: ReactNode}

/**
 * The title takes up the free width, which pushes an action to the right end without further
 * layout.
 */
function Group({title, icon, action, children}: GroupProps) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.group}>
      <View style={styles.heading}>
        {icon}
        <Text role="heading" style={[styles.title, {color: colors.text}]}>
          {title}
        </Text>
        {action}
      </View>
      {children}
    </View>
  )
}

/**
 * Each trend takes half the width and wraps, so the ranks read across: 1 and 2 share the first
 * line, 3 and 4 the second. The fixed width of rank lets the words start at the same place
 * whatever the digit. A chip may grow to the full line, and beyond that its text shrinks and is
 * cut off.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, padding: 16, gap: 24},
  group: {gap: 6},
  heading: {minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6},
  title: {...type(18, '700'), flex: 1},
  clear: {marginRight: -11},
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  chip: {
    maxWidth: '100%',
    minHeight: 44,
    borderRadius: radii.round,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  chipText: {...type(16), flexShrink: 1},
  trending: {flexDirection: 'row', flexWrap: 'wrap'},
  trend: {
    width: '50%',
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingRight: 10,
    paddingVertical: 6,
  },
  rank: {...type(20), ...numeralFont.bold, width: 18, textAlign: 'center'},
  word: {...type(17), flex: 1},
  quick: {
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
})
