/*
 * Checks the pure calculations behind a gallery: the size of a slide, the order of slides, the
 * matching page in the preview and the page at which a strip rests.
 */
import {type GallerySlide, gallerySlides, pageAt, previewPageOf, slideSize} from './gallery-slides'

// A window of 390 leaves 358, and 358 × 1.18 gives 422 with a card. At 320 the card's 340 is
// raised to 390; at 800 its 906 is cut to 520. A window of 200 still gets the least width, 240.
test.each([
  [320, true, 288, 390],
  [320, false, 288, 220],
  [390, true, 358, 422],
  [390, false, 358, 258],
  [800, true, 768, 520],
  [800, false, 768, 440],
  [200, false, 240, 220],
])('on a window %i wide, card: %s', (window, hasCard, width, height) =>
  expect(slideSize(window, hasCard)).toEqual({width, height}),
)

test('the preview counts the pictures only', () => {
  const slides = gallerySlides(
    [
      {type: 'video', uri: 'a.mp4'},
      {type: 'image', uri: 'a.jpg'},
      {type: 'image', uri: 'b.jpg'},
    ],
    'a.jpg',
    true,
  )
  expect(slides.map(({kind}) => kind)).toEqual(['card', 'video', 'image', 'image'])
  // The video shares page 1 with the picture after it, because only what stands before a position
  // is counted.
  expect(slides.map((_slide, position) => previewPageOf(slides, position))).toEqual([0, 1, 1, 2])
})

test.each<[boolean, GallerySlide[]]>([
  [true, [{kind: 'card'}]],
  [false, [{kind: 'image', picture: 'cover.jpg'}]],
])('without media, card: %s', (hasCard, expected) =>
  expect(gallerySlides([], 'cover.jpg', hasCard)).toEqual(expected),
)

// With slides of 358 the page turns at 179. An offset of 5000 would be page 14 and is held at the
// last, 3.
test.each([
  [-40, 0],
  [178, 0],
  [180, 1],
  [5000, 3],
])('a strip of four that rests at %i', (offset, page) => expect(pageAt(offset, 358, 4)).toBe(page))
