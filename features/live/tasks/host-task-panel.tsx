/*
 * Switches one sheet between two pages, releasing tasks and buying them, for a host or a viewer.
 * The state of both pages is held here by their hooks and spread into whichever page is shown, so
 * changing pages does not lose it.
 */
import {useState} from 'react'
import {StageSheet} from '@/features/live/stage-sheet'
import {showDialog} from '@/shell/windows/dialog'
import {TaskPurchasePage, useTaskPurchase} from './task-purchase-page'
import {TaskReleasePage, useTaskRelease} from './task-release-page'

type HostTaskPanelProps = {
  mode: 'host' | 'viewer'
  sessionId: string
  bottomInset: number
  onClose: () => void
  onReleased: (released: number, taskAmounts?: number[]) => void
}

/** Where tasks are released into a room, and bought for it. */
export function HostTaskPanel({mode, sessionId, bottomInset, onClose, onReleased}: HostTaskPanelProps) {
  const isHost = mode === 'host'
  // A host starts on the release page and a viewer on the purchase page. A viewer stays there,
  // since the back button exists for a host only.
  const [isBuying, setIsBuying] = useState(!isHost)
  // What is chosen and under way on one page outlasts a look at the other.
  const release = useTaskRelease(sessionId, onReleased)
  // The last callback leaves the purchase: a host returns to the release page, while for a viewer
  // the whole panel closes.
  const purchase = useTaskPurchase(
    sessionId,
    isBuying,
    ({taskCount, targetSummary}) =>
      showDialog('认领成功', `${taskCount} 条任务已进入任务池\n投放范围：${targetSummary}`),
    () => (isHost ? setIsBuying(false) : onClose()),
  )
  const frame = {closeLabel: '关闭任务面板', onClose, bottomInset}
  return isBuying ? (
    <StageSheet
      {...frame}
      title="认领一批任务"
      subtitle="认领和定向投放均在直播间内完成"
      back={isHost ? {label: '返回任务管理', onPress: () => setIsBuying(false)} : undefined}
      style={{height: '82%'}}
    >
      <TaskPurchasePage {...purchase} />
    </StageSheet>
  ) : (
    <StageSheet
      {...frame}
      title="发放助力任务"
      subtitle="选择本轮放出数量，默认 10 条"
      style={{minHeight: 360, maxHeight: '88%'}}
    >
      <TaskReleasePage {...release} onBuy={() => setIsBuying(true)} />
    </StageSheet>
  )
}
