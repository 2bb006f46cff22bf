/*
 * Serves contracts: lists, posting a new one, and the calls that move one along from acceptance to
 * final settlement. The handlers check the input and leave it to the contract rules to take each
 * step; starting and objecting also leave a check-in. Every contract goes out through contractFor,
 * which leaves out the phone number and shows the contractor only to the two sides.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {newContractSchema} from '@/api/schema/contract'
import {shanghaiTime} from '@/api/schema/values/times'
import {inFairShares} from '@/server/fair-shares'
import type {Server} from '@/server/server'
import {createCheckins} from './checkins'
import {contractFor} from './contract-rules'

/**
 * trim comes first, so a reason made of blanks is already empty when min(1) looks at it.
 */
const text = z.string().trim().max(1000, '说明太长了，请缩短后再提交。')
const objectionSchema = z.object({
  reason: text.min(1, '请写明有什么异议。'),
  endsJob: z.boolean().optional(),
})

export function contractRoutes(server: Server) {
  const {on, records} = server
  const {contracts, ...rules} = server.rules.contracts
  const checkins = createCheckins(records)

  // Only this public list is cut to fair shares; the two below hold one person's own contracts.
  on.get('/contracts', ({user}) =>
    inFairShares(rules.listed(), ({publisherId}) => publisherId, user).map((contract) =>
      contractFor(user, contract),
    ),
  )
  on.get('/my/published-contracts', ({user}) =>
    rules.publishedBy(user).map((contract) => contractFor(user, contract)),
  )
  on.get('/my/accepted-contracts', ({user}) =>
    rules.takenBy(user).map((contract) => contractFor(user, contract)),
  )
  on.get('/contracts/:id', ({user, params}) => contractFor(user, rules.jobOf(params.id)))

  on.post('/contracts', ({user, body}) => {
    // The amount arrives as a number and is stored as text with two decimals: 1200 becomes
    // "1200.00".
    const {amount, ...sent} = newContractSchema.parse(body)
    const contract = contracts.put({
      ...sent,
      id: randomUUID(),
      amount: amount.toFixed(2),
      status: 'waiting',
      statusText: 'waiting',
      publisherId: user.id,
      createdAt: shanghaiTime(),
    })
    return contractFor(user, contract)
  })

  on.post('/contracts/:id/accept', ({user, params}) => contractFor(user, rules.accept(user, params.id)))
  on.post('/contracts/:id/checkins', ({user, params, body}) => {
    const {note} = z.object({note: text}).parse(body)
    // Taken before the check-in is written, so a step that throws leaves none behind.
    const contract = rules.step(user, params.id, 'start')
    // The chat has recorded the start by itself before it comes here.
    if (!checkins.of('contract', contract.id).some(({checkinType}) => checkinType === 'start'))
      checkins.add(user, 'contract', contract, {checkinType: 'start', description: note})
    return contractFor(user, contract)
  })
  on.post('/contracts/:id/submit', ({user, params}) =>
    contractFor(user, rules.step(user, params.id, 'submit')),
  )
  on.post('/contracts/:id/acceptance', ({user, params, body}) => {
    // Serves only as a check: 'approve' is the one action accepted, and the parsed result is not
    // used further.
    z.object({action: z.literal('approve'), note: text}).parse(body)
    return contractFor(user, rules.step(user, params.id, 'approve'))
  })
  on.post('/contracts/:id/confirm-final', ({user, params}) =>
    contractFor(user, rules.step(user, params.id, 'settle')),
  )
  on.post('/contracts/:id/disputes', ({user, params, body}) => {
    const {reason, endsJob} = objectionSchema.parse(body)
    const contract = rules.object(user, params.id, endsJob)
    // The rules are not given the reason, so this check-in is what keeps its words.
    checkins.add(user, 'contract', contract, {checkinType: 'exception', description: reason})
    return contractFor(user, contract)
  })
}
