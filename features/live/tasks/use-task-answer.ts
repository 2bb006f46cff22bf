import {useState} from 'react'
import {useAuth} from '@/api/session'
import {deleteFile, documentFile, fileInfo, readText, writeFile} from '@/platform/storage/files'

const fileOf = (taskId: string) =>
  documentFile(`${useAuth.getState().user?.id}/task-answers/${encodeURIComponent(taskId)}.txt`)

function kept(taskId: string) {
  try {
    const file = fileOf(taskId)
    return fileInfo(file) ? readText(file) : ''
  } catch (error) {
    console.warn('[live-tasks] answer not read', error)
    return ''
  }
}

function keep(taskId: string, answer: string) {
  try {
    if (answer) writeFile(fileOf(taskId), answer)
    else deleteFile(fileOf(taskId))
  } catch (error) {
    console.warn('[live-tasks] answer not kept', error)
  }
}

/** What somebody writes about a task that they did. It outlives the page and the app, until it was handed in. */
export function useTaskAnswer(taskId: string) {
  const [answer, setAnswer] = useState(() => kept(taskId))
  function change(text: string) {
    setAnswer(text)
    keep(taskId, text)
  }
  return {answer, change, handedIn: () => keep(taskId, '')}
}
