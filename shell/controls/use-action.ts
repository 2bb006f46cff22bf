import {useNavigation} from 'expo-router'
import {useLayoutEffect, useRef, useState} from 'react'
import {tellFailure} from '@/shell/windows/dialog'
import {awaitSecondTap, DOUBLE_TAP_MS} from './last-touch'

/**
 * What a button starts: one run at a time, and the person learns when it fails. `row` is what the run was started
 * with, for a list whose rows share the action. After the answer it stays busy until a second tap has passed too, which
 * must not hit what comes up in place of the button.
 */
export function useAction<Input extends unknown[], Answer>(
  /** The title of the dialog that tells a failure, or another way to tell it. */
  failure: string | ((error: unknown, row: Input[0]) => void),
  work: (...input: Input) => Promise<Answer>,
  /**
   * What moves people: closing, leading on. An answer can take ten seconds, so it is for those alone who still have the
   * page in front, and it runs as the page was drawn last: it knows what was typed or closed meanwhile.
   */
  done?: (answer: Answer, ...input: Input) => unknown,
) {
  const navigation = useNavigation()
  // Nothing once the view has gone.
  const latest = useRef<typeof done>(undefined)
  useLayoutEffect(() => {
    latest.current = done
    return () => {
      latest.current = undefined
    }
  })
  const lead = (answer: Answer, input: Input) => navigation.isFocused() && latest.current?.(answer, ...input)
  const [current, setCurrent] = useState<Input>()
  // A second press can come before the first one has been drawn.
  const isRunning = useRef(false)

  async function run(...input: Input) {
    if (isRunning.current) return
    isRunning.current = true
    setCurrent(input)
    // The button may go with a quick answer, and another one take its place.
    awaitSecondTap()
    try {
      lead(await work(...input), input)
    } catch (error) {
      if (typeof failure === 'string') tellFailure(failure, error)
      else failure(error, input[0])
    }
    await new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS))
    isRunning.current = false
    setCurrent(undefined)
  }

  return {busy: current !== undefined, row: current?.[0] as Input[0] | undefined, run}
}
