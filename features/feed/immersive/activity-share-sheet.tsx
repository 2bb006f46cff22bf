/*
 * Draws a sheet that sends a post to several friends as a message, or hands it as text to another
 * app. The direct conversations of the messages store become a row of checkboxes, and each tap
 * toggles a conversation id in the choice that useShareByMessage keeps. The footer button sends to
 * whoever is chosen; when the hook reports success, the sheet asks to be closed and a dialog names
 * the count. While a send is busy, the friends are locked and the sheet's closing controls do
 * nothing.
 */
import {useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import type {ActivityPost} from '@/api/activity-post'
import type {Conversation} from '@/api/schema/conversation'
import {activityShareText} from '@/features/messages/conversations/share-texts'
import {useShareByMessage} from '@/features/messages/conversations/use-share-by-message'
import {useMessages} from '@/features/messages/store/messages-store'
import {useConversations} from '@/features/messages/store/use-conversations'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ErrorLine} from '@/shell/lists/error-line'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {shareText} from '@/shell/windows/share-text'
import {Sheet} from '@/shell/windows/sheet'

/**
 * The parent decides whether the sheet is open; onClose only asks for it. The component can stay
 * mounted while closed, so its state may outlive one opening.
 */
type ActivityShareSheetProps = {post: ActivityPost; visible: boolean; onClose: () => void}

/** Sends a post to friends, or hands it to another app. No screen opens it so far. */
export function ActivityShareSheet({post, visible, onClose}: ActivityShareSheetProps) {
  const {colors} = useAppTheme()
  // Called for what it does, not for a result: the list itself is read from the store on the next
  // line.
  useConversations()
  const conversations = useMessages((messages) => messages.conversations)
  // Groups and hidden conversations are left out. When nothing remains, a hint takes the place of
  // the row.
  const friends = conversations.filter(({kind, hidden}) => kind === 'direct' && !hidden)
  // One text serves both ways out, so friends and other apps get the same words.
  const text = activityShareText(post)
  const {chosen, failedCount, busy, send, toggle, clear} = useShareByMessage({
    text,
    // What is toggled below is already a conversation's id, so there is nothing to look up.
    conversationWith: (conversationId) => conversationId,
    // Calls onClose directly and not in the guarded form used by the sheet, which would ignore it
    // if busy still held at this moment.
    onSent(count) {
      onClose()
      showDialog('分享成功', `已发送给 ${count} 位朋友`)
    },
  })
  // Holds the visibility of the last render. It starts with the current value, so a first mount
  // clears nothing.
  const [wasVisible, setWasVisible] = useState(visible)
  // Runs on opening and on closing alike. When visible goes from false to true, the two differ
  // once; React then renders again at once with both true and skips this branch. Without the line
  // that stores the new value it would render without end.
  if (wasVisible !== visible) {
    setWasVisible(visible)
    clear()
  }
  // An empty title counts as none, and the card then shows the author's name instead. An empty
  // body leaves out its line.
  const {name, title, body} = post
  const heading = [type(17, '700'), {color: colors.text}]
  // With two friends chosen the button counts two; with none it asks for a choice and is disabled,
  // so an empty send cannot be started from here. After a partial failure failedCount shows the
  // error line inside the sheet.
  return (
    <Sheet
      open={visible}
      title="分享给朋友"
      onClose={() => !busy && onClose()}
      head={{
        left: (
          <IconButton label="关闭分享" onPress={() => !busy && onClose()}>
            <SymbolView name="xmark" size={22} tintColor={colors.text} />
          </IconButton>
        ),
        right: <View style={styles.opposite} />,
      }}
      contentContainerStyle={styles.content}
      footer={
        <Button
          label={chosen.length ? `发送给 ${chosen.length} 位朋友` : '选择朋友'}
          busy={busy}
          disabled={!chosen.length}
          onPress={send}
        />
      }
    >
      <Text role="heading" style={heading}>
        互相关注的朋友
      </Text>
      {friends.length ? (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.friends}>
          {friends.map((friend) => (
            <Friend
              key={friend.id}
              friend={friend}
              chosen={chosen.includes(friend.id)}
              disabled={busy}
              onPress={() => toggle(friend.id)}
            />
          ))}
        </ScrollView>
      ) : (
        <View style={[styles.box, styles.nobody, {backgroundColor: colors.primaryButtonSoft}]}>
          <SymbolView name="person.2" size={26} tintColor={colors.secondaryText} />
          <Text style={[type(15), styles.words, {color: colors.secondaryText}]}>
            互相关注后，可以直接把动态分享给朋友
          </Text>
        </View>
      )}
      {failedCount > 0 && <ErrorLine>{failedCount} 位朋友没有收到，请重试；已收到的不会重复发送。</ErrorLine>}
      <View style={[styles.box, {backgroundColor: colors.primaryButtonSoft}]}>
        <View style={styles.mark}>
          <SymbolView name="rectangle.stack.fill" size={24} tintColor="#FFFFFF" />
        </View>
        <View style={styles.words}>
          <Text numberOfLines={1} style={[type(16, '600'), {color: colors.text}]}>
            {title || `${name}的动态`}
          </Text>
          {!!body && (
            <Text numberOfLines={2} style={[type(14), {color: colors.secondaryText}]}>
              {body}
            </Text>
          )}
        </View>
      </View>
      <Pressable
        accessibilityRole="button"
        onPress={() => void shareText(text)}
        style={({pressed}) => [styles.other, pressed && underFinger]}
      >
        <View style={[styles.otherIcon, {backgroundColor: colors.primaryButtonSoft}]}>
          <SymbolView name="square.and.arrow.up" size={24} tintColor={colors.text} />
        </View>
        <Text style={[type(13), {color: colors.text}]}>更多方式</Text>
      </Pressable>
    </Sheet>
  )
}

