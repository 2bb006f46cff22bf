/*
 * Stores who follows whom, one record for each direction, and counts from these records on every
 * call. No totals are stored, so none can drift.
 */
import {z} from 'zod'
import type {Records} from '@/server/records'

const followSchema = z.object({id: z.string(), followerId: z.string(), userId: z.string()})

export function createFollows(records: Records) {
  const follows = records.collection('follows', followSchema)
  const idOf = (followerId: string, userId: string) => `${followerId} ${userId}`
  const isFollowing = (followerId: string, userId: string) => Boolean(follows.get(idOf(followerId, userId)))

  return {
    isFollowing,
    follow: (followerId: string, userId: string) =>
      follows.put({id: idOf(followerId, userId), followerId, userId}),
    unfollow: (followerId: string, userId: string) => follows.delete(idOf(followerId, userId)),

    countsOf(userId: string) {
      // If A and B follow somebody who follows A and C, the counts are 2 followers, 2 following
      // and 1 mutual.
      const followers = follows.newest((follow) => follow.userId === userId)
      return {
        followers: followers.length,
        followingCount: follows.newest(({followerId}) => followerId === userId).length,
        mutualCount: followers.filter(({followerId}) => isFollowing(userId, followerId)).length,
      }
    },
  }
}
