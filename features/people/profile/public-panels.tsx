/*
 * Draws two panels of a profile: somebody's jobs and offers with a filter and three sums, and
 * their teams with the members. The data arrives loaded, and the chosen filter is the only state.
 * `isWhole` says whether the lists are complete, and changes the sums or the wording where they
 * are not. Records part by `kind`: an ability gets a service card, a task or contract gets a row
 * that opens the job.
 */
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {FulfillmentRecord} from '@/api/schema/public-profile'
import type {Team} from '@/api/schema/team'
import {FulfillmentServiceCard} from '@/features/cards/waterfall/fulfillment-service-card'
import {SymbolView} from '@/shell/icons/symbol-view'
import {knownFigure} from '@/shell/looks/known-figure'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import {type FulfillmentFilter, FulfillmentFilters} from './fulfillment-filters'

/**
 * Compared letter for letter with a record's `status`; a task or contract in another status is
 * listed but not counted as done.
 */
const doneStatuses = ['completed', 'settled', 'final_settled']

type PublicFulfillmentPanelProps = {
  records: FulfillmentRecord[]
  /** The signed-in person's own. */
  mine: boolean
  /** Otherwise the person shows only some of them, and their number tells nothing. */
  isWhole: boolean
}

/** The jobs and service offers of somebody. */
export function PublicFulfillmentPanel({records, mine, isWhole}: PublicFulfillmentPanelProps) {
  const {colors} = useAppTheme()
  // Kept here and not by the caller, so the choice is back at 'all' whenever the panel is mounted
  // anew.
  const [filter, setFilter] = useState<FulfillmentFilter>('all')
  // The filter narrows only this list; the three sums are taken from all `records` and stay as
  // they are when a chip is pressed. Abilities have no chip of their own, so they appear only
  // under 'all'.
  const listed = records.filter(({kind}) => filter === 'all' || kind === filter)
  // Abilities are left out because they are counted by their bookings, in the next sum.
  const doneJobs = records.filter(({kind, status}) => kind !== 'ability' && doneStatuses.includes(status))
  // Adds up bookings, not records: two abilities with 3 and 2 completed bookings beside a finished
  // task give 5. An ability without the number adds 0.
  const doneBookings = records.reduce(
    (sum, {kind, completedBookings = 0}) => sum + (kind === 'ability' ? completedBookings : 0),
    0,
  )
  const look = {color: colors.secondaryText, panel: colors.elevated}
  // When the list is not whole, the first two sums hand undefined to `knownFigure`, so that a
  // partial count does not pass for the total. The empty notice differs for the same reason: it
  // says that the records are not public, and not that there are none.
  return (
    <View style={styles.panel}>
      <FulfillmentFilters value={filter} onChange={setFilter} />
      <View style={styles.summaries}>
        <Summary label="发布与履约" value={knownFigure(isWhole ? records.length : undefined)} {...look} />
        <Summary label="任务合约完成" value={knownFigure(isWhole ? doneJobs.length : undefined)} {...look} />
        <Summary label="能力集完成笔数" value={doneBookings} {...look} />
      </View>
      {listed.map((record) =>
        record.kind === 'ability' ? (
          <FulfillmentServiceCard key={record.id} record={record} mine={mine} />
        ) : (
          <JobRow key={record.id} record={record} kind={record.kind} />
        ),
      )}
      {!listed.length && (
        <Empty
          icon="doc.text.magnifyingglass"
          {...(isWhole
            ? {title: '暂无相关记录', body: '发布任务、合约、能力集或参与履约后会显示在这里'}
            : {title: '对方没有公开履约记录'})}
        />
      )}
    </View>
  )
}

/**
 * One task or contract. The caller passes `kind` on its own after ruling out 'ability', so the
 * route and the labels here have just two cases to handle.
 */
function JobRow({record, kind}: {record: FulfillmentRecord; kind: 'task' | 'contract'}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const {id, title, role, statusText} = record
  // Cuts off the kind and one character after it, by length alone: 5 characters for 'task', 9 for
  // 'contract'. An id such as 'task-42' becomes '42', which is what the route gets. Record ids
  // must therefore begin with their kind and a single separator.
  const jobId = id.slice(kind.length + 1)
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => router.push({pathname: '/explore/[kind]/[id]', params: {kind, id: jobId}})}
      style={({pressed}) => [
        styles.box,
        styles.row,
        {backgroundColor: colors.elevated, borderColor: colors.separator},
        pressed && underFinger,
      ]}
    >
      <SymbolView
        name={kind === 'contract' ? 'checkmark.seal.fill' : 'checklist'}
        size={24}
        tintColor={colors.text}
      />
      <View style={styles.words}>
        <Text numberOfLines={2} style={[type(16, '600'), {color: colors.text}]}>
          {title}
        </Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>
          {kind === 'contract' ? '合约' : '任务'} · {role === 'publisher' ? '他发布的' : '他承接的'}
        </Text>
      </View>
      <Text style={[type(14, '600'), styles.status, {color: colors.text}]}>{statusText}</Text>
    </Pressable>
  )
}

