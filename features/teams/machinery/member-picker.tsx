/*
 * Draws the members as a strip of tabs that scrolls sideways. It holds no choice of its own: the
 * caller passes the picked id and hears of a press through onPick, so the marks move only once a
 * changed id comes back.
 */
import {Pressable, ScrollView, StyleSheet, View} from 'react-native'
import type {TeamMember} from '@/api/schema/team'
import {selectionTick} from '@/platform/screen/haptics'
import {CappedText} from '@/shell/looks/capped-text'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pressed as underFinger, semanticColors, type, useAppTheme} from '@/shell/theme'

/**
 * A pickedId that is undefined or belongs to none of the members leaves all tabs unmarked.
 */
type MemberPickerProps = {members: TeamMember[]; pickedId?: string; onPick: (id: string) => void}

/** The people of a team side by side, of whom one is looked at. */
export function MemberPicker({members, pickedId, onPick}: MemberPickerProps) {
  const {colors, scheme} = useAppTheme()
  const green = semanticColors.contract[scheme]
  return (
    <ScrollView
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.members}
    >
      {members.map(({id, nickname, avatarUrl}) => {
        // Drives the ring, the dot, the name's weight and colour, and what a screen reader is
        // told.
        const isPicked = id === pickedId
        return (
          <Pressable
            key={id}
            accessibilityRole="tab"
            accessibilityLabel={`查看${nickname}的农机`}
            aria-selected={isPicked}
            onPress={() => {
              // Pressing the picked member again ticks too and reports the same id.
              selectionTick()
              onPick(id)
            }}
            style={({pressed}) => [styles.member, pressed && underFinger]}
          >
            <View style={[styles.ring, isPicked && {borderColor: green}]}>
              <UserAvatar uri={avatarUrl} label={nickname} size={50} />
            </View>
            <CappedText
              largest={1.4}
              numberOfLines={1}
              style={[type(14, isPicked ? '600' : '400'), {color: isPicked ? green : colors.text}]}
            >
              {nickname}
            </CappedText>
            <View style={[styles.dot, isPicked && {backgroundColor: green}]} />
          </Pressable>
        )
      })}
    </ScrollView>
  )
}

/**
 * Ring and dot take up their room in both states, so picking somebody shifts nothing. The ring's
 * radius is half its width: 50 for the avatar plus 2 of padding and 2 of border on each side makes
 * 58, half of which is 29.
 */
const styles = StyleSheet.create({
  // Passes the edges of the page.
  strip: {marginHorizontal: -16, flexGrow: 0},
  members: {gap: 8, paddingHorizontal: 16},
  member: {width: 70, alignItems: 'center', gap: 4},
  ring: {padding: 2, borderWidth: 2, borderColor: 'transparent', borderRadius: 29},
  dot: {width: 6, height: 6, borderRadius: 3},
})
