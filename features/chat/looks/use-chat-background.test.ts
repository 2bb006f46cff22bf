/*
 * Tests the stored chat look through the real store, with the file functions replaced by those of
 * a test device. Each test writes a settings file, has the store read it as after a restart, and
 * then checks the state or the files left behind. The store is shared by all tests, so startWith
 * has to reset it first.
 */
import {documentFile, fileInfo, listFolder, readText, writeFile} from '@/platform/storage/files'
import {bubbleLookOf, useChatBackground} from './use-chat-background'

// Jest lifts this call above the imports, so the store already gets the replacement when it loads.
jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))

const settings = documentFile('chat-background.txt')
const picture = {uri: 'file:///cache/picked.jpg', size: 3}
/**
 * Has to be called anew after each change: the store replaces its state, and an object taken
 * earlier keeps the old values.
 */
const look = () => useChatBackground.getState()

/** As the app does. */
function startWith(text: string) {
  writeFile(settings, text)
  // The second argument replaces the whole state instead of merging, so nothing chosen before can
  // pass for something read from the file.
  useChatBackground.setState(useChatBackground.getInitialState(), true)
  look().hydrate()
  return look()
}

// Three bytes match the size that picture claims. An empty file would be refused as a picture.
beforeEach(() => {
  writeFile(picture.uri, 'jpg')
  writeFile(documentFile('chat-wallpaper-own.jpg'), 'jpg')
})

// Numbers are clamped, 0.1 to 0.25 and 7 to 1, while a wrong type falls back for that field alone.
// The name with ../ is refused by its form, the gone one because it has no file.
test.each([
  [' forest\n', {selected: 'forest', headerBlurOpacity: 0.8}],
  ['custom', {selected: 'default'}],
  ['{"selected":"clo', {selected: 'default'}],
  ['{"selected":"custom","customImage":"chat-wallpaper-gone.jpg"}', {selected: 'default'}],
  ['{"selected":"custom","customImage":"../chat-wallpaper-own.jpg"}', {selected: 'default'}],
  [
    '{"selected":"clouds","customImage":"chat-wallpaper-own.jpg"}',
    {selected: 'clouds', customImage: 'chat-wallpaper-own.jpg'},
  ],
  [
    '{"headerBlurOpacity":0.92,"bubbleOpacity":0.1,"bubbleStyle":"neon","headerLiquidGlassEnabled":"true"}',
    {headerBlurOpacity: 0.9, bubbleOpacity: 0.25, bubbleStyle: undefined, headerLiquidGlassEnabled: false},
  ],
  ['{"headerBlurOpacity":7,"bubbleOpacity":"1"}', {headerBlurOpacity: 1, bubbleOpacity: undefined}],
])('a file with %s is read as far as it makes sense', (text, read) => {
  expect(startWith(text)).toMatchObject(read)
})

test('every choice stays over a restart, whatever is chosen after it', async () => {
  startWith('default')
  await look().setHeaderLiquidGlassEnabled(true)
  await look().saveCustomImageFile(picture)
  await look().select('clouds')
  await look().setBubbleOpacity(0.4)
  await look().select('custom')
  const {customImage} = look()
  expect(startWith(readText(settings))).toMatchObject({
    selected: 'custom',
    customImage,
    bubbleOpacity: 0.4,
    headerLiquidGlassEnabled: true,
  })
})

test('a new picture takes the place of the last one, which stays when the new one is of no use', async () => {
  startWith('{"selected":"custom","customImage":"chat-wallpaper-own.jpg"}')
  // One byte over the limit of 20 * 1024 * 1024 = 20971520, so it fails before anything is copied.
  // The next one passes the size check and fails in the copy.
  await expect(look().saveCustomImageFile({...picture, size: 20971521})).rejects.toThrow('体积过大')
  await expect(look().saveCustomImageFile({uri: 'file:///cache/gone.jpg', size: 3})).rejects.toThrow()
  expect(look().customImage).toBe('chat-wallpaper-own.jpg')
  await look().saveCustomImageFile(picture)
  expect(fileInfo(documentFile('chat-wallpaper-own.jpg'))).toBeUndefined()
  expect(listFolder('file:///document').filter((name) => name.endsWith('.jpg'))).toContain(look().customImage)
})

// The frosted choice is stored all the same, and shows as soon as a wallpaper is selected.
test('without a picture to show through, bubbles are solid', async () => {
  startWith('default')
  await look().setBubbleStyle('frosted')
  expect(bubbleLookOf(look())).toMatchObject({material: 'solid', opacity: 0.82, shape: 'rounded'})
  await look().select('forest')
  expect(bubbleLookOf(look())).toMatchObject({material: 'frosted', opacity: 0.52})
})
