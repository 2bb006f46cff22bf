import {useEffect} from 'react'
import {AppState} from 'react-native'
import {z} from 'zod'
import {useAuth} from '@/api/session'
import {onLineBack} from '@/api/wire/line-back'
import {fileInfo, isOpenElsewhere} from '@/platform/storage/files'
import {readKept} from '@/platform/storage/kept'
import {landFileOf} from './land-files'

const TRY_EVERY_MS = 30000

const documentSchema = z.object({pending: z.array(z.unknown())})

/** Sends what was written down about the land without a signal, also when nobody opens the land again. */
export function WaitingLand() {
  const userId = useAuth(({user}) => user?.id)
  useEffect(() => {
    if (userId === undefined) return
    const address = landFileOf(userId)
    /** The file as it was when nothing waited in it: it need not be read again. */
    let settled: string | undefined

    async function send(id: string) {
      const now = JSON.stringify(fileInfo(address))
      if (now === settled || AppState.currentState !== 'active') return
      const document = readKept(address, (content) => documentSchema.parse(content))
      if (!document?.pending.length) {
        settled = now
        return
      }
      const {useLandStore} = await import('./land-store')
      const {accountId, hydrate, sync} = useLandStore.getState()
      // Another tab that shows the land sends it by itself, and would lose it to this one.
      if (accountId !== id && (await isOpenElsewhere(address))) return
      await hydrate()
      await sync()
    }
    const start = () =>
      void send(userId).catch((error: unknown) => console.warn('[land] still waiting', error))

    start()
    const timer = setInterval(start, TRY_EVERY_MS)
    const stopListening = onLineBack(start)
    return () => {
      clearInterval(timer)
      stopListening()
    }
  }, [userId])
  return null
}
