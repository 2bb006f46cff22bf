/*
 * Records who follows whom and lets a user switch a follow on or off with one route. A follow is a
 * record whose id joins both people, follower first, so looking up one direction needs no search,
 * while counting goes through the collection. The route reads the present state, writes the
 * opposite and returns it.
 */
import {z} from 'zod'
import type {Records} from './records'
import {found, refuse} from './refusal'
import type {Server} from './server'

const followSchema = z.object({id: z.string(), followerId: z.string(), userId: z.string()})

/** Who follows whom. */
export function openFollows(records: Records) {
  const follows = records.collection('follows', followSchema)
  const idOf = (followerId: string, userId: string) => `${followerId} ${userId}`
  const isFollowing = (followerId: string, userId: string) => Boolean(follows.get(idOf(followerId, userId)))

  return {
    isFollowing,
    set(followerId: string, userId: string, on: boolean) {
      const id = idOf(followerId, userId)
      if (on) follows.put({id, followerId, userId})
      else follows.delete(id)
    },
    countsOf(userId: string) {
      // Kept as a list because the mutual count asks for each follower whether this user follows
      // back: with two followers, one of them followed back, it is 1.
      const followers = follows.newest((follow) => follow.userId === userId)
      return {
        followers: followers.length,
        followingCount: follows.newest(({followerId}) => followerId === userId).length,
        mutualCount: followers.filter(({followerId}) => isFollowing(userId, followerId)).length,
      }
    },
  }
}

export function followRoutes({on, records, signIn, notify}: Server) {
  const follows = openFollows(records)

  on.post('/users/:id/follow', ({user, params}) => {
    const other = found(signIn.accounts.get(params.id ?? ''), '没有找到这位用户。')
    if (other.id === user.id) refuse(400, '不能关注自己。')
    const following = !follows.isFollowing(user.id, other.id)
    follows.set(user.id, other.id, following)
    if (following)
      notify(other.id, {type: 'follow', title: '新的关注', body: '去看看对方的主页吧。', actor: user})
    return {following}
  })
}
