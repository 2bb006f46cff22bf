import type {useRouter} from 'expo-router'
import {reportActivity} from '@/api/activities'
import type {ActivityPost} from '@/api/activity-post'
import {changeVisibility, removePost} from '@/features/feed/post-changes'
import {useAction} from '@/shell/controls/use-action'
import {showDialog, tellFailure} from '@/shell/windows/dialog'

const cancel = {text: '取消', style: 'cancel'} as const

/** What somebody can do about a post of others. */
export const showPostMenu = ({id}: ActivityPost) =>
  showDialog('动态操作', undefined, [
    {text: '不感兴趣', onPress: () => showDialog('已减少推荐', '我们会减少相似动态的推荐。')},
    {text: '举报', onPress: () => askReason(id)},
    cancel,
  ])

/** Says that a report was sent when it was. */
export const askReason = (postId: string) =>
  showDialog('举报动态', '请选择举报原因', [
    cancel,
    ...['内容不实', '不当内容', '骚扰或广告'].map((reason) => ({
      text: reason,
      onPress: () =>
        void reportActivity(postId, reason).then(
          () => showDialog('举报已提交'),
          (error: unknown) => tellFailure('举报没有提交', error),
        ),
    })),
  ])

/** What the server does for the author of a post, one thing at a time. It belongs to the feed: a deleted post's page goes. */
export function useOwnPostSteps(leave: (id: string) => void) {
  const turning = useAction('设置失败', async (id: string, isPrivate: boolean) => {
    await changeVisibility(id, isPrivate ? 'public' : 'private')
    showDialog(isPrivate ? '已重新公开' : '已设为私密')
  })
  const removing = useAction('删除失败', removePost, (_, id) => leave(id))
  return {busyId: turning.row ?? removing.row, turn: turning.run, remove: removing.run}
}
export type OwnPostSteps = ReturnType<typeof useOwnPostSteps>

/** What its author can do with a post. */
export function showOwnPostMenu(
  post: ActivityPost,
  router: ReturnType<typeof useRouter>,
  {turn, remove}: OwnPostSteps,
) {
  const {id, visibility} = post
  const isPrivate = visibility === 'private'
  const change = isPrivate ? '重新公开' : '设为私密'

  showDialog('管理动态', undefined, [
    cancel,
    {
      text: '编辑',
      onPress: () => router.push({pathname: '/activity-compose', params: {editId: id, type: typeOf(post)}}),
    },
    {
      text: change,
      onPress: () =>
        showDialog(
          change,
          isPrivate ? '重新公开后，其他用户也可以看到这条动态。' : '设为私密后，只有你可以看到这条动态。',
          [cancel, {text: '确认', onPress: () => void turn(id, isPrivate)}],
        ),
    },
    {
      text: '删除',
      style: 'destructive',
      onPress: () =>
        showDialog('删除动态', '确定删除这条动态吗？', [
          cancel,
          {text: '删除', style: 'destructive', onPress: () => void remove(id)},
        ]),
    },
  ])
}

const typeOf = ({video, live, image}: ActivityPost) =>
  video ? 'video' : live ? 'live' : image ? 'image' : 'text'
