/*
 * Draws the head of the messages tab and keeps no state of its own: the search text and the chosen
 * tab come in as props and go back through `onSearch` and `onTab`. The tab row and the archive
 * button both write the same `tab`, so choosing in one replaces the choice in the other. `place`
 * passes through to `SearchHead` as it comes.
 */
import {useRouter} from 'expo-router'
import {StyleSheet, View} from 'react-native'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {TabRow} from '@/shell/controls/tab-row'
import {SymbolView} from '@/shell/icons/symbol-view'
import {SearchHead, type SearchPlace} from '@/shell/lists/search-head'
import {radii, useAppTheme} from '@/shell/theme'
import {type MessageTab, messageTabs} from './conversation-filters'

type MessagesHeaderProps = {
  search: string
  onSearch: (text: string) => void
  place: SearchPlace
  tab: MessageTab
  onTab: (tab: MessageTab) => void
}

/** The top of the messages tab: its name, the search, and what is shown below. */
export function MessagesHeader({search, onSearch, tab, onTab, place}: MessagesHeaderProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  return (
    <SearchHead
      title="消息"
      subtitle="工作进展和聊天消息都在这里"
      button={
        <IconButton
          label="打开个人与设置"
          onPress={() => router.push('/settings')}
          style={[styles.settings, {backgroundColor: colors.primaryButtonSoft}]}
        >
          <SymbolView name="person.fill" size={21} tintColor={colors.text} />
        </IconButton>
      }
      text={search}
      onType={onSearch}
      label="搜索联系人或消息内容"
      placeholder="搜索联系人、消息内容"
      {...place}
    >
      <Tabs tab={tab} onTab={onTab} />
    </SearchHead>
  )
}

/**
 * `TabRow` speaks in labels while the state holds keys, so each direction is looked up in
 * `messageTabs`. `find` takes the first match, so two tabs must not share a label.
 */
function Tabs({tab, onTab}: Pick<MessagesHeaderProps, 'tab' | 'onTab'>) {
  const {colors} = useAppTheme()
  const isArchive = tab === 'archived'

  // `next` is undefined when a name matches no tab: the phone still ticks, but the choice stays as
  // it was.
  function select(next?: MessageTab) {
    selectionHaptic()
    if (next) onTab(next)
  }

  // The archive button works as a switch. Leaving the archive leads to 'all', whichever tab was
  // open before, because that one is not remembered.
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
        onPress={onceATap(() => select(isArchive ? 'all' : 'archived'))}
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
  settings: {borderRadius: radii.round},
  tabs: {flexDirection: 'row', alignItems: 'center', gap: 8},
  tabRow: {flex: 1},
  archive: {borderRadius: radii.round},
})
