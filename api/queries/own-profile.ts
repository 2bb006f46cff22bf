import {updateMyProfile} from '@/api/account'
import {changed} from '@/api/changed'
import type {UserProfile} from '@/api/schema/user'
import {useAuth} from '@/api/session'

/** Saves what the signed-in person changed about themselves, and shows it everywhere. */
export async function changeMyProfile(changes: Partial<UserProfile>) {
  const profile = await updateMyProfile(changes)
  // Somebody else may have signed in meanwhile.
  if (useAuth.getState().user?.id !== profile.id) return
  useAuth.getState().setUser(profile)
  void changed('profile')
}
