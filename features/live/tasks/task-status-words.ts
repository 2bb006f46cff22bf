const words: Record<string, string | undefined> = {
  pooled: '待发放',
  available: '待领取',
  claimed: '已领取',
  submitted: '待审核',
  approved: '已通过',
  completed: '已完成',
  subsidized: '已转助农补贴',
  rejected: '审核未通过',
}

/** How far a task of a live room has come. */
export const taskStatusWords = (status: string) => words[status] ?? status
