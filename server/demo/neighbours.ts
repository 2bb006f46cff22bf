/*
 * Connects the sample people: it stores follows, favourites and, for three accounts,
 * notifications. The favourites search the stored tasks by title, and the notices are drawn from
 * the stored posts with their comments and likes, so tasks and posts must be there before
 * seedNeighbours runs. Follow notices are the exception and come from the follows table in this
 * module.
 */
import {openTasks} from '@/server/jobs/task-rules'
import {openNotifications} from '@/server/notifications/notifications'
import {favoriteId, openFavorites} from '@/server/profiles/favorites'
import {createFollows} from '@/server/profiles/follows'
import type {Server} from '@/server/server'
import {hoursAgo} from './days'
import {personNamed} from './people'

/** Whom people follow. */
const follows: Record<string, string[]> = {
  赵建国: ['李秀兰', '王德厚', '刘根山', '马福顺', '孙翠萍'],
  李秀兰: ['赵建国', '张桂花', '赵爱英', '曹红霞'],
  王德厚: ['赵建国', '宋志远', '张桂花'],
  张桂花: ['王德厚', '白月娥', '赵爱英', '李秀兰'],
  刘根山: ['赵建国', '武丽娟'],
  孙翠萍: ['赵建国', '李浩然', '马福顺'],
  郭晓磊: ['李秀兰', '李浩然', '武丽娟'],
  陈静: ['白月娥', '李浩然'],
  李浩然: ['赵建国', '马福顺', '韩老五', '白月娥', '孙翠萍'],
  武丽娟: ['赵建国', '刘根山', '陈静'],
  宋志远: ['王德厚', '赵爱英'],
  杨美兰: ['乔志强', '李秀兰'],
}

/** Jobs that people keep in sight, by their titles. */
const favorites: Record<string, string[]> = {
  赵建国: ['替我放两天羊', '谷子上场了，找两人扬场', '霜前抢摘苹果，急找五人'],
  李秀兰: ['三亩玉米等人掰，管午饭', '顺路捎老人的降压药'],
  王德厚: ['大棚卷帘机坏了', '院墙塌了一角'],
}

const systemNotices = [
  {hours: 700, title: '欢迎来到邻里', body: '先完善个人资料，邻居更容易认出你。'},
  {hours: 170, title: '秋收提醒', body: '夜里下地请带灯，机器作业时孩子和老人离远一些。'},
  {hours: 7, title: '霜冻预报', body: '今夜最低气温零下一度，请提前收好果菜。'},
]

const READ_AFTER_HOURS = 24

/** Who knows whom, what they keep in sight, and what the three who can sign in have heard. */
export function seedNeighbours(server: Server) {
  const {records} = server
  for (const [name, others] of Object.entries(follows))
    for (const other of others) createFollows(records).follow(personNamed(name).id, personNamed(other).id)

  // A title that no task carries adds nothing and raises no error, while several tasks with the
  // same title would all be kept as favourites.
  for (const [name, titles] of Object.entries(favorites))
    for (const {id, title} of openTasks(records).all())
      if (titles.includes(title)) {
        const favorite = {userId: personNamed(name).id, targetType: 'task', targetId: id}
        openFavorites(records).put({...favorite, id: favoriteId(favorite)})
      }

  for (const name of ['赵建国', '李秀兰', '王德厚']) seedNotices(server, personNamed(name).id)
}

/**
 * System notices have no actor and no target, follow notices only an actor. Comments and likes
 * carry both, with the post as target.
 */
type News = {
  type: string
  title: string
  body: string
  createdAt: string
  actorId?: string
  targetId?: string
}

function seedNotices(server: Server, userId: string) {
  const {records, accounts} = server
  const posts = server.rules.activities.activities.newest((post) => post.userId === userId)
  // Gathers four kinds of news. Followers are spaced 31 hours apart from 11 hours ago: 11, 42, 73
  // and so on. At most two likes per post are told, dated to its last comment or, without
  // comments, to the post itself. A like shows the post's body when its title is empty.
  const heard: News[] = [
    ...systemNotices.map(({hours, ...notice}) => ({...notice, type: 'system', createdAt: hoursAgo(hours)})),
    ...Object.entries(follows)
      .filter(([, others]) => others.some((other) => personNamed(other).id === userId))
      .map(([name], index) => ({
        type: 'follow',
        title: '新的关注',
        body: '去看看对方的主页吧。',
        actorId: personNamed(name).id,
        createdAt: hoursAgo(11 + index * 31),
      })),
    ...posts.flatMap(({id, title, body, likedBy, comments, createdAt}) => [
      ...comments.map((comment) => ({
        type: 'comment',
        title: '新的评论',
        body: comment.content,
        actorId: comment.userId,
        targetId: id,
        createdAt: comment.createdAt,
      })),
      ...likedBy.slice(0, 2).map((actorId) => ({
        type: 'like',
        title: '新的赞',
        body: title || body,
        actorId,
        targetId: id,
        createdAt: comments.at(-1)?.createdAt ?? createdAt,
      })),
    ]),
  ]
  // Drops what users did on their own posts; system notices stay, as their missing actor never
  // equals the user. Numbering follows the filter, so the ids have no gaps. Times are compared as
  // strings, which needs one sortable format throughout. A notice from 7 hours ago is unread, one
  // from 42 hours ago is read.
  for (const [index, notice] of heard.filter(({actorId}) => actorId !== userId).entries())
    openNotifications(records).put({
      ...notice,
      id: `${userId}-notice-${index + 1}`,
      userId,
      actorName: notice.actorId && accounts.get(notice.actorId)?.nickname,
      read: notice.createdAt < hoursAgo(READ_AFTER_HOURS),
    })
}
