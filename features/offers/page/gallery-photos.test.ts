/*
 * Checks the order of an offer's photos, that a cover repeated among them shows once, that an
 * empty cover is dropped, and that films alone lead to the fallback pictures.
 */
import {abilityGalleryFallback, abilityGalleryPhotos} from './gallery-photos'

const image = (mediaUrl: string) => ({mediaType: 'image' as const, mediaUrl})
const video = {mediaType: 'video' as const, mediaUrl: 'film'}

test.each([
  [
    'the cover first, each photo once',
    {imageUrl: 'b', mediaItems: [image('a'), video, image('b')]},
    ['b', 'a'],
  ],
  ['no empty cover', {imageUrl: '', mediaItems: [image('a')]}, ['a']],
  ['films alone are no photos', {mediaItems: [video]}, abilityGalleryFallback],
])('%s', (_, publication, photos) => expect(abilityGalleryPhotos(publication)).toEqual(photos))
