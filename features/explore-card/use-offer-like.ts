import {useMutation, useQuery, useQueryClient} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {fetchAbilityLike, setAbilityLike} from '@/api/abilities'
import {useAuth} from '@/api/session'
import {tellFailure} from '@/shell/dialog'

/** The signed-in user's like of a service offer. The same state shows on the offer's own page. */
export function useOfferLike(abilityId: string) {
  const router = useRouter()
  const cache = useQueryClient()
  const userId = useAuth(({user}) => user?.id)
  const queryKey = ['ability-like', abilityId, userId]
  const like = useQuery({
    queryKey,
    queryFn: () => fetchAbilityLike(abilityId),
    enabled: userId !== undefined,
    retry: false,
    staleTime: 30000,
  })
  const change = useMutation({
    mutationKey: queryKey,
    mutationFn: async () => {
      const state = like.data ?? (await like.refetch()).data
      if (!state) throw new Error('点赞状态加载失败，请稍后重试')
      return setAbilityLike(abilityId, !state.liked)
    },
    onSuccess: (state) => cache.setQueryData(queryKey, state),
    onError: (error) => tellFailure('点赞未完成', error, '请稍后重试'),
  })

  function toggle() {
    if (!userId) return router.push('/login')
    // A second tap can come before the first one has been drawn.
    if (!cache.isMutating({mutationKey: queryKey})) change.mutate()
  }

  return {state: like.data, busy: change.isPending, toggle}
}
