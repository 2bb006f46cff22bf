import {z} from 'zod'
import {maskedIdCardNo, userProfileSchema} from '@/api/schema/user'
import type {Records} from '@/server/records'

/** A person as the server keeps them: the own profile and what it takes to sign in. */
const accountSchema = userProfileSchema.extend({
  passwordHash: z.string().optional(),
  // Nobody needs the whole number again, so it is never kept.
  idCardNo: z.string().transform(maskedIdCardNo).nullish(),
})
export type Account = z.infer<typeof accountSchema>

/** Leaves out what only the server may know. */
export const ownProfile = (account: Account) => userProfileSchema.parse(account)

/** Whether a person can answer for themselves. Nobody can sign in as the other neighbours of the demo village. */
export const canSignIn = ({passwordHash, phone}: Account) => Boolean(passwordHash || phone)

/** Whether somebody lets others know more than the name. */
export const showsProfile = (person: Account, viewer: Account) =>
  person.profileVisible !== false || person.id === viewer.id

/** The phone number that somebody has taken as the name to sign in with. */
export const numberIn = (account?: string | null) => /^(?:86)?(1[3-9]\d{9})$/.exec(account ?? '')?.[1]

/** Many take their phone number as their name. It is nobody else's business. */
export const accountFor = (viewer: Account, {id, account}: Account) =>
  id !== viewer.id && numberIn(account) ? undefined : account

export function createAccounts(records: Records) {
  const accounts = records.collection('accounts', accountSchema)
  return {
    ...accounts,

    /** Who signs in with a password by this account name or phone number. */
    named(text: string) {
      const name = text.trim().toLowerCase()
      return accounts.all().find(({account, phone}) => account === name || phone === name)
    },

    /** Whom others mean by it. A number is theirs who receive its SMS, also where somebody else has it as a name. */
    meantBy(text: string) {
      const name = text.trim().toLowerCase()
      return (
        accounts.all().find(({phone}) => phone === name) ??
        accounts.all().find(({account}) => account === name)
      )
    },

    /** How people appear beside what they do. */
    faceOf(userId: string) {
      const account = accounts.get(userId)
      return {name: account?.nickname ?? '用户', avatarUrl: account?.avatarUrl}
    },
  }
}
