/*
 * Loads the people behind an offer and shows them in one of two layouts. On the offer's page they
 * are a row that scrolls sideways, with a heading and a link to the full list. With expanded set
 * they wrap into a grid, and heading, link and divider are left out. In both, a person leads to
 * their profile.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {abilityTeamQuery} from '@/api/queries/abilities'
import type {Ability} from '@/api/schema/ability'
import type {AbilityTeamInfo} from '@/api/schema/team'
import {SectionDivider} from '@/features/offers/section-divider'
import {ListState} from '@/shell/lists/list-state'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pressed as underFinger, type, typography, useAppTheme} from '@/shell/theme'

/**
 * Looked up by the role of a member, so a new role in the schema needs a name here, too.
 */
const roleNames = {publisher: '发布人', owner: '团队负责人', member: '团队成员'}

/** Who stands behind an offer: a row of people, or all of them on their own page. */
export function AbilityTeam({ability, expanded = false}: {ability: Ability; expanded?: boolean}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const team = useQuery(abilityTeamQuery(ability.id, ability.publisherId, ability.publication.teamId))
  // Undefined until the team is loaded. The link to everyone waits for at least one member. Its
  // check is turned into a boolean because a bare length of 0 would be rendered as text, which
  // React Native does not allow outside a Text.
  const members = team.data?.members
  // ListState gets the members in place of the whole answer, so that a team without people can
  // count as empty. The object around the list would be there even then.
  return (
    <View style={styles.section}>
      {!expanded && (
        <View style={styles.heading}>
          <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
            团队
          </Text>
          {!!members?.length && (
            <Pressable
              accessibilityRole="link"
              accessibilityLabel="查看全部团队成员"
              hitSlop={12}
              onPress={() => router.push({pathname: '/abilities/[id]/team', params: {id: ability.id}})}
              style={({pressed}) => pressed && underFinger}
            >
              <Text style={[type(16, '600'), {color: colors.secondaryText}]}>查看全部</Text>
            </Pressable>
          )}
        </View>
      )}
      <ListState
        query={{...team, data: members}}
        failed={{title: '团队加载失败'}}
        empty={{title: '暂无成员'}}
      >
        {(members) => {
          // The same elements serve both layouts, so a change to Member shows in the row and in
          // the grid.
          const people = members.map((member) => <Member key={member.id} member={member} />)
          if (expanded) return <View style={styles.grid}>{people}</View>
          return (
            <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
              {people}
            </ScrollView>
          )
        }}
      </ListState>
      {!expanded && <SectionDivider spacingTop={10} />}
    </View>
  )
}

/**
 * The id of a member is also the id of their profile: it goes into the route unchanged.
 */
function Member({member}: {member: AbilityTeamInfo['members'][number]}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const {id, nickname, avatarUrl, role} = member
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`查看${nickname}的主页`}
      onPress={() => router.push({pathname: '/profile/[id]', params: {id}})}
      style={({pressed}) => [styles.member, pressed && underFinger]}
    >
      <UserAvatar
        size={92}
        uri={avatarUrl}
        label={nickname}
        backgroundColor={colors.elevated}
        textColor={colors.text}
      />
      <Text numberOfLines={1} style={[type(16, '600'), {color: colors.text}]}>
        {nickname}
      </Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>{roleNames[role]}</Text>
    </Pressable>
  )
}

/**
 * The section has no side padding. Heading, row and grid each bring their own, and the row has it
 * on its scrolled content, so people can slide up to the edge of the screen. A fixed width of 104
 * keeps long nicknames from pushing the others apart.
 */
const styles = StyleSheet.create({
  section: {paddingTop: 26, gap: 16},
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 24,
  },
  row: {paddingHorizontal: 24, gap: 14},
  grid: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 20, paddingHorizontal: 16},
  member: {width: 104, alignItems: 'center', gap: 4},
})
