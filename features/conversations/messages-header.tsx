/*
 * Draws the title row, the search field and the tab filters at the top of the messages screen. It
 * keeps no state of its own: the search text and the chosen tab come in as props, and typing,
 * clearing or choosing only calls back. The caller must therefore pass the new value down again
 * before anything here looks different. The one thing handled without the caller is the settings
 * button, which pushes a route.
 */
import {useRouter} from 'expo-router'
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {IconButton} from '@/shell/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {selectionHaptic} from '@/shell/selection-haptic'
import {TabRow} from '@/shell/tab-row'
import {radii, textSelectionColors, type, typography, useAppTheme} from '@/shell/theme'
import {type MessageTab, messageTabs} from './conversation-filters'

type MessagesHeaderProps = {
  search: string
  onSearch: (text: string) => void
  tab: MessageTab
  onTab: (tab: MessageTab) => void
}

/** The top of the messages tab: its name, the search, and what is shown below. */
export function MessagesHeader({search, onSearch, tab, onTab}: MessagesHeaderProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  return (
    <View style={styles.header}>
      <View style={styles.top}>
        <View style={styles.titles}>
          <Text role="heading" style={[typography.pageTitle, {color: colors.text}]}>
            消息
          </Text>
          <Text style={[styles.line, {color: colors.secondaryText}]}>工作进展和聊天消息都在这里</Text>
        </View>
        <IconButton
          label="打开个人与设置"
          onPress={() => router.push('/settings')}
          style={[styles.settings, {backgroundColor: colors.primaryButtonSoft}]}
        >
          <SymbolView name="person.fill" size={21} tintColor={colors.text} />
        </IconButton>
      </View>
      <SearchField text={search} onType={onSearch} />
      <Tabs tab={tab} onTab={onTab} />
    </View>
  )
}

/**
 * The field shows what the caller passes as text, so the clear button empties it by reporting an
 * empty string through the same callback as typing. That button is there for any non-empty text,
 * even a single space.
 */
function SearchField({text, onType}: {text: string; onType: (text: string) => void}) {
  const {colors, scheme} = useAppTheme()
  return (
    <View style={[styles.field, {backgroundColor: colors.primaryButtonSoft}]}>
      <SymbolView name="magnifyingglass" size={19} tintColor={colors.secondaryText} />
      <TextInput
        value={text}
        onChangeText={onType}
        enterKeyHint="search"
        placeholder="搜索联系人、消息内容"
        accessibilityLabel="搜索联系人或消息内容"
        placeholderTextColor={colors.secondaryText}
        selectionColor={textSelectionColors[scheme].tint}
        style={[styles.input, {color: colors.text}]}
      />
      {!!text && (
        <IconButton label="清除搜索" hitSlop={8} onPress={() => onType('')} style={styles.clear}>
          <SymbolView name="xmark.circle.fill" size={19} tintColor={colors.tertiaryText} />
        </IconButton>
      )}
    </View>
  )
}

function Tabs({tab, onTab}: Pick<MessagesHeaderProps, 'tab' | 'onTab'>) {
  const {colors} = useAppTheme()
  // The archive has a button of its own beside the row. Pressed there, it leads back to 'all',
  // whichever tab was open before: the earlier tab is not remembered.
  const isArchive = tab === 'archived'

  // TabRow speaks in labels while the caller speaks in keys, so a choice is translated back by its
  // label. Two tabs with the same label would both lead to the first one.
  function select(next?: MessageTab) {
    selectionHaptic()
    // A label without a matching tab gives undefined. The tap is then felt, but the tab stays as
    // it is.
    if (next) onTab(next)
  }

  return (
    <View style={styles.tabs}>
      <View style={styles.tabRow}>
        <TabRow
          names={messageTabs.map(({label}) => label)}
          selected={messageTabs.find(({key}) => key === tab)?.label}
          onSelect={(name) => select(messageTabs.find(({label}) => label === name)?.key)}
        />
      </View>
      <IconButton
        label="查看已归档消息"
        aria-pressed={isArchive}
        onPress={() => select(isArchive ? 'all' : 'archived')}
        style={[styles.archive, isArchive && {backgroundColor: colors.primaryButton}]}
      >
        <SymbolView
          name="line.3.horizontal.decrease"
          size={21}
          tintColor={isArchive ? colors.primaryButtonText : colors.secondaryText}
        />
      </IconButton>
    </View>
  )
}

const styles = StyleSheet.create({
  header: {gap: 14},
  top: {flexDirection: 'row', alignItems: 'center', gap: 12},
  titles: {flex: 1, gap: 2},
  line: type(15),
  settings: {borderRadius: 22},
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    paddingLeft: 14,
    borderRadius: radii.control,
  },
  input: {
    ...type(16),
    flex: 1,
    minWidth: 0,
    minHeight: 48,
    paddingVertical: 0,
    // The cursor shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  clear: {width: 40},
  tabs: {flexDirection: 'row', alignItems: 'center', gap: 8},
  tabRow: {flex: 1},
  archive: {borderRadius: 22},
})
