/*
 * One route both follows and unfollows: it looks at the present state, turns it round and answers
 * with the new one.
 */
import {found, refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {createFollows} from './follows'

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
    // Only a new follow is announced; unfollowing has returned before this.
    notify(other.id, {type: 'follow', title: '新的关注', body: '去看看对方的主页吧。', actor: user})
    return {following: true}
  })
}
