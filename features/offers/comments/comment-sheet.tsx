/*
 * Draws the sheet in which a rated comment or a reply is written. The composer holds the target,
 * the rating and any held text, while the draft is state of this component. A `target` turns the
 * star row into a quotation of the comment being answered, and lifts the need for a rating.
 * Sending passes the trimmed text together with the setter of the draft, so the composer can
 * change the draft from its side.
 */
import {useRef, useState} from 'react'
import {Pressable, StyleSheet, Text, TextInput, View} from 'react-native'
import {AbilitySheet} from '@/features/offers/ability-sheet'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {Star, StarSolid, X} from '@/shell/icons/glyphs'
import {ErrorLine} from '@/shell/lists/error-line'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import type {CommentComposer} from './use-comment-composer'

/**
 * Limits the text as typed, spaces included, and the counter does the same. For "  Hi " it shows
 * 5, though only "Hi" is sent.
 */
const MAX_LENGTH = 500

/** Writes a rated comment, or a reply. */
export function CommentSheet({composer}: {composer: CommentComposer}) {
  const {colors} = useAppTheme()
  // Focused from `onShow`, once the sheet is up; `?.` covers a field that isn't mounted.
  const input = useRef<TextInput>(null)
  // `locked` and `busy` differ: the first freezes the text, the stars and the target, the second
  // turns off sending and hides 放弃.
  const {target, rating, locked, busy, held, failure} = composer
  // Lives outside the sheet's content, so a draft survives closing and reopening while this
  // component stays mounted. Comment and reply share it: taking away the target keeps the words.
  const [written, setWritten] = useState('')
  // A held text hides the draft, whatever the draft contains. `??` lets only a missing one fall
  // through, in line with the checks for `undefined` below.
  const text = held ?? written
  // Held text is asked about first, so a held reply reads 重试发布 and not 发布回复.
  const label = held !== undefined ? '重试发布' : target ? '发布回复' : '发布评论'
  // Spaces alone can't be sent. A new comment needs a rating as well, while a reply has no stars
  // to choose from: "Good" without a target waits until, say, 4 is chosen, but as a reply it may
  // go at once.
  const canSend = !!text.trim() && (target !== undefined || rating !== undefined)
  // Each star compares its own number with the rating: at 3, the first three are solid and the
  // last two are outlines. No rating counts as 0, which leaves all five as outlines. 放弃 appears
  // only for a held text that isn't being sent at the moment, so a running call can't be discarded
  // from here.
  return (
    <AbilitySheet
      visible={composer.isOpen}
      close={composer.close}
      onShow={() => input.current?.focus()}
      title={target ? '回复评论' : '写评论'}
      subtitle="问问服务细节，或分享你的真实体验"
      footer={
        <View style={styles.buttons}>
          {held !== undefined && !busy && (
            <Button soft label="放弃" onPress={composer.discard} style={styles.discard} />
          )}
          <Button
            label={busy ? '发布中…' : label}
            disabled={busy || !canSend}
            onPress={() => composer.send(text.trim(), setWritten)}
            style={styles.send}
          />
        </View>
      }
    >
      {target ? (
        <View style={[styles.target, {backgroundColor: colors.elevated}]}>
          <View style={styles.words}>
            <Text numberOfLines={1} style={[type(15, '600'), {color: colors.text}]}>
              回复 {target.name}
            </Text>
            <Text numberOfLines={2} style={[type(15), {color: colors.secondaryText}]}>
              {target.content}
            </Text>
          </View>
          <IconButton
            label="取消回复"
            disabled={locked}
            onPress={() => composer.change({target: undefined})}
            style={locked && styles.locked}
          >
            <X size={20} color={colors.secondaryText} />
          </IconButton>
        </View>
      ) : (
        <View style={styles.rating}>
          <View style={styles.ratingHead}>
            <Text style={[type(17, '600'), {color: colors.text}]}>服务评分</Text>
            <Text style={[type(16), {color: colors.secondaryText}]}>
              {rating ? `${rating} 分` : '请选择评分'}
            </Text>
          </View>
          <View accessibilityRole="radiogroup" style={[styles.stars, locked && styles.locked]}>
            {[1, 2, 3, 4, 5].map((stars) => (
              <Pressable
                key={stars}
                accessibilityRole="radio"
                accessibilityLabel={`${stars}分`}
                aria-checked={stars === rating}
                disabled={locked}
                onPress={() => composer.change({rating: stars})}
                style={styles.star}
              >
                {stars <= (rating ?? 0) ? (
                  <StarSolid size={34} color="#F8C45C" />
                ) : (
                  <Star size={34} color={colors.tertiaryText} />
                )}
              </Pressable>
            ))}
          </View>
        </View>
      )}
      <View>
        <TextInput
          ref={input}
          multiline
          accessibilityLabel="评论内容"
          placeholder={target ? `回复 ${target.name}…` : '想了解哪些服务细节？也可以聊聊你的体验…'}
          placeholderTextColor={colors.tertiaryText}
          maxLength={MAX_LENGTH}
          editable={!locked}
          value={text}
          onChangeText={setWritten}
          textAlignVertical="top"
          style={[
            styles.input,
            {color: colors.text, borderColor: colors.separator, backgroundColor: colors.elevated},
            locked && styles.locked,
          ]}
        />
        <Text style={[type(13), styles.counter, {color: colors.secondaryText}]}>
          {text.length}/{MAX_LENGTH}
        </Text>
      </View>
      {!!failure && <ErrorLine>{failure}</ErrorLine>}
      <Text style={[typography.caption, {color: colors.secondaryText}]}>
        评论公开可见，友善交流，让更多人了解这项服务。
      </Text>
    </AbilitySheet>
  )
}

/**
 * The text field grows from 120 to 220 and then scrolls. With a padding of 14 and a border of 1 on
 * either side, 220 leaves 190 for the text, which is seven full lines of 25 at normal type size.
 */
const styles = StyleSheet.create({
  buttons: {flexDirection: 'row', gap: 10},
  discard: {paddingHorizontal: 22},
  send: {flex: 1},
  target: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 14,
    paddingVertical: 8,
    borderRadius: radii.control,
  },
  words: {flex: 1, gap: 2},
  rating: {gap: 10},
  ratingHead: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center'},
  stars: {flexDirection: 'row', justifyContent: 'space-between'},
  star: {width: 52, height: 52, alignItems: 'center', justifyContent: 'center'},
  locked: {opacity: 0.5},
  input: {
    minHeight: 120,
    maxHeight: 220,
    borderWidth: 1,
    borderRadius: radii.control,
    padding: 14,
    fontSize: 17,
    lineHeight: 25,
  },
  counter: {textAlign: 'right', marginTop: 6, fontVariant: ['tabular-nums']},
})
