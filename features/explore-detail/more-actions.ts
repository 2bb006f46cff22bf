/*
 * Runs the menu behind the footer's more button as a chain of dialogs: the menu, then the choice
 * of a reason, then a mail with that reason and the job's kind, title and id. The cover sheet
 * belongs to the page, so it is opened through a callback.
 */
import {openFeedbackMail} from '@/features/profile/feedback-mail'
import {showDialog} from '@/shell/dialog'
import type {JobKind} from '@/api/queries/jobs'

type ReportedJob = {kind: JobKind; id: string; title: string}

export function showMoreActions(job: ReportedJob, isPublisher: boolean, openShareCover: () => void) {
  showDialog('更多操作', undefined, [
    {text: '生成分享封面', onPress: openShareCover},
    ...(isPublisher ? [] : [{text: '举报', style: 'destructive' as const, onPress: () => askForReason(job)}]),
    {text: '取消', style: 'cancel'},
  ])
}

/**
 * These strings are both the button labels and the reason written into the mail, so rewording one
 * changes both.
 */
const reasons = ['内容不实', '不当内容', '骚扰或广告']

function askForReason(job: ReportedJob) {
  showDialog('举报内容', '请选择举报原因', [
    ...reasons.map((reason) => ({text: reason, onPress: () => void report(job, reason)})),
    {text: '取消', style: 'cancel'},
  ])
}

/** The server takes no reports: they go to the people of the platform by mail. */
const report = ({kind, id, title}: ReportedJob, reason: string) =>
  openFeedbackMail(`举报原因：${reason}\n${kind === 'contract' ? '合约' : '任务'}：${title}\n编号：${id}`)
