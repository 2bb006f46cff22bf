/*
 * Lets a publisher decide whether a service shows them alone or one of their teams. The teams from
 * the query are put behind a fixed first choice whose id is the empty string, and the card whose
 * id equals teamId is drawn as selected. The component keeps no selection of its own: a press only
 * calls onChange, and the caller must hand the new teamId back before the mark moves. While the
 * teams load, the first choice is already there.
 */
import {useQuery} from '@tanstack/react-query'
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {myTeamsQuery} from '@/api/queries/teams'
import {useAuth} from '@/api/session'
import {useChosenInView} from '@/shell/controls/use-chosen-in-view'
import {CheckCircleSolid, Group, User} from '@/shell/icons/glyphs'
import {ErrorLine} from '@/shell/lists/error-line'
import {RefreshFailed} from '@/shell/lists/list-state'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'

type PublishTeamPickerProps = {
  /** Empty while the publisher stands alone. */
  teamId?: string
  /**
   * Receives the empty string when the publisher's own card is pressed, otherwise the id of the
   * team.
   */
  onChange: (id: string) => void
  /**
   * Blocks and fades the cards only; the compact strip can still be scrolled.
   */
  disabled?: boolean
  /** One row of small cards. */
  compact?: boolean
}

/** Who is shown as the people of a service: the publisher, or one of their work teams. */
export function PublishTeamPicker({
  teamId = '',
  onChange,
  disabled = false,
  compact = false,
}: PublishTeamPickerProps) {
  const {colors} = useAppTheme()
  const user = useAuth(({user}) => user)
  const myTeams = useQuery(myTeamsQuery(user !== undefined))
  // Without data there are simply no team cards. A public team of five reads "5 位成员 · 公开团队".
  const teams = (myTeams.data?.teams ?? []).map(({id, name, members, isPublic}) => ({
    id,
    name,
    detail: `${members.length} 位成员 · ${isPublic ? '公开团队' : '私密团队'}`,
  }))
  // An empty nickname falls back to 发布人 as well, hence || and not ??.
  const choices = [{id: '', name: user?.nickname || '发布人', detail: '仅展示我本人'}, ...teams]
  const {row, notePlace} = useChosenInView(teamId)
  // Waits for success, because until the teams have arrived a valid teamId would match no card
  // either. The empty id matches the first choice, so the publisher alone is never reported as
  // gone.
  const isGone = myTeams.isSuccess && choices.every(({id}) => id !== teamId)

  const options = choices.map(({id, name, detail}) => {
    const isSelected = id === teamId
    const Icon = id ? Group : User
    // False when not selected. The compact card then shows nothing here, while the full row puts
    // an empty ring of the same size in its place, so the words keep their width.
    const mark = isSelected && <CheckCircleSolid size={20} color={colors.tint} />
    return (
      <Pressable
        key={id}
        onLayout={notePlace(id)}
        accessibilityRole="radio"
        aria-checked={isSelected}
        disabled={disabled}
        onPress={() => onChange(id)}
        style={({pressed}) => [
          styles.choice,
          compact ? styles.chip : styles.row,
          {backgroundColor: colors.surface, borderColor: isSelected ? colors.tint : colors.separator},
          disabled && styles.disabled,
          pressed && underFinger,
        ]}
      >
        <Icon size={22} color={isSelected ? colors.tint : colors.secondaryText} />
        <View style={compact ? styles.chipWords : styles.words}>
          <Text numberOfLines={1} style={[type(16, '600'), {color: colors.text}]}>
            {name}
          </Text>
          <Text numberOfLines={1} style={[type(13), {color: colors.secondaryText}]}>
            {detail}
          </Text>
        </View>
        {compact ? mark : mark || <View style={[styles.empty, {borderColor: colors.separator}]} />}
      </Pressable>
    )
  })

  return (
    <View style={styles.group}>
      {compact ? (
        <View style={styles.heading}>
          <Group size={20} color={colors.text} />
          <Text role="heading" style={[type(16, '600'), {color: colors.text}]}>
            团队
          </Text>
        </View>
      ) : (
        <>
          <Text role="heading" style={[typography.cardTitle, {color: colors.text}]}>
            服务团队
          </Text>
          <Text style={[typography.body, {color: colors.secondaryText}]}>
            默认展示发布人本人。选择团队后，该团队成员将展示在本条服务详情中。
          </Text>
        </>
      )}
      {compact ? (
        <ScrollView
          {...row}
          horizontal
          role="radiogroup"
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          style={styles.strip}
          contentContainerStyle={styles.chips}
        >
          {options}
        </ScrollView>
      ) : (
        <View role="radiogroup" style={styles.group}>
          {options}
        </View>
      )}
      {myTeams.isLoading && <ActivityIndicator color={colors.secondaryText} />}
      <RefreshFailed query={myTeams} title="团队加载失败，点击重试" />
      {isGone && <ErrorLine>原选团队已不可用，请重新选择团队或选择本人。</ErrorLine>}
    </View>
  )
}

/**
 * The margin of -16 and the padding of 16 in chips cancel out at rest, so the first card lines up
 * with the heading. chipWords may shrink, so that a long name is cut within the 260 points and
 * leaves room for the mark.
 */
const styles = StyleSheet.create({
  group: {gap: 10},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 8},
  // Passes the edges of the card that it lies in.
  strip: {marginHorizontal: -16},
  chips: {gap: 10, paddingHorizontal: 16},
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderWidth: 1.5,
    borderRadius: radii.control,
  },
  chip: {minWidth: 126, maxWidth: 260, minHeight: 58, paddingHorizontal: 12, paddingVertical: 8},
  row: {minHeight: 64, paddingHorizontal: 14, paddingVertical: 10},
  disabled: {opacity: 0.45},
  words: {flex: 1},
  chipWords: {flexShrink: 1},
  empty: {width: 20, height: 20, borderRadius: 10, borderWidth: 1.5},
})
