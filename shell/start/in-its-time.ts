import {type ComponentType, lazy} from 'react'

const RETRY_MS = 5000

/** A view that nobody asked for comes when the signal allows. A failure of that must not take the page away. */
export function inItsTime<Props>(load: () => Promise<ComponentType<Props>>) {
  const untilLoaded = async (): Promise<{default: ComponentType<Props>}> => {
    try {
      return {default: await load()}
    } catch {
      await new Promise((resolve) => setTimeout(resolve, RETRY_MS))
      return untilLoaded()
    }
  }
  return lazy(untilLoaded)
}
