import type {JobKind} from '@/api/queries/jobs'
import {askFirst} from '@/shell/windows/ask-first'

const questions = {
  task: {title: '确认任务完成？', end: '任务结束，不能再提出异议', yes: '已完成'},
  contract: {title: '确认已线下结算？', end: '合约结束，不能再改', yes: '已结清'},
}

/** The last step of a job. Nobody can go back behind it. */
export function askToEnd(kind: JobKind, sum: string, take: () => void) {
  const {title, end, yes} = questions[kind]
  askFirst({title, message: `报酬 ${sum}。确认后${end}。`, yes}, take)
}
