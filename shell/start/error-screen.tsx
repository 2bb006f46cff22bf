import type {ErrorBoundaryProps} from 'expo-router'
import {noConnection} from '@/api/wire/error'
import {reloadPage} from '@/platform/screen/reload-page'
import {ListState} from '@/shell/lists/list-state'

/** Takes the place of a screen that failed while it was drawn, or whose code never came. */
export function ErrorScreen({error, retry}: ErrorBoundaryProps) {
  console.error('[screen] failed', error)
  const isMissing = error.name === 'AsyncRequireError'
  return (
    <ListState
      query={{
        isError: true,
        error: isMissing ? noConnection() : new Error('页面出了点问题。'),
        refetch: isMissing ? reloadPage : retry,
      }}
    />
  )
}
