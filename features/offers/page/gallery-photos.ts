import type {Publication} from '@/api/schema/publication'
import artStudio from '@/assets/ability-art/art-studio.png'
import galleryCorner from '@/assets/ability-art/gallery-corner.png'
import paintTable from '@/assets/ability-art/paint-table.png'
import type {Picture} from '@/features/media/view/task-media'

/** Stand in for the photos of an offer that has none. */
export const abilityGalleryFallback: Picture[] = [artStudio, paintTable, galleryCorner]

/** The photos of an offer, its cover first and each once. */
export function abilityGalleryPhotos(
  publication?: Pick<Publication, 'imageUrl' | 'mediaItems'> | null,
): Picture[] {
  const images = (publication?.mediaItems ?? []).filter(({mediaType}) => mediaType === 'image')
  const addresses = [publication?.imageUrl, ...images.map(({mediaUrl}) => mediaUrl)].flatMap(
    (address) => address || [],
  )
  return addresses.length ? [...new Set(addresses)] : abilityGalleryFallback
}
