/*
 * Takes one title, note and set of members and saves them as a schedule for each chosen day.
 * Pressing save builds the plan, lets saveDays send the days one by one through sendOnce, and then
 * either clears the words or tells how many days are missing. After a partial failure it remembers
 * which days arrived, so that pressing again with the same plan sends only the others. The days
 * come from outside and are not changed here.
 */
import {hashKey} from '@tanstack/react-query'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import type {Team} from '@/api/schema/team'
import {sendOnce} from '@/api/send-once'
import {saveTeamSchedule} from '@/api/team-tools'
import {OpenEndError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {selectionTick, successBuzz} from '@/platform/screen/haptics'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as underFinger, radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {NO_ANSWER_YET, showDialog} from '@/shell/windows/dialog'
import {type TellUnsaved, useUnsaved} from '@/shell/windows/use-unsaved'
import {prettyDays} from './pretty-date'
import {saveDays} from './save-days'

const green = semanticColors.contract.light

/**
 * The days must be in ascending order without gaps, because the heading names only the first and
 * the last.
 */
type ScheduleFormProps = {team: Team; days: string[]; tellUnsaved: TellUnsaved}

/** Plans the same work for every day that was chosen. */
export function ScheduleForm({team: {id, members}, days, tellUnsaved}: ScheduleFormProps) {
  const {colors, isDark} = useAppTheme()
  const [title, setTitle] = useState('')
  const [note, setNote] = useState('')
  // Stays as it is after a save, so the same people can be planned again.
  const [chosen, setChosen] = useState<string[]>([])
  /** The days that arrived before others of the same plan failed. */
  const [arrived, setArrived] = useState<{plan: string; days: string[]}>()

  const save = useAction('保存失败', async () => {
    // Left blank, the title becomes 今日作业. Members who have left the team since they were ticked
    // are dropped; otherwise they would be sent without being visible in the form.
    const plan = {
      title: title.trim() || '今日作业',
      memberIds: chosen.filter((id) => members.some((member) => member.id === id)),
      note: note.trim(),
      status: 'planned',
    }
    // A text that is equal for equal plans. Another title, note or choice of members gives another
    // text, and then every chosen day is sent again.
    const name = hashKey([plan])
    const before = arrived?.plan === name ? arrived.days : []
    const {missing, error} = await saveDays(
      days.filter((day) => !before.includes(day)),
      (date) =>
        sendOnce(`team-schedule ${id} ${date}`, {...plan, date}, (schedule, key) =>
          saveTeamSchedule(id, schedule, key),
        ),
    )
    // A refusal may mean that the team has changed.
    await changed(error ? 'team' : 'teamSchedule')
    if (missing.length) {
      // Also holds days skipped this time, so some end up listed twice, which does not matter to
      // includes. If 19 and 20 fail out of 17 to 20, then 17 and 18 are remembered and the next
      // press sends 19 and 20. Adding before keeps days that are no longer chosen.
      const saved = days.filter((day) => !missing.includes(day))
      setArrived({plan: name, days: [...before, ...saved]})
      // After an OpenEndError the text says only that saving cannot be confirmed; countsOnce
      // decides whether it invites another press or a reload first.
      return error instanceof OpenEndError
        ? showDialog(
            NO_ANSWER_YET,
            `还有 ${missing.length} 天不能确认是否保存。${error.countsOnce ? '再点一次保存就会补上，不会重复。' : '请先刷新看看，再决定要不要重试。'}`,
          )
        : showDialog('保存失败', `${failureText(error)}还有 ${missing.length} 天没有保存。`)
    }
    // The plan is complete, so saving the same one later sends all its days anew.
    setArrived(undefined)
    successBuzz()
    // What was written meanwhile belongs to the next plan.
    setTitle((now) => (now === title ? '' : now))
    // Here note is the value from when the save began, and now is the present one.
    setNote((now) => (now === note ? '' : now))
    showDialog('排班已保存', `已安排 ${days.length} 天，共 ${plan.memberIds.length} 位成员。`)
  })

  // A title or note counts as unsaved work; ticked members alone do not.
  useUnsaved(tellUnsaved, !!(title || note), save.busy)

  // The order of ticking is kept and is part of the plan's hash, so unticking and ticking somebody
  // again can make it another plan.
  function toggle(id: string) {
    selectionTick()
    setChosen((chosen) => (chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id]))
  }

  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      {/* Whoever only looks at another day still plans these. */}
      <Text style={[type(15), {color: colors.secondaryText}]}>
        计划日期：{prettyDays(days[0] ?? '', days.at(-1) ?? '')}
      </Text>
      <Field label="作业名称" placeholder="例如：东河村旋耕作业" value={title} change={setTitle} />
      <View style={styles.people}>
        <Text style={[type(15, '600'), {color: colors.text}]}>参与成员</Text>
        <View role="group" aria-label="参与成员" style={styles.chips}>
          {members.map(({id, nickname}) => {
            const isChosen = chosen.includes(id)
            return (
              <Pressable
                key={id}
                role="checkbox"
                aria-checked={isChosen}
                onPress={onceATap(() => toggle(id))}
                style={({pressed}) => [
                  styles.chip,
                  {borderColor: colors.separator},
                  isChosen && {borderColor: green, backgroundColor: isDark ? '#214537' : '#E1F3EA'},
                  pressed && underFinger,
                ]}
              >
                <View style={[styles.box, {borderColor: colors.tertiaryText}, isChosen && styles.ticked]}>
                  {isChosen && <SymbolView name="checkmark" size={14} tintColor="#FFFFFF" />}
                </View>
                <CappedText
                  numberOfLines={1}
                  largest={1.3}
                  style={[type(16), styles.name, {color: colors.text}]}
                >
                  {nickname}
                </CappedText>
              </Pressable>
            )
          })}
        </View>
      </View>
      <Field
        multiline
        label="备注"
        placeholder="集合地点、设备或注意事项"
        maxLength={1000}
        value={note}
        change={setNote}
        style={styles.note}
      />
      <Button
        label={`保存 ${days.length} 天排班`}
        icon={<SymbolView name="calendar.badge.plus" size={20} tintColor={colors.primaryButtonText} />}
        busy={save.busy}
        onPress={() => void save.run()}
      />
    </View>
  )
}

/**
 * At 48% two chips and the gap of 10 fit side by side on a phone; longer names are cut.
 */
const styles = StyleSheet.create({
  card: {padding: 16, gap: 16, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  people: {gap: 8},
  chips: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  chip: {
    maxWidth: '48%',
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderWidth: 1.5,
    borderRadius: radii.control,
  },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 6,
  },
  ticked: {backgroundColor: green, borderColor: green},
  name: {flexShrink: 1},
  note: {minHeight: 84},
})
