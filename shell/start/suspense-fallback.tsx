import {useEffect, useState} from 'react'
import {noConnection} from '@/api/wire/error'
import {reloadPage} from '@/platform/screen/reload-page'
import {ListState} from '@/shell/lists/list-state'

/** As long as the server's calls wait for their answers. */
const PATIENCE_MS = 15000

/**
 * Shown in the browser while a screen's code is on its way, which takes a while on a weak signal. On a line that has
 * died it never comes, and the browser tells nobody. Should it come late, the screen shows all the same.
 */
export function SuspenseFallback() {
  const [isLate, setLate] = useState(false)
  useEffect(() => {
    if (isLate) return
    const timer = setTimeout(() => setLate(true), PATIENCE_MS)
    return () => clearTimeout(timer)
  }, [isLate])

  function tryAgain() {
    setLate(false)
    void reloadPage()
  }
  return <ListState query={{isError: isLate, error: noConnection(), refetch: tryAgain}} />
}
