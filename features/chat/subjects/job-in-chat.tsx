import {useQuery} from '@tanstack/react-query'
import {useIsFocused} from 'expo-router'
import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet} from 'react-native'
import {changed} from '@/api/queries/changed'
import {jobQuery} from '@/api/queries/jobs'
import {DISPUTED, jobProgressByStatus} from '@/api/schema/job-progress'
import {askToGiveUp} from '@/shell/windows/ask-to-give-up'
import {showDialog} from '@/shell/windows/dialog'
import {Sheet} from '@/shell/windows/sheet'
import {WorkHeader, type WorkTool} from './conversation-header'
import {JobLine} from './job-line'
import {useJobWork} from './use-job-work'
import {WorkForm, WorkSheet} from './work-action-sheet'
import {WorkRecords} from './work-records'
import {canAdvance, hasBegun, type JobConversation, jobIdOf} from './work-steps'

const sheetTitles = {records: '阶段记录', progress: '进度打卡', issue: '提出异议'}
const stepTitles = {
  task: {checkin: '开始/取件打卡', handIn: '完成/送达打卡'},
  contract: {checkin: '开工打卡', handIn: '提交完工'},
}

/** What moves the job on, unlike a daily check-in. */
const isStep = (tool: WorkTool) => tool === 'checkin' || tool === 'handIn'

/** The job that a chat is about: where it stands, its next step, and what its two sides put on record. */
export function JobInChat({conversation}: {conversation: JobConversation}) {
  const {kind, role} = conversation
  const id = jobIdOf(conversation)
  // Each opening starts blank, though the sheet is still there while it fades.
  const [sheet, setSheet] = useState({
    tool: 'records' as WorkTool,
    isOpen: false,
    opening: 0,
    isWritten: false,
  })
  const [isShown, setShown] = useState(false)
  const {tool, isOpen, opening, isWritten} = sheet
  const hide = () => setSheet((known) => ({...known, isOpen: false}))
  // Another form may have been opened meanwhile.
  const {advance, submission, isRecorded, upload} = useJobWork(conversation, (sent) =>
    setSheet((known) => (known.tool === sent ? {...known, isOpen: false} : known)),
  )
  useOtherSide(conversation)

  function open(tool: WorkTool) {
    // Only the last part of that check-in is missing.
    if (isStep(tool) && isRecorded) return void submission.run(tool, '', {photos: [], films: []})
    setSheet(({opening}) => ({tool, isOpen: true, opening: opening + 1, isWritten: false}))
  }

  function close() {
    if (!submission.busy) return isWritten ? askToGiveUp(hide) : hide()
    const files = upload.current
    // What is sent without files takes seconds.
    if (!files) return
    showDialog('凭证正在上传', '现在关闭会停止上传，这次打卡不会提交。', [
      {text: '继续上传', style: 'cancel'},
      {
        text: '停止并关闭',
        style: 'destructive',
        onPress: () => {
          // The last file may have arrived while the question stood there.
          if (upload.current !== files) return
          files.abort()
          hide()
        },
      },
    ])
  }

  return (
    <>
      <JobLine conversation={conversation} onPress={() => setShown(true)} />
      <Sheet
        open={isShown}
        title={kind === 'contract' ? '合约进度' : '任务进度'}
        closeLabel="关闭进度"
        onClose={() => setShown(false)}
        // A second tap on the line would close it again.
        closesOutside={false}
        contentContainerStyle={styles.card}
      >
        <WorkHeader
          conversation={conversation}
          advancing={advance.busy || submission.busy}
          onAdvance={
            canAdvance(conversation)
              ? () =>
                  role === '我接的' ? open(hasBegun(conversation) ? 'handIn' : 'checkin') : advance.run()
              : undefined
          }
          onOpenAction={open}
        />
      </Sheet>
      <WorkSheet open={isOpen} title={{...sheetTitles, ...stepTitles[kind]}[tool]} onClose={close}>
        {tool === 'records' ? (
          <WorkRecords kind={kind} id={id} />
        ) : (
          <WorkForm
            key={opening}
            tool={tool}
            conversation={conversation}
            pending={submission.busy}
            isRecorded={isRecorded && isStep(tool)}
            onWritten={(isWritten) => setSheet((known) => ({...known, isWritten}))}
            onSubmit={(note, proof) => void submission.run(tool, note, proof)}
          />
        )}
      </WorkSheet>
    </>
  )
}

const LOOK_AGAIN_MS = 5000

/** The other side moves the job on too, while this one looks at it. */
function useOtherSide({kind, status: shown, ...conversation}: JobConversation) {
  const refetchInterval = useIsFocused() && LOOK_AGAIN_MS
  const query = useQuery({...jobQuery(kind, jobIdOf(conversation)), refetchInterval})
  const status = query.data?.status ?? ''
  const current = status === 'dispute' ? DISPUTED : jobProgressByStatus[kind][status]?.[0]
  // A step from here shows in the chat first, and in the job a moment later.
  const compare = useEffectEvent(() => {
    if (current && current !== shown) void changed(kind)
  })
  useEffect(() => compare(), [current])
}

const styles = StyleSheet.create({card: {paddingHorizontal: 16, paddingBottom: 8}})
