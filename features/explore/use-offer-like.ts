import {useQuery, useQueryClient} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useRef, useState} from 'react'
import {fetchAbilityLike, setAbilityLike} from '@/api/abilities'
import {useAuth} from '@/api/session'
import {tellFailure} from '@/shell/dialog'

/** The signed-in user's like of a service offer. The same state shows on the offer's own page. */
export function useOfferLike(abilityId: string, enabled: boolean) {
  const router = useRouter()
  const cache = useQueryClient()
  const userId = useAuth(({user}) => user?.id)
  const queryKey = ['ability-like', abilityId, userId]
  const like = useQuery({
    queryKey,
    queryFn: () => fetchAbilityLike(abilityId),
    enabled: enabled && userId !== undefined,
    retry: false,
    staleTime: 30000,
  })
  const [busy, setBusy] = useState(false)
  // A second tap can come before the first one has been drawn.
  const running = useRef(false)

  async function toggle() {
    if (!userId) return router.push('/login')
    if (running.current) return
    running.current = true
    setBusy(true)
    try {
      const state = like.data ?? (await like.refetch()).data
      if (!state) throw new Error('点赞状态加载失败，请稍后重试')
      cache.setQueryData(queryKey, await setAbilityLike(abilityId, !state.liked))
    } catch (error) {
      tellFailure('点赞未完成', error, '请稍后重试')
    } finally {
      running.current = false
      setBusy(false)
    }
  }

  return {state: like.data, busy, toggle}
}
