import {z} from 'zod'
import type {Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'
import type {Server} from '@/server/server'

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
      const followers = follows.newest((follow) => follow.userId === userId)
      return {
        followers: followers.length,
        followingCount: follows.newest(({followerId}) => followerId === userId).length,
        mutualCount: followers.filter(({followerId}) => isFollowing(userId, followerId)).length,
      }
    },
  }
}

export function followRoutes({on, records, accounts, notify}: Server) {
  const follows = createFollows(records)

  on.post('/users/:id/follow', ({user, params}) => {
    const other = found(accounts.get(params.id), '没有找到这位用户。')
    if (other.id === user.id) refuse(400, '不能关注自己。')
    if (follows.isFollowing(user.id, other.id)) {
      follows.unfollow(user.id, other.id)
      return {following: false}
    }
    follows.follow(user.id, other.id)
    notify(other.id, {type: 'follow', title: '新的关注', body: '去看看对方的主页吧。', actor: user})
    return {following: true}
  })
}
