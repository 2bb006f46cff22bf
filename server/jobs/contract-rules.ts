import {z} from 'zod'
import {type Contract, contractSchema} from '@/api/schema/contract'
import type {Account} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import type {Foundation} from '@/server/foundation'
import {createJobRules, isSide, lastStepFields, type Step} from './job-rules'

const storedContractSchema = contractSchema.extend({
  ...lastStepFields,
  createdAt: z.string(),
  contactPhone: z.string().optional(),
  voiceAudioUrl: z.string().optional(),
})
export type StoredContract = z.infer<typeof storedContractSchema>

export const openContracts = (records: Records) => records.collection('contracts', storedContractSchema)

const publicContractSchema = contractSchema.strip()

/** A contract is public; who took it on is the business of the two, and the phone number stays here. */
export const contractFor = (user: Account, contract: StoredContract): Contract => ({
  ...publicContractSchema.parse(contract),
  contractorId: isSide(user, contract.publisherId, contract.contractorId) ? contract.contractorId : undefined,
  createdAt: contract.createdAt,
})

const steps = {
  start: {
    by: 'taker',
    from: ['accepted'],
    to: 'working',
    title: '合约已开工',
    body: '已经开工了。',
  },
  submit: {
    by: 'taker',
    from: ['working'],
    to: 'submitted',
    title: '合约待验收',
    body: '已经完工，请在聊天的“进度”里验收。',
    doneBody: '已经完工。',
  },
  approve: {
    by: 'publisher',
    from: ['submitted'],
    to: 'final_pending',
    title: '合约验收通过',
    body: '验收通过了，等待结算。',
  },
  settle: {
    by: 'publisher',
    from: ['final_pending'],
    to: 'final_settled',
    title: '合约已结清',
    body: '发布人已确认结清。',
  },
} satisfies Record<string, Step>

/** waiting → accepted → working → submitted → final_pending → final_settled. */
export function createContractRules(server: Foundation) {
  const contracts = openContracts(server.records)
  const rules = createJobRules(server, {jobs: contracts, name: '合约', taker: 'contractorId'})

  return {
    ...rules,
    contracts,
    /** A check-in on a contract only records: its steps are taken by calls of their own. */
    checkIn: rules.running,
    step: (user: Account, id: string, step: keyof typeof steps) => rules.takeStep(user, id, steps[step]),
  }
}
