import type {Conversation} from '@/api/schema/conversation'
import {CANCELED, DISPUTED, jobProgressByStatus} from '@/api/schema/job-progress'
import {formatCardAmount} from '@/api/schema/publication'
import type {StoredBooking} from '@/server/bookings/booking-records'
import type {StoredContract} from '@/server/jobs/contract-rules'
import type {StoredTask} from '@/server/jobs/task-rules'

/** What a conversation is about and who belongs to it, drawn fresh from the record that it stands on. */
export type Subject = {
  kind: Conversation['kind']
  memberIds: string[]
  /** Lifts the conversation in the list, as a message does. */
  changedAt: string
  /** Stands in the list before anybody has written. */
  listed: boolean
  /** What the subject adds to the conversation for the person who asks. */
  details: (userId: string) => Partial<Conversation>
}

type Job = StoredTask | StoredContract

/** Exists for both sides as soon as somebody has taken the job on. */
function jobSubject(
  kind: 'task' | 'contract',
  job: Job,
  takerId: string | null | undefined,
  about: Partial<Conversation>,
): Subject | undefined {
  if (!takerId) return undefined
  const isDisputed = job.status === 'dispute'
  // A job with an objection stays at the step that it had reached.
  const [status, currentStep] = jobProgressByStatus[kind][(isDisputed && job.statusBefore) || job.status] ?? [
    job.statusText,
    0,
  ]
  return {
    kind,
    memberIds: [job.publisherId, takerId],
    changedAt: job.changedAt ?? job.createdAt,
    listed: true,
    details: (userId) => ({
      ...about,
      title: job.title,
      role: userId === takerId ? '我接的' : '我发布的',
      status: isDisputed ? DISPUTED : status,
      currentStep,
      // Nothing is left to do: the chat can be archived.
      completed: currentStep === 3 || status === CANCELED,
    }),
  }
}

export const taskSubject = (task: StoredTask) =>
  jobSubject('task', task, task.runnerId, {
    amount: formatCardAmount(task.price, task.publication?.amountUnit),
    location: [...new Set([task.pickupLocation, task.dropoffLocation])].join(' → '),
    workType: task.typeCode,
    workDescription: task.desc,
    scheduleText: task.time,
    scaleText: task.publication?.people ?? undefined,
    acceptanceRule: '做完后由接单人提交，发布人确认后完成。',
    disputeRule: '有异议先在聊天里沟通，也可以在这里提出。',
  })

export const contractSubject = (contract: StoredContract) =>
  jobSubject('contract', contract, contract.contractorId, {
    amount: formatCardAmount(contract.amount, contract.publication?.amountUnit),
    location: contract.location ?? undefined,
    workType: contract.type,
    workDescription: contract.workContent,
    scheduleText: contract.expectedStartTime ?? undefined,
    scaleText: contract.scale ?? undefined,
    acceptanceRule: contract.acceptanceRule ?? undefined,
    disputeRule: contract.disputeRule ?? undefined,
  })

export const bookingSubject = (booking: StoredBooking): Subject => ({
  kind: 'booking',
  memberIds: [booking.customerId, booking.publisherId],
  changedAt: booking.changedAt,
  listed: false,
  details: (userId) => ({
    title: [booking.title, booking.schedule].filter(Boolean).join(' · '),
    role: userId === booking.customerId ? '预约方' : '服务方',
    amount: `¥${booking.amount}`,
    scheduleText: booking.schedule,
    completed: booking.status === 'completed' || booking.status === 'canceled',
  }),
})
