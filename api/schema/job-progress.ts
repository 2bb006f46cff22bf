type Progress = [status: string, currentStep: number]

export const DISPUTED = '异议处理中'
export const CANCELED = '已取消'

/** What the chat of a job shows for each status of the job. An objection leaves it at the step that it had reached. */
export const jobProgressByStatus: Record<'task' | 'contract', Partial<Record<string, Progress>>> = {
  task: {
    accepted: ['已接单', 0],
    picked: ['进行中', 1],
    checked_in: ['待发布方确认', 2],
    completed: ['已完成', 3],
    canceled: [CANCELED, 0],
  },
  contract: {
    accepted: ['已接单', 0],
    working: ['进行中', 1],
    submitted: ['待验收', 2],
    final_pending: ['待结算', 2],
    final_settled: ['已完成', 3],
    canceled: [CANCELED, 0],
  },
}
