/*
 * Renders whole cards and checks which decorations appear, which words stand in for missing ones,
 * and what a two-finger change reports. The gesture test sends no touches: it catches the gesture
 * objects as they are made and calls their handlers by hand.
 */
import {act, render, screen} from '@testing-library/react-native'
import {Gesture, GestureHandlerRootView} from 'react-native-gesture-handler'
import type {CardFace} from './card-face'
import {PublicationCard} from './publication-card'

const words = {title: '帮忙收苹果 13800001234', amount: '', location: ''}
const stickerLabel = '贴纸，点按切换，长按移动'

/** Decorations have names only where they can be touched. */
const draw = (face: Partial<CardFace>) =>
  render(
    <GestureHandlerRootView>
      <PublicationCard {...words} card={{template: 'farm', ...face}} onSelectDecoration={() => {}} />
    </GestureHandlerRootView>,
  )

// The two booleans say whether the eyebrow and the sticker should be drawn. Defaults stay hidden,
// and for the eyebrow those of other palettes do too.
test.each<[string, Partial<CardFace>, boolean, boolean]>([
  ["somebody's own", {eyebrow: '一起忙秋收', sticker: 'apple'}, true, true],
  ["the template's own", {eyebrow: '田间好活', sticker: 'sprout'}, false, false],
  [
    "another palette's eyebrow, another template's sticker",
    {eyebrow: '邻里好事', sticker: 'truck'},
    false,
    true,
  ],
  ['none', {eyebrow: '', sticker: 'none'}, false, false],
])('decorations: %s', (_, face, eyebrow, sticker) => {
  draw({...face, palette: 'rose'})
  // An empty eyebrow leaves no text to search for, so a mark that the card doesn't show is looked
  // up instead.
  expect(screen.queryAllByText(face.eyebrow || '?')).toHaveLength(eyebrow ? 1 : 0)
  expect(screen.queryAllByLabelText(stickerLabel)).toHaveLength(sticker ? 1 : 0)
})

test('no phone number, and words for what is not known yet', () => {
  render(<PublicationCard {...words} card={{template: 'farm'}} />)
  expect(screen.getByText('帮忙收苹果')).toBeVisible()
  expect(screen.getByText('地点待确认')).toBeVisible()
  expect(screen.getByText('报酬待确认')).toBeVisible()
})

test('two fingers that pinch and turn make one change', async () => {
  // The spies must be in place before the render, which creates the gestures.
  const pinches = jest.spyOn(Gesture, 'Pinch')
  const rotations = jest.spyOn(Gesture, 'Rotation')
  const onTransform = jest.fn()
  render(
    <GestureHandlerRootView>
      <PublicationCard
        {...words}
        card={{template: 'farm', sticker: 'apple'}}
        selectedDecoration="sticker"
        onTransformDecoration={onTransform}
      />
    </GestureHandlerRootView>,
  )
  const pinch = pinches.mock.results[0]!.value.handlers
  const rotation = rotations.mock.results[0]!.value.handlers
  // Both gestures start before either ends, so the count of running ones goes 1, 2, 1, 0 and only
  // the last step reports.
  await act(async () => {
    pinch.onStart({})
    rotation.onStart({})
    pinch.onUpdate({scale: 5})
    rotation.onUpdate({rotation: (190 * Math.PI) / 180})
    pinch.onEnd({}, true)
    rotation.onEnd({}, true)
  })
  // The scale of 5 is clamped to 3. The sticker rests at 8 degrees, so 8 + 190 = 198, which wraps
  // to -162.
  expect(onTransform.mock.calls).toEqual([['sticker', expect.closeTo(-162), 3]])
})