type FriendProps = {friend: Conversation; chosen: boolean; disabled: boolean; onPress: () => void}

/**
 * Keeps no state: the parent passes chosen in and changes it through onPress. The role is a
 * checkbox because several friends can be chosen at once.
 */
function Friend({friend: {person, avatarUrl}, chosen, disabled, onPress}: FriendProps) {
  const {colors} = useAppTheme()
  // The ring is always there and merely turns transparent when not chosen, so choosing somebody
  // does not shift the row. Around an avatar of 54 it adds 2 of padding and 2 of border on each
  // side, which makes 62 and fits the cell's 66.
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={person}
      aria-checked={chosen}
      disabled={disabled}
      onPress={onceATap(onPress)}
      style={({pressed}) => [styles.friend, pressed && underFinger]}
    >
      <View style={[styles.ring, {borderColor: chosen ? colors.tint : 'transparent'}]}>
        <UserAvatar uri={avatarUrl} label={person} size={54} />
        {chosen && (
          <View style={[styles.check, {backgroundColor: colors.tint, borderColor: colors.elevated}]}>
            <SymbolView name="checkmark" size={12} tintColor={colors.background} />
          </View>
        )}
      </View>
      <Text numberOfLines={1} style={[type(14), {color: colors.text}]}>
        {person}
      </Text>
    </Pressable>
  )
}

/**
 * The empty view named opposite balances the close button, to keep the title centred. Round shapes
 * have a radius of half their side, 11 for 22 and 27 for 54, so change both together.
 */
const styles = StyleSheet.create({
  opposite: {width: 44},
  content: {paddingHorizontal: 20, paddingTop: 12, paddingBottom: 20, gap: 16},
  friends: {gap: 14},
  friend: {width: 66, alignItems: 'center', gap: 6},
  ring: {padding: 2, borderWidth: 2, borderRadius: radii.round},
  check: {
    position: 'absolute',
    right: -2,
    bottom: -2,
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  box: {flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderRadius: radii.control},
  nobody: {minHeight: 86},
  mark: {
    width: 48,
    height: 48,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#202124',
  },
  words: {flex: 1, gap: 2},
  other: {alignSelf: 'flex-start', alignItems: 'center', gap: 6},
  otherIcon: {width: 54, height: 54, borderRadius: 27, alignItems: 'center', justifyContent: 'center'},
})
