/*
 * Registers the routes that help somebody write a publication: one reports the supported versions,
 * one turns text into suggested fields, and one reads the text out of a photo. The photo route
 * returns plain text only, so the fields take a second call to the polishing route. Polishing also
 * passes on the user's home, which decides between villages of the same name and completes places
 * such as "村口".
 */
import {randomUUID} from 'node:crypto'
import {rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {z} from 'zod'
import {DECORATED_CARDS, type PublishSuggestion} from '@/api/schema/publish-suggestion'
import {receiveFile} from '@/server/media/receive-file'
import {refuse} from '@/server/refusal'
import {bodyOf} from '@/server/routes'
import {homeTextOf} from '@/server/land/land-records'
import type {Server} from '@/server/server'
import {textInPicture} from './picture-text'
import {polishByModel} from './polish-by-model'

const MOST_BYTES = 20 * 1024 * 1024

/**
 * Trimming comes first, so text of nothing but spaces is refused as empty.
 */
const textSchema = z.object({
  text: z.string().trim().min(1, '请先说说要做什么。').max(1000, '每条需求最多 1000 字。'),
})

/** Helps people to put what they need into words. */
export function publishingRoutes({on, records, settings}: Server) {
  on.get('/assist/publish/capabilities', () => ({publicationVersion: 1, decorationVersion: DECORATED_CARDS}))

  on.raw('post', '/assist/publish/polish', async (context): Promise<PublishSuggestion> => {
    const body = await bodyOf(context)
    const user = on.userOf(context)
    return polishByModel(settings, textSchema.parse(body).text, homeTextOf(records, user))
  })

  on.raw('post', '/assist/publish/ocr', async (context) => {
    const user = on.userOf(context)
    const {signal} = context.req.raw
    // A random name keeps uploads that arrive together apart.
    const file = path.join(tmpdir(), `note-${randomUUID()}`)
    try {
      await receiveFile(context.req.raw, file, {limit: MOST_BYTES})
      // When the request was aborted, the failure isn't logged.
      const text = await textInPicture(user.id, file, signal).catch((error) => {
        if (!signal.aborted) console.error('[publishing] reading a picture failed', error)
        refuse(409, '现在没能识别出文字，请稍后再试，或直接输入文字。')
      })
      // Undefined means the picture couldn't be opened, while an empty string means it held no
      // words; each has its own message.
      if (text === undefined) refuse(400, '这张图片打不开，请重新拍照，或直接输入文字。')
      return {text: text || refuse(400, '照片里没有找到文字。请拍清楚一些，或直接输入文字。')}
    } finally {
      // Runs after a refusal too, and `force` tolerates an upload that never created the file.
      rmSync(file, {force: true})
    }
  })
}
