import {z} from 'zod'
import type {Settings} from '@/server/foundation'

export type ModelTurn = {role: 'system' | 'user' | 'assistant'; content: string}

const completionSchema = z.object({
  choices: z.array(z.object({message: z.object({content: z.string()})})).min(1),
})

/** Owners name the model's address with or without the path that all of them share. */
const completionsAt = (url: string) =>
  `${url.replace(/\/+$/, '').replace(/(\/v1)?(\/chat\/completions)?$/, '')}/v1/chat/completions`

/**
 * Asks the language model that the server's owner has named. Answers nothing where there is none, or where it is
 * down or too slow: whoever asks has rules to fall back on.
 */
export async function askModel(
  {languageModel}: Settings,
  messages: ModelTurn[],
  longestMs: number,
): Promise<string | undefined> {
  if (!languageModel?.url) return undefined
  const {url, model, key} = languageModel
  try {
    const response = await fetch(completionsAt(url), {
      method: 'POST',
      headers: {'content-type': 'application/json', ...(key && {authorization: `Bearer ${key}`})},
      body: JSON.stringify({model, messages, stream: false}),
      signal: AbortSignal.timeout(longestMs),
    })
    if (!response.ok) throw new Error(`${response.status} ${(await response.text()).slice(0, 500)}`)
    const [choice] = completionSchema.parse(await response.json()).choices
    // Some models think aloud first.
    return choice?.message.content.replace(/<think>[\s\S]*?<\/think>/g, '').trim() || undefined
  } catch (error) {
    console.error('[language model]', error)
    return undefined
  }
}
