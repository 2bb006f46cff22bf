/*
 * Lets a caller await a long work while a window shows its share and offers to cancel.
 * `withProgress` puts a job into a shared list once the work has lasted a while, replaces it at
 * each report and takes it out at the end; `ProgressHost` draws the last job of that list.
 * Cancelling aborts the signal given to the work and frees the caller at once, whether or not the
 * work heeds it.
 */
import {useEffect, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {create} from 'zustand'
import {Button} from '@/shell/controls/button'
import {radii, type, useAppTheme} from '@/shell/theme'
import {promptly, Window} from './window'

/**
 * `share` runs from 0 to 1, and 0 means that nothing has been reported yet.
 */
type Job = {title: string; note?: string; share: number; cancel: () => void}

const useJobs = create<{jobs: Job[]}>(() => ({jobs: []}))

/** What is over sooner needs no window. */
const UNNOTICED_MS = 400

/**
 * Shows how far a long work is that somebody waits for, with a way to give it up. Then nothing is answered, whatever
 * becomes of the work.
 */
export async function withProgress<Result>(
  title: string,
  work: (options: {signal: AbortSignal; onProgress: (share: number) => void}) => Promise<Result>,
  note?: string,
): Promise<Result | undefined> {
  const stop = new AbortController()
  let job: Job = {title, note, share: 0, cancel: () => stop.abort()}
  // Jobs are told apart by identity, and `job` is read at the time of the call, so this finds the
  // latest copy.
  const withoutIt = () => useJobs.getState().jobs.filter((other) => other !== job)
  function onProgress(share: number) {
    const next = {...job, share}
    // Before the window is due the job is not listed, and the share is merely kept for it. After
    // the end it is no longer listed, so a late report can't bring the window back. `job` may
    // change only after this line, which still has to find the old copy.
    if (useJobs.getState().jobs.includes(job)) useJobs.setState({jobs: [...withoutIt(), next]})
    job = next
  }
  const showing = setTimeout(() => useJobs.setState({jobs: [...withoutIt(), job]}), UNNOTICED_MS)
  // Listens before the work starts and so hears the abort first: the caller gets `undefined`, not
  // the error of an aborted work.
  const cancelled = new Promise<undefined>((resolve) =>
    stop.signal.addEventListener('abort', () => resolve(undefined)),
  )
  try {
    return await Promise.race([work({signal: stop.signal, onProgress}), cancelled])
  } finally {
    // Otherwise a work that ended early would still get its window, with nobody left to remove it.
    clearTimeout(showing)
    useJobs.setState({jobs: withoutIt()})
  }
}

/** Draws the progress. The root layout mounts it once. */
export function ProgressHost() {
  const job = useJobs(({jobs}) => jobs.at(-1))
  return job && <ProgressCard {...job} />
}

/** Not every work tells how far it is: the bar then moves by itself, and never arrives. */
const CREEP_MS = 280

function ProgressCard({title, note, share, cancel}: Job) {
  const {colors, isDark} = useAppTheme()
  const [crept, setCrept] = useState(0.04)
  useEffect(() => {
    // The first real share stops the creeping, and the bar goes to that share, even if it lies
    // further back.
    if (share) return
    // Each step takes 6% of what is left up to 0.92: 0.04 becomes 0.0928, then about 0.142, shown
    // as 4%, 9% and 14%.
    const timer = setInterval(() => setCrept((before) => before + (0.92 - before) * 0.06), CREEP_MS)
    return () => clearInterval(timer)
  }, [share])
  const percent = Math.round((share || crept) * 100)
  return (
    <Window open animationType={promptly} aria-label={title} onClose={cancel}>
      <View style={styles.shade}>
        <View
          accessibilityViewIsModal
          style={[styles.card, {backgroundColor: isDark ? colors.elevated : colors.surface}]}
        >
          <Text role="heading" style={[styles.title, {color: colors.text}]}>{`${title} ${percent}%`}</Text>
          <View
            role="progressbar"
            aria-label={title}
            aria-valuenow={percent}
            aria-valuemin={0}
            aria-valuemax={100}
            style={[styles.track, {backgroundColor: colors.separator}]}
          >
            <View style={[styles.bar, {width: `${percent}%`, backgroundColor: colors.primaryButton}]} />
          </View>
          {!!note && <Text style={[type(15), styles.note, {color: colors.secondaryText}]}>{note}</Text>}
          <Button soft label="取消" onPress={cancel} />
        </View>
      </View>
    </Window>
  )
}

/**
 * Digits of equal width keep the centred title from trembling as the percentage counts up.
 */
const styles = StyleSheet.create({
  shade: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 28,
    backgroundColor: 'rgba(8, 12, 20, 0.56)',
  },
  card: {width: '100%', maxWidth: 320, borderRadius: radii.sheet, padding: 22, gap: 18},
  title: {...type(18, '700'), textAlign: 'center', fontVariant: ['tabular-nums']},
  track: {height: 8, borderRadius: radii.round, overflow: 'hidden'},
  bar: {height: '100%', borderRadius: radii.round},
  note: {textAlign: 'center'},
})
