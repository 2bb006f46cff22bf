import {router} from 'expo-router'
import type {Media} from '@/platform/camera/media'

/**
 * Where photos and films are chosen. A phone has a page for that, which leads back to a new camera by itself: then
 * there is nothing to answer.
 */
export async function chooseFromAlbum(
  type: 'image' | 'video',
  limit: number,
  {again, ...params}: {again: boolean; editId?: string; copy?: string},
): Promise<Media[] | undefined> {
  const library = {pathname: '/media-library', params: {type, limit: String(limit), ...params}} as const
  if (again) router.replace(library)
  else router.push(library)
  return undefined
}
