/*
 * Opens a forwarded bundle of messages in a window of its own and lists them with the same rows as
 * a chat. The outer component ties the window to whether a message is given, and the inner one
 * draws the header, the list and a viewer for pictures and films. Pressing media in a row stores
 * it as state, which opens that viewer above the list.
 */
import {useState} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {ChatMessage} from '@/api/schema/message'
import {formatMessageDivider} from '@/api/schema/values/times'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pageColumn} from '@/shell/pages/page-column'
import {type, useAppTheme} from '@/shell/theme'
import {Window} from '@/shell/windows/window'
import {MessageMediaViewer, type OpenMedia} from './message-media-viewer'
import {type ChatPeople, MessageRow} from './message-row'

/**
 * No `message` means closed. The same `people` serve every row, with the name and the picture
 * replaced for each entry.
 */
type MergedHistoryViewerProps = {message?: ChatMessage; people: ChatPeople; onClose: () => void}

/** The messages that were forwarded as one. */
export const MergedHistoryViewer = ({message, ...viewer}: MergedHistoryViewerProps) => (
  <Window open={message !== undefined} onClose={viewer.onClose} animationType="slide" aria-label="聊天记录">
    {message?.mergedMessages && <History messages={message.mergedMessages} {...viewer} />}
  </Window>
)

type HistoryProps = Omit<MergedHistoryViewerProps, 'message'> & {messages: ChatMessage[]}

/**
 * Each entry is altered before it reaches `MessageRow`. As sender 'other' it stands on the same
 * side as the rest, even if the reader wrote it, and a bundle within the bundle is left out of the
 * row. The name comes from the entry, or is '用户' without one, and the avatar address is cleared so
 * that nobody gets the picture of the current chat partner.
 */
function History({messages, people, onClose}: HistoryProps) {
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  // Undefined keeps the media viewer closed. It holds the attachments of the pressed message
  // together with the id of the pressed one.
  const [media, setMedia] = useState<OpenMedia>()
  return (
    <View style={[styles.page, {backgroundColor: colors.chatBackground, paddingTop: top}]}>
      <View style={styles.header}>
        <Text role="heading" style={[type(17, '600'), {color: colors.text}]}>
          聊天记录 ({messages.length})
        </Text>
        <IconButton label="关闭聊天记录" onPress={onClose}>
          <SymbolView name="xmark" size={20} tintColor={colors.text} />
        </IconButton>
      </View>
      <FlatList
        data={messages}
        keyExtractor={({id}) => id}
        contentContainerStyle={[styles.list, {paddingBottom: bottom + 20}]}
        renderItem={({item}) => (
          <View style={styles.entry}>
            <Text style={[type(11), styles.about, {color: colors.secondaryText}]}>
              {item.senderName ?? '用户'} · {formatMessageDivider(item.time)}
            </Text>
            <MessageRow
              message={{...item, sender: 'other', mergedMessages: undefined}}
              people={{...people, otherName: item.senderName ?? '用户', otherAvatarUrl: undefined}}
              isGroup
              showAvatar
              onMediaPress={({attachments = []}, {id}) => setMedia({attachments, id})}
            />
          </View>
        )}
      />
      <MessageMediaViewer open={media} onClose={() => setMedia(undefined)} />
    </View>
  )
}

/**
 * The list's bottom padding of 16 gives way to the one set inline: with an inset of 34 it becomes
 * 54, which keeps the last entry clear of the screen's edge.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  header: {
    ...pageColumn,
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 16,
    paddingRight: 8,
  },
  list: {...pageColumn, padding: 16, gap: 18},
  entry: {gap: 6},
  // Over the bubble, which stands beside a picture.
  about: {paddingLeft: 40},
})
