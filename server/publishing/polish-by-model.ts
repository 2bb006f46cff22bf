import {type PublishSuggestion, publishSuggestionSchema} from '@/api/schema/publish-suggestion'
import {shanghaiTime} from '@/api/schema/values/times'
import {askModel} from '@/server/assistant/language-model'
import type {Settings} from '@/server/foundation'
import {namesWork, polish} from './polish'

/** The person waits, and the rules have their answer ready. */
const LONGEST_MS = 12000

const INSTRUCTIONS = `你帮村民把一句话整理成一条需求。只用原话里有的内容，没有说到的一律留空，不要猜。
只回答一个 JSON 对象，字段都是文字：
title（不超过 12 个字，说清要做什么）、schedule（什么时候、多久）、people（几个人、多少亩）、location（地点）、
amount（报酬，只写数字）、amountUnit（total、person_day、day、hour、trip、mu 之一）。`

const answerSchema = publishSuggestionSchema
  .pick({title: true, schedule: true, people: true, location: true, amount: true, amountUnit: true})
  .partial()

/** What the model says counts where the rules found nothing: wages and days that they did find are read rightly. */
export function completed(rules: PublishSuggestion, answer = ''): PublishSuggestion {
  let found
  try {
    found = answerSchema.parse(JSON.parse(/\{[\s\S]*\}/.exec(answer)?.[0] ?? ''))
  } catch {
    return rules
  }
  const pay = !rules.amount && found.amount && found.amountUnit && found
  const made = {
    ...rules,
    title: found.title || rules.title,
    schedule: rules.schedule || found.schedule || '',
    people: rules.people || found.people || '',
    location: rules.location || found.location || '',
    ...(pay && {amount: pay.amount, amountUnit: pay.amountUnit}),
  }
  return {...made, optimized: namesWork(made.title)}
}

/** Puts somebody's words in order: by rules, and by the language model where the server's owner has named one. */
export async function polishByModel(settings: Settings, text: string, home?: string) {
  const rules = polish(text, home)
  const turns = [
    {role: 'system' as const, content: `${INSTRUCTIONS}\n现在是 ${shanghaiTime()}。`},
    // Without the phone number, which stays on this server.
    {role: 'user' as const, content: rules.content},
  ]
  return completed(rules, await askModel(settings, turns, LONGEST_MS))
}
