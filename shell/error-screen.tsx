import type {ErrorBoundaryProps} from 'expo-router'
import {Loading} from './loading'

/** Takes the place of a screen that failed while it was drawn. */
export function ErrorScreen({error, retry}: ErrorBoundaryProps) {
  console.error('[screen] failed', error)
  return <Loading query={{isError: true, error: new Error('页面出了点问题。'), refetch: retry}} />
}
