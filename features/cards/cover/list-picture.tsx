import {Image} from 'expo-image'
import {StyleSheet} from 'react-native'
import {smallCopy} from '@/api/schema/media'
import type {Picture} from '@/features/media/view/task-media'

export type ListPictureProps = {source: Picture; fit?: 'cover' | 'contain'; fadesIn?: boolean}

/** Fills its parent on the cards of a list, which shows many pictures one after another in the same place. */
export const ListPicture = ({source, fit = 'cover', fadesIn}: ListPictureProps) => (
  <Image
    source={typeof source === 'string' ? smallCopy(source) : source}
    // A recycled list cell must not show the last card's picture until this one is there.
    recyclingKey={String(source)}
    contentFit={fit}
    cachePolicy="memory-disk"
    transition={fadesIn ? 180 : undefined}
    style={StyleSheet.absoluteFill}
  />
)
