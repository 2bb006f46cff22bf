/*
 * Shows all comments on the offer named in the route, with one composer shared by the list and its
 * sheet.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams} from 'expo-router'
import {abilityQuery} from '@/api/queries/abilities'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {AbilityComments} from './ability-comments'
import {useCommentComposer} from './use-comment-composer'

export function AbilityCommentsScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  // Until the offer has loaded, `data` is undefined and this is false, so commenting stays closed
  // rather than opening too early.
  const isPublished = useQuery(abilityQuery(id)).data?.status === 'published'
  const composer = useCommentComposer(id)
  return (
    <GlassScreen title="评价" contentContainerStyle={pageColumn}>
      <AbilityComments abilityId={id} canComment={isPublished} composer={composer} />
    </GlassScreen>
  )
}
