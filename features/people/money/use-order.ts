import {hashKey} from '@tanstack/react-query'
import {changed} from '@/api/queries/changed'
import {isHeld, sendOnce} from '@/api/send-once'
import {useAuth} from '@/api/session'
import {api} from '@/api/wire/client'
import {isWorthRepeating, mayHaveArrived} from '@/api/wire/error'
import {useAction} from '@/shell/controls/use-action'
import {echoesAnswer, noteAnswer} from '@/shell/windows/ask-first'
import {NO_ANSWER_YET, showDialog, tellFailure} from '@/shell/windows/dialog'

type OrderProps<Order, Made> = {
  /** What the order changes. */
  kind: 'wallet' | 'beans'
  failure: string
  send: (order: Order, key: string) => Promise<Made>
  /** What the person is told when it was placed. */
  placed: (made: Made, order: Order) => {title: string; message: string}
}

/**
 * Places orders that move money. Each content is an order of its own, whatever else is ordered in between. Where the
 * server keeps keys it counts once until there is a clear answer.
 */
export function useOrder<Order, Made>({kind, failure, send, placed}: OrderProps<Order, Made>) {
  const userId = useAuth(({user}) => user?.id)
  const {run, ...state} = useAction(
    (error) => {
      void changed(kind)
      if (!mayHaveArrived(error)) return tellFailure(failure, error)
      const advice = isWorthRepeating(error)
        ? '请先看看余额。再按一次还是同一笔，只计一次。'
        : '请先看看余额，再决定要不要重试。'
      showDialog(NO_ANSWER_YET, `现在不能确认是否成功，${advice}`)
    },
    async (order: Order) => {
      const name = `${kind}-order ${hashKey([order])}`
      const wasHeld = isHeld(name)
      const made = await sendOnce(name, order, send)
      await changed(kind)
      // Whoever signs in while the balance is on its way must not hear of it.
      if (useAuth.getState().user?.id !== userId) return
      const {title, message} = placed(made, order)
      const words =
        wasHeld && api.keepsKeys ? `${message}\n这就是刚才没有收到答复的那一笔，只计一次。` : message
      // The next order may lie right beneath the finger.
      showDialog(title, words, [{text: '好', onPress: noteAnswer}])
    },
  )
  return {...state, run: (order: Order) => void (echoesAnswer() || run(order))}
}
