/*
 * Reads tasks and moves them along on the server, and hands an answer on only once its schema has
 * parsed it. A mismatch rejects even when the server has already carried out the change.
 */
import {z} from 'zod'
import {cutText} from '@/api/schema/values/cut-text'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {mediaPayload, type PublishPayload, publicationPayload} from './publish-payload'
import {homeTasksSchema, type NewTask, taskSchema} from './schema/task'

const taskList = z.array(taskSchema)

/**
 * An empty location becomes undefined, which axios leaves out of the query.
 */
export const fetchHome = async (location?: string) =>
  homeTasksSchema.parse(await api.get('/home', {params: {location: location || undefined}}))

export const fetchTask = async (id: string) => taskSchema.parse(await api.get(path`/tasks/${id}`))

/**
 * Both lists are asked for at once, and one failure rejects the pair, so nobody gets half an
 * answer.
 */
export async function fetchMyTasks() {
  const [published, accepted] = await Promise.all([
    api.get('/me/tasks/published'),
    api.get('/me/tasks/accepted'),
  ])
  return {published: taskList.parse(published), accepted: taskList.parse(accepted)}
}

/** A retry with the key of its first attempt makes no second one. */
export async function createTask(draft: PublishPayload, key?: string) {
  // One location serves as both ends. An amount of '12.5' goes out as the number 12.5.
  const task: NewTask = {
    type: 'help',
    title: draft.title || cutText(draft.content, 160),
    description: draft.content,
    publication: publicationPayload(draft),
    pickupLocation: draft.location,
    dropoffLocation: draft.location,
    expectedTime: draft.schedule || '尽快联系确认',
    priceAmount: Number(draft.amount),
    priority: false,
    voiceAudioUrl: draft.audioUri,
    mediaItems: mediaPayload(draft),
  }
  return taskSchema.parse(await api.post('/tasks', task, onceFor(key)))
}

/**
 * The step is the last part of the address: '7' and 'accept' post to /tasks/7/accept.
 */
const take = async (id: string, step: string, details?: object) =>
  taskSchema.parse(await api.post(path`/tasks/${id}/${step}`, details))

export const acceptTask = (id: string) => take(id, 'accept')
export const checkinTask = (id: string) => take(id, 'checkins', {checkinType: 'finish'})
export const completeTask = (id: string) => take(id, 'complete')
