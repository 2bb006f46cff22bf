import {queryOptions} from '@tanstack/react-query'
import {fetchMe, updateMyProfile} from '@/api/account'
import type {UserProfile} from '@/api/schema/user'
import {useAuth} from '@/api/session'
import {queryClient} from '@/api/wire/query-client'
import {changed} from './changed'

/** For the session alone, which holds the answer: another phone may have changed it since the start. */
export const ownProfileQuery = queryOptions({
  queryKey: ['own-profile'],
  queryFn: async ({signal}) => {
    const profile = await fetchMe()
    if (!signal.aborted) useAuth.getState().setUser(profile)
    return profile
  },
})

/** Saves what the signed-in person changed about themselves, and shows it everywhere. */
export async function changeMyProfile(changes: Partial<UserProfile>) {
  const profile = await updateMyProfile(changes)
  // Somebody else may have signed in meanwhile.
  if (useAuth.getState().user?.id !== profile.id) return
  // An answer that is still on its way would bring the old state back.
  await queryClient.cancelQueries({queryKey: ownProfileQuery.queryKey})
  useAuth.getState().setUser(profile)
  void changed('profile')
}
