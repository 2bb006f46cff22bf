import {StyleSheet} from 'react-native'
import {smallCopy} from '@/api/schema/media'
import {PHOTO_SCALE} from './card-layout'
import type {Picture} from '@/features/media/view/task-media'
import {PatientImage} from '@/shell/looks/patient-image'

export type ListPictureProps = {
  source: Picture
  fit?: 'cover' | 'contain'
  fadesIn?: boolean
  /** Reaches a little over its parent's edges, as a cover's photo does, and its thumbnail beneath. */
  enlarged?: boolean
}

/** Fills its parent on the cards of a list, which shows many pictures one after another in the same place. */
export const ListPicture = ({source, fit = 'cover', fadesIn, enlarged}: ListPictureProps) => (
  <PatientImage
    source={typeof source === 'string' ? smallCopy(source) : source}
    // A recycled list cell must not show the last card's picture until this one is there.
    recyclingKey={String(source)}
    contentFit={fit}
    cachePolicy="memory-disk"
    transition={fadesIn ? 180 : undefined}
    style={[StyleSheet.absoluteFill, enlarged && styles.enlarged]}
  />
)

const styles = StyleSheet.create({enlarged: {transform: [{scale: PHOTO_SCALE}]}})
