/*
 * Reads one user's like of an offer and flips it through the query cache. A press sends the
 * opposite of the known state and writes the confirmed one under the key that the shown state is
 * read from. Without a signed-in user, a press leads to the login page instead.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {fetchAbilityLike, setAbilityLike} from '@/api/abilities'
import {abilityLikeQuery} from '@/api/queries/abilities'
import {useAuth} from '@/api/session'
import {orFound} from '@/api/wire/or-found'
import {queryClient} from '@/api/wire/query-client'
import {useAction} from '@/shell/controls/use-action'
import {tellFailure} from '@/shell/windows/dialog'

/** The signed-in user's like of a service offer. The same state shows on the offer's own page. */
export function useOfferLike(abilityId: string) {
  const router = useRouter()
  const userId = useAuth(({user}) => user?.id)
  const query = abilityLikeQuery(abilityId, userId)
  const like = useQuery(query)
  const {busy, run} = useAction(
    (error) => tellFailure('点赞未完成', error, '请稍后重试'),
    async () => {
      // A press may come before the first answer. The state is fetched then, as the new value is
      // its opposite.
      const state = like.data ?? (await like.refetch()).data
      if (!state) throw new Error('点赞状态加载失败，请稍后重试')
      const liked = !state.liked
      const kept = await orFound(
        setAbilityLike(abilityId, liked),
        () => fetchAbilityLike(abilityId),
        (found) => found.liked === liked,
      )
      // Nothing is flipped in the cache before this, so a failed request has nothing to take back.
      queryClient.setQueryData(query.queryKey, kept)
    },
  )
  return {state: like.data, busy, toggle: () => (userId ? run() : router.push('/login'))}
}
