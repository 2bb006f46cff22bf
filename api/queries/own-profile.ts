import {queryOptions} from '@tanstack/react-query'
import {fetchMe, updateMyProfile} from '@/api/account'
import type {UserProfile} from '@/api/schema/user'
import {useAuth} from '@/api/session'
import {orFound} from '@/api/wire/or-found'
import {queryClient} from '@/api/wire/query-client'
import {changed, refresh} from './changed'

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
  const names = Object.keys(changes) as (keyof UserProfile)[]
  const isDone = (profile: UserProfile) => names.every((name) => profile[name] === changes[name])
  const profile = await orFound(updateMyProfile(changes), fetchMe, isDone).catch((error: unknown) => {
    // Whatever became of it shows when the line is back.
    void refresh(['own-profile'])
    throw error
  })
  // Somebody else may have signed in meanwhile.
  if (useAuth.getState().user?.id !== profile.id) return
  // An answer that is still on its way would bring the old state back.
  await queryClient.cancelQueries({queryKey: ownProfileQuery.queryKey})
  useAuth.getState().setUser(profile)
  void changed('profile')
}
