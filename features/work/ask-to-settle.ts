import {askFirst} from '@/shell/windows/ask-first'

/** The last step of a contract. Nobody can go back behind it. */
export const askToSettle = (sum: string, settle: () => void) =>
  askFirst(
    {
      title: '确认已线下结算？',
      message: `报酬 ${sum}。确认后合约结束，不能再改。`,
      yes: '已结清',
    },
    settle,
  )
