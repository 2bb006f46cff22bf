/*
 * Keeps a purse of beans for each user and serves its account, the packages on offer and their
 * purchase. A purchase names a package by id; the beans it adds come from the list here, not from
 * the request.
 */
import {z} from 'zod'
import {type KorviBeanPackage, korviBeanAccountSchema} from '@/api/schema/korvi-bean'
import type {Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'
import type {Server} from '@/server/server'

const packages: KorviBeanPackage[] = [
  {id: 'beans-60', beans: 60, price: 6, recommended: false},
  {id: 'beans-300', beans: 300, price: 30, recommended: true},
  {id: 'beans-980', beans: 980, price: 98, recommended: false},
  {id: 'beans-1980', beans: 1980, price: 198, recommended: false},
  {id: 'beans-3280', beans: 3280, price: 328, recommended: false},
  {id: 'beans-6480', beans: 6480, price: 648, recommended: false},
]

export function createBeanPurses(records: Records) {
  const purses = records.collection('bean-purses', korviBeanAccountSchema.extend({id: z.string()}))
  // A user without a stored purse gets an empty one, which is stored only when `buy` or `spend`
  // puts it back.
  const purseOf = (userId: string) =>
    purses.get(userId) ?? {id: userId, balance: 0, totalPurchased: 0, totalSpent: 0}

  return {
    accountOf: (userId: string) => korviBeanAccountSchema.parse(purseOf(userId)),
    buy(userId: string, beans: number) {
      const purse = purseOf(userId)
      purses.put({...purse, balance: purse.balance + beans, totalPurchased: purse.totalPurchased + beans})
    },
    // From a balance of 60, spending 50 leaves 10 and adds 50 to totalSpent; spending 61 is
    // refused and leaves the purse unchanged. Both methods keep the balance at totalPurchased
    // minus totalSpent.
    spend(userId: string, beans: number) {
      const purse = purseOf(userId)
      if (purse.balance < beans) refuse(409, 'Korvi豆不够了，请先充值。')
      purses.put({...purse, balance: purse.balance - beans, totalSpent: purse.totalSpent + beans})
    },
  }
}

export function korviBeanRoutes({on, records}: Server) {
  const purses = createBeanPurses(records)

  on.get('/korvi-beans', ({user}) => purses.accountOf(user.id))
  on.get('/korvi-beans/packages', () => packages)
  on.post('/korvi-beans/purchases', ({user, body}) => {
    const {packageId} = z.object({packageId: z.string()}).parse(body)
    const chosen = packages.find(({id}) => id === packageId)
    const {beans} = found(chosen, '没有这个充值档位，请重新选择。')
    purses.buy(user.id, beans)
    return {beans}
  })
}
