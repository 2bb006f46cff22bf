import {z} from 'zod'
import type {TeamSchedule} from '@/api/schema/team-tools'
import {shanghaiDay} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import type {Foundation} from '@/server/foundation'
import {openTeams} from './team-rules'
import {openTeamTools} from './team-records'

/** What one person has planned in one go, which arrives day by day. */
const planSchema = z.object({id: z.string(), plannerId: z.string(), scheduleIds: z.array(z.string())})

const dayText = (date: string) => `${Number(date.slice(5, 7))}月${Number(date.slice(8))}日`

/** Tells people on which days their team counts on them: once for all days of a plan. */
export function createPlanNews({records, accounts, schedule, notify}: Foundation) {
  const plans = records.collection('team-plans', planSchema)
  const {schedules} = openTeamTools(records)

  function tell({teamId, memberIds}: TeamSchedule, actor: Account | undefined, news: string, body: string) {
    const team = openTeams(records).get(teamId)
    for (const memberId of memberIds)
      // A plan may name people who have left, and strangers who must not be bothered.
      if (team?.memberIds.includes(memberId))
        notify(memberId, {choice: 'tasks', title: `「${team.name}」${news}`, body, actor, targetId: teamId})
  }

  schedule.handle('team-plan', (id) => {
    const {plannerId = '', scheduleIds = []} = plans.get(id) ?? {}
    plans.delete(id)
    const days = scheduleIds.flatMap((dayId) => schedules.get(dayId) ?? [])
    const [first, ...others] = days.sort((a, b) => a.date.localeCompare(b.date))
    if (!first) return
    const last = others.at(-1)
    const when = dayText(first.date) + (last ? `至${dayText(last.date)}，共 ${days.length} 天` : '')
    const what = first.title + (first.note && `（${first.note}）`)
    tell(first, accounts.get(plannerId), '给您排了班', `${when}：${what}`)
  })

  return {
    planned({id: plannerId}: Account, {id: dayId, teamId, title, memberIds, note}: TeamSchedule) {
      const id = JSON.stringify([plannerId, teamId, title, memberIds, note])
      plans.put({id, plannerId, scheduleIds: [...(plans.get(id)?.scheduleIds ?? []), dayId]})
      // By then the other days are there, too.
      schedule.add('team-plan', id)
    },

    /** Whoever has heard of a day would come for nothing. */
    dropped(user: Account, day: TeamSchedule) {
      const isUntold = plans.all().some(({scheduleIds}) => scheduleIds.includes(day.id))
      if (!isUntold && day.date >= shanghaiDay())
        tell(day, user, '取消了您的排班', `${dayText(day.date)}：${day.title}`)
    },
  }
}