/** The work teams that somebody belongs to; only those in common when it is not the whole. */
export function PublicTeamsPanel({teams, isWhole}: {teams: Team[]; isWhole: boolean}) {
  const {colors} = useAppTheme()
  // The number counts the teams handed in, so its label has to say whether these are all of them
  // or just those in common. It stands above the cards even at 0, where the empty notice follows
  // it.
  return (
    <View style={styles.panel}>
      <View
        style={[styles.box, styles.row, {backgroundColor: colors.elevated, borderColor: colors.separator}]}
      >
        <SymbolView name="person.3.fill" size={30} tintColor={colors.text} />
        <View style={styles.words}>
          <Text selectable style={[styles.figure, {color: colors.text}]}>
            {teams.length}
          </Text>
          <Text style={[type(14), {color: colors.secondaryText}]}>
            {isWhole ? '个协作团队' : '个共同的协作团队'}
          </Text>
        </View>
      </View>
      {teams.map((team) => (
        <TeamCard key={team.id} team={team} />
      ))}
      {!teams.length && (
        <Empty
          icon="person.3.sequence.fill"
          {...(isWhole
            ? {title: '还没有团队', body: '加入或组建团队后会公开显示在这里'}
            : {title: '对方没有公开团队'})}
        />
      )}
    </View>
  )
}

/**
 * One team with its members as chips, the owner marked. The area brings its own dot, so nothing
 * dangles after the head count when it is empty; the description and the chips are also dropped
 * when there is nothing in them.
 */
function TeamCard({team}: {team: Team}) {
  const {colors} = useAppTheme()
  const {name, description, serviceArea, members} = team
  return (
    <View style={[styles.box, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <View style={styles.row}>
        <SymbolView name="person.3.fill" size={24} tintColor={colors.text} />
        <View style={styles.words}>
          <Text style={[type(17, '700'), {color: colors.text}]}>{name}</Text>
          <Text style={[type(14), {color: colors.secondaryText}]}>
            {members.length} 人{serviceArea && ` · ${serviceArea}`}
          </Text>
        </View>
      </View>
      {!!description && <Text style={[typography.body, {color: colors.secondaryText}]}>{description}</Text>}
      {members.length > 0 && (
        <View style={styles.chips}>
          {members.map(({id, nickname, role}) => (
            <Text
              key={id}
              style={[
                styles.chip,
                {backgroundColor: colors.primaryButtonSoft, color: colors.primaryButtonSoftText},
              ]}
            >
              {nickname}
              {role === 'owner' && ' · 负责人'}
            </Text>
          ))}
        </View>
      )}
    </View>
  )
}

/**
 * `color` is for the label and `panel` for the ground; the value itself takes the theme's text
 * colour.
 */
type SummaryProps = {label: string; value: number | string; color: string; panel: string}

function Summary({label, value, color, panel}: SummaryProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.box, styles.summary, {backgroundColor: panel, borderColor: colors.separator}]}>
      <Text selectable style={[styles.figure, {color: colors.text}]}>
        {value}
      </Text>
      <Text style={[styles.label, {color}]}>{label}</Text>
    </View>
  )
}

/**
 * `body` is left out where somebody's entries are not public, since the advice on how to fill the
 * list would not fit there.
 */
function Empty({icon, title, body}: {icon: string; title: string; body?: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.box, styles.empty, {borderColor: colors.separator}]}>
      <SymbolView name={icon} size={31} tintColor={colors.tertiaryText} />
      <Text style={[type(17, '600'), {color: colors.text}]}>{title}</Text>
      {!!body && <Text style={[typography.body, styles.centred, {color: colors.secondaryText}]}>{body}</Text>}
    </View>
  )
}

/**
 * `box` stands first in the style arrays, so `row` and `summary` replace its gap of 10 with 12 and
 * 2. In a job's row the status does not shrink and ends at 96 wide, while the words beside it give
 * way. A chip needs `overflow: 'hidden'` for its ground to follow the round corners.
 */
const styles = StyleSheet.create({
  panel: {padding: 16, gap: 12},
  summaries: {flexDirection: 'row', gap: 8},
  box: {padding: 14, gap: 10, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  summary: {flex: 1, minWidth: 0, paddingHorizontal: 6, alignItems: 'center', gap: 2},
  figure: {...type(24, '700'), fontVariant: ['tabular-nums']},
  label: {...type(13), textAlign: 'center'},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1, minWidth: 0, gap: 3},
  status: {flexShrink: 0, maxWidth: 96, textAlign: 'right'},
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  chip: {...type(14), paddingHorizontal: 12, paddingVertical: 5, borderRadius: 15, overflow: 'hidden'},
  empty: {minHeight: 230, alignItems: 'center', justifyContent: 'center'},
  centred: {textAlign: 'center'},
})
