import {useQuery} from '@tanstack/react-query'
import {useRef, useState} from 'react'
import {createWorkCheckin} from '@/api/checkins'
import {
  approveContract,
  checkinContract,
  disputeContract,
  settleContract,
  submitContract,
} from '@/api/contracts'
import {uploadChosen} from '@/api/media'
import {changed} from '@/api/queries/changed'
import {fetchJob, type Job, jobChanged, workCheckinsQuery} from '@/api/queries/jobs'
import type {CheckinType} from '@/api/schema/checkin'
import type {Conversation} from '@/api/schema/conversation'
import {jobProgressByStatus} from '@/api/schema/job-progress'
import {shanghaiDay} from '@/api/schema/values/times'
import {discardHeld, sendOnce} from '@/api/send-once'
import {useAuth} from '@/api/session'
import {completeTask} from '@/api/tasks'
import {orFound} from '@/api/wire/or-found'
import {useMessages} from '@/features/messages/store/messages-store'
import {askToEnd} from '@/features/work/ask-to-end'
import type {Media} from '@/platform/camera/media'
import {useAction} from '@/shell/controls/use-action'
import {tellFailure} from '@/shell/windows/dialog'
import {
  afterObjection,
  afterStep,
  canAdvance,
  hasBegun,
  type JobConversation,
  jobIdOf,
  nextCheckin,
} from './work-steps'

/** What a form puts on record. */
export type FormTool = 'checkin' | 'progress' | 'handIn' | 'issue'
export type Proof = {photos: Media[]; films: Media[]}

/** Moves a job on from its chat. Each step shows here at once, and wherever else the job stands. */
export function useJobWork(conversation: JobConversation, onSubmitted: (tool: FormTool) => void) {
  const {kind, amount = '', location, status, currentStep = 0} = conversation
  const id = jobIdOf(conversation)
  /** The step whose check-in lies on the server, while the contract itself could not be moved yet. */
  const [recordedStep, setRecordedStep] = useState<number>()
  const userId = useAuth(({user}) => user?.id)
  const isOwnStep = kind === 'contract' && currentStep <= 1 && canAdvance(conversation)
  const checkins = useQuery({...workCheckinsQuery(kind, id), enabled: isOwnStep})
  const isKnown = checkins.data?.some(
    ({operatorId, checkinType}) => operatorId === userId && checkinType === nextCheckin(conversation),
  )
  // The chat or the app may have been closed in between.
  const isRecorded = recordedStep === currentStep || (isOwnStep && isKnown === true)
  /** Stops the files that are on their way. */
  const upload = useRef<AbortController>(undefined)

  function show(part: Partial<Conversation>, job?: Job) {
    const {conversations, upsertConversation} = useMessages.getState()
    const current = conversations.find((known) => known.id === conversation.id)
    if (current) upsertConversation({...current, ...part})
    void (job ? jobChanged(kind, job) : changed(kind))
  }

  /** Answers the job after a step, also where only the answer got lost. */
  const moved = (step: Promise<Job>) =>
    orFound(
      step,
      () => fetchJob(kind, id),
      (job) => jobProgressByStatus[kind][job.status]?.[0] !== status,
    )

  const tell = (title: string) => (error: unknown) => {
    tellFailure(title, error, '请稍后重试')
    // The other side may have been faster, or the answer alone was lost.
    void changed(kind)
  }

  const isLastStep = kind === 'task' || status === '待结算'
  const {busy, run} = useAction(tell('暂时无法推进'), async () => {
    const take = kind === 'task' ? completeTask : isLastStep ? settleContract : approveContract
    show(afterStep(conversation), await moved(take(id)))
  })
  const advance = {busy, run: () => (isLastStep ? askToEnd(kind, amount, run) : void run())}

  async function record(type: CheckinType, description: string, {photos, films}: Proof) {
    const {signal} = (upload.current = new AbortController())
    const urls = await uploadChosen([...photos, ...films], signal)
    upload.current = undefined
    const imageUrls = urls.slice(0, photos.length)
    const videoUrls = urls.slice(photos.length)
    const checkin = {kind, id, type, description, location, imageUrls, videoUrls}
    // The same words on another day are another check-in, also where the first one never got its answer.
    await sendOnce(`checkin ${kind} ${id} ${shanghaiDay()}`, checkin, createWorkCheckin)
  }

  /**
   * Takes the step that its form was opened for. Where only the answer was lost, the chat shows it as taken, and what
   * comes next must not be taken by pressing again.
   */
  async function checkIn(step: 0 | 1, note: string, proof: Proof) {
    const before = {...conversation, currentStep: step}
    if (!isRecorded) await record(nextCheckin(before), note, proof)
    const move = kind === 'contract' ? [checkinContract, submitContract][step] : undefined
    if (move) setRecordedStep(step)
    show(afterStep(before), move && (await moved(move(id))))
  }

  async function object(reason: string) {
    const endsJob = !hasBegun(conversation)
    const name = `dispute ${id}`
    const send = async (description: string, key: string): Promise<Job | undefined> => {
      if (kind === 'contract') return disputeContract(id, description, key, endsJob)
      await createWorkCheckin({kind, id, type: 'exception', description, location, endsJob}, key)
      return undefined
    }
    const job = await orFound(
      sendOnce(name, reason, send),
      () => fetchJob(kind, id),
      (job) => job?.status === 'dispute' || job?.status === 'canceled',
    )
    discardHeld(name)
    show(afterObjection(conversation), job)
  }

  const submission = useAction(
    (error) => {
      const isStopped = upload.current?.signal.aborted
      upload.current = undefined
      if (!isStopped) tell('提交失败')(error)
    },
    async (tool: FormTool, note: string, proof: Proof) => {
      if (tool === 'issue') await object(note)
      else if (tool !== 'progress') await checkIn(tool === 'checkin' ? 0 : 1, note, proof)
      else {
        await record(tool, note, proof)
        void changed(kind)
      }
      onSubmitted(tool)
    },
  )

  return {advance, submission, isRecorded, upload}
}
