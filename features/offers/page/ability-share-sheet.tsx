/*
 * Lets the user tick friends and sends each of them the offer as a chat message. The friends come
 * from a query and are narrowed by the search field, while useShareByMessage holds the choice and
 * the state of sending. This sheet tells that hook what to send, how to get a conversation with a
 * friend, and what to do once sent. While sending is under way, search, ticks, button and closing
 * are all locked.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {startDirectConversation} from '@/api/messages'
import {abilityShareFriendsQuery} from '@/api/queries/abilities'
import type {Ability} from '@/api/schema/ability'
import {formatCardAmount} from '@/api/schema/publication'
import {useAuth} from '@/api/session'
import {OfferCover} from '@/features/cards/cover/booked-offer'
import {abilityShareText} from '@/features/messages/conversations/share-texts'
import {useShareByMessage} from '@/features/messages/conversations/use-share-by-message'
import {useMessages} from '@/features/messages/store/messages-store'
import {AbilitySheet} from '@/features/offers/ability-sheet'
import {Button} from '@/shell/controls/button'
import {Group} from '@/shell/icons/glyphs'
import {ErrorLine} from '@/shell/lists/error-line'
import {ListState} from '@/shell/lists/list-state'
import {TickRow} from '@/shell/lists/tick-row'
import {radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'

/** Sends an offer to friends, as a message to each. */
export function AbilityShareSheet({ability, close}: {ability: Ability; close: () => void}) {
  const {colors} = useAppTheme()
  const userId = useAuth(({user}) => user?.id)
  const friends = useQuery(abilityShareFriendsQuery(userId))
  const [search, setSearch] = useState('')
  // The choice lives in the hook, by friend id, and not in the rows. That is why it outlasts a
  // change of the search text.
  const {chosen, failedCount, busy, send, toggle} = useShareByMessage({
    text: abilityShareText(ability),
    // The conversation goes into the messages store before its id is returned, so the store knows
    // it by the time the hook can use that id.
    async conversationWith(friendId) {
      const conversation = await startDirectConversation(friendId)
      useMessages.getState().upsertConversation(conversation)
      return conversation.id
    },
    // Calls close itself and not the guarded version given to AbilitySheet, so a busy state that
    // has not been reset yet cannot keep the sheet open.
    onSent() {
      close()
      showDialog('已分享', '服务已发送到好友的聊天中')
    },
  })

  const all = friends.data ?? []
  // Both sides are compared in lower case, and blanks around the search are ignored: " AN " finds
  // "Diana". An empty search finds everyone, since every name includes the empty string.
  const wanted = search.trim().toLowerCase()
  // This hides rows and unticks nobody. With two friends chosen and a third searched for, the
  // button still offers to send to two.
  const found = all.filter(({name}) => name.toLowerCase().includes(wanted))

  // The footer depends on all friends and not on those found, so a search without a match leaves
  // the button in place. The note about nobody found belongs to such a search, while having no
  // friends at all is the matter of the empty state of ListState.
  return (
    <AbilitySheet
      visible
      title="分享给好友"
      close={() => !busy && close()}
      footer={
        all.length > 0 && (
          <Button
            label={busy ? '发送中…' : chosen.length ? `发送给 ${chosen.length} 位好友` : '选择好友后发送'}
            disabled={busy || !chosen.length}
            onPress={send}
          />
        )
      }
    >
      <Preview ability={ability} />
      <ListState
        query={friends}
        loading={{line: '正在加载好友…'}}
        failed={{title: '暂时无法加载好友'}}
        empty={{
          icon: <Group size={36} color={colors.tertiaryText} />,
          title: '还没有可分享的好友',
          line: '互相关注后，就能把服务分享给对方',
        }}
      >
        {() => (
          <View>
            <TextInput
              accessibilityLabel="搜索好友"
              placeholder="搜索好友"
              placeholderTextColor={colors.tertiaryText}
              editable={!busy}
              value={search}
              onChangeText={setSearch}
              style={[styles.search, {color: colors.text, backgroundColor: colors.primaryButtonSoft}]}
            />
            {found.map((friend) => (
              <TickRow
                key={friend.id}
                name={friend.name}
                avatarUrl={friend.avatarUrl}
                isChosen={chosen.includes(friend.id)}
                disabled={busy}
                onPress={() => toggle(friend.id)}
              />
            ))}
            {!found.length && (
              <View style={styles.nobody}>
                <Text style={[type(17, '600'), {color: colors.text}]}>没有找到这位好友</Text>
                <Text style={[type(15), {color: colors.secondaryText}]}>试试其他昵称</Text>
              </View>
            )}
          </View>
        )}
      </ListState>
      {failedCount > 0 && (
        <ErrorLine>{failedCount} 位好友未发送成功，请重试；已成功的不会重复发送。</ErrorLine>
      )}
    </AbilitySheet>
  )
}

function Preview({ability}: {ability: Ability}) {
  const {colors} = useAppTheme()
  const {title, amount, location, publication} = ability
  // The result is a text for display and need not begin with a currency sign, which the next step
  // checks.
  const price = formatCardAmount(amount, publication.amountUnit)
  // A missing unit counts as 'total'. So "¥200" without a unit becomes "¥200 / 整项", while with
  // another unit, or without the sign in front, the text stays as it was formatted.
  const isWhole = price.startsWith('¥') && (publication.amountUnit ?? 'total') === 'total'
  return (
    <View style={styles.preview}>
      <OfferCover offer={ability} width={104} accessibilityLabel={`${title}的封面`} />
      <View style={styles.words}>
        <Text numberOfLines={2} style={[type(17, '600'), {color: colors.text}]}>
          {title}
        </Text>
        <Text style={[type(16, '600'), {color: colors.text}]}>{isWhole ? `${price} / 整项` : price}</Text>
        <Text numberOfLines={2} style={[type(15), {color: colors.secondaryText}]}>
          {location}
        </Text>
      </View>
    </View>
  )
}

/**
 * The words take the width that the cover of 104 leaves over, and it is this bound that makes
 * title and place break and end after two lines.
 */
const styles = StyleSheet.create({
  preview: {flexDirection: 'row', alignItems: 'center', gap: 16},
  words: {flex: 1, gap: 4},
  search: {minHeight: 46, borderRadius: radii.control, paddingHorizontal: 14, fontSize: 17, marginBottom: 8},
  nobody: {alignItems: 'center', gap: 4, paddingVertical: 32},
})
