/*
 * Runs the shader text for phones on a surface of 8 by 8 pixels filled with a single colour, and
 * compares one pixel that comes out with the expected numbers. Colours go in and come back as 0 to
 * 255.
 */
import {TextDecoder} from 'node:util'
import CanvasKitInit from 'canvaskit-wasm/bin/full/canvaskit'
import {type Look, lookValues, SKIA_LOOK} from './look-shader'

/** The colour that a phone draws for another one, by the same engine in software. */
async function drawn(color: [red: number, green: number, blue: number], look: Look) {
  // The one of phones knows no UTF-16.
  Object.defineProperty(globalThis, 'TextDecoder', {value: TextDecoder})
  const kit = await CanvasKitInit()
  const effect = kit.RuntimeEffect.Make(SKIA_LOOK, (fault) => console.error(fault))!
  const values: Record<string, readonly number[]> = {size: [8, 8], ...lookValues(look)}
  // Skia takes the uniforms as one flat list in the order the shader declares them, so they are
  // looked up by name.
  const uniforms = Array.from(
    {length: effect.getUniformCount()},
    (_, at) => values[effect.getUniformName(at)]!,
  )
  const film = kit.Shader.MakeColor(kit.Color(...color), kit.ColorSpace.SRGB)
  const surface = kit.MakeSurface(8, 8)!
  const brush = new kit.Paint()
  brush.setShader(effect.makeShaderWithChildren(uniforms.flat(), [film]))
  surface.getCanvas().drawPaint(brush)
  const image = surface.makeImageSnapshot()
  const pixels = image.readPixels(4, 4, {
    width: 1,
    height: 1,
    colorType: kit.ColorType.RGBA_8888,
    alphaType: kit.AlphaType.Opaque,
    colorSpace: kit.ColorSpace.SRGB,
  })
  return [...pixels!.slice(0, 3)]
}

/**
 * Each colour becomes 1 minus itself: 200 turns into 55, since 255 - 200 = 55.
 */
const INVERTED = [-1, 0, 0, 0, 1, 0, -1, 0, 0, 1, 0, 0, -1, 0, 1, 0, 0, 0, 1, 0]
/**
 * Blue takes its value from red, red becomes 0 and green stays.
 */
const RED_TO_BLUE = [0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 1, 0]

test('phones draw colours through the matrix, and leave what is no skin as it is', async () => {
  const brick = [200, 40, 10] as const
  expect(await drawn([...brick], {})).toEqual(brick)
  expect(await drawn([...brick], {matrix: INVERTED})).toEqual([55, 215, 245])
  expect(await drawn([...brick], {matrix: RED_TO_BLUE})).toEqual([0, 40, 200])
  expect(await drawn([20, 90, 200], {beauty: {rosy: 100}})).toEqual([20, 90, 200])
  // This one counts fully as skin, so red gains 0.07 of 255, about 18, and ends near 218.
  const [red = 0] = await drawn([200, 150, 120], {beauty: {rosy: 100}})
  expect(red).toBeGreaterThan(210)
})
