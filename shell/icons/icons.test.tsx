/*
 * Checks the icons from drawing to screen: the built-in glyphs, the registry that server drawings
 * join, the path check and the server's choice of icons. Most tests render and then search the
 * JSON of the native tree. The registry lives as long as the module, so a name registered in one
 * test is still there in the next; new tests need names of their own.
 */
import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, render, renderHook, screen, waitFor} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'
import {Text} from 'react-native'
import {fetchAppIconConfig} from '@/api/icon-config'
import type {IconDrawing} from '@/api/schema/icon-config'
import * as glyphs from './glyphs'
import {isPathData} from './path-data'
import {ICONS, isSymbolName, registerDynamicIcons} from './registry'
import {SymbolView} from './symbol-view'
import {resolveAppIcon, useAppIconOverrides} from './use-app-icon-overrides'

// Replaces the fetch with a mock, so no test here reaches the network.
jest.mock('@/api/icon-config')

/** What reaches the device's SVG views: their type, the drawing data and the sizes. */
const drawn = () => JSON.stringify(screen.toJSON())
const draw = (element: React.ReactElement) => {
  render(element)
  return drawn()
}
/**
 * Has no viewBox, so these drawings use the 24 by 24 fallback.
 */
const line = (d: string): IconDrawing => ({elements: [{d, stroke: 'currentColor'}]})

test('every glyph draws in its size, and every built-in name has one', () => {
  // Functions are compared by identity, so a registered icon that isn't exported from glyphs fails
  // here.
  expect(Object.values(glyphs)).toEqual(expect.arrayContaining([...ICONS.values()]))
  for (const Glyph of Object.values(glyphs)) {
    const markup = draw(<Glyph size={18} color="#123456" />)
    expect(markup).toContain('"bbWidth":18,"bbHeight":18')
    expect(markup).toMatch(/RNSVG(Path|Rect|Circle)/)
  }
})

test('an outline takes the given width, the fixed lines of a filled glyph keep theirs', () => {
  expect(draw(<glyphs.KeyboardIcon strokeWidth={3} />)).toContain('"strokeWidth":3')
  expect(draw(<glyphs.LockSolid strokeWidth={3} />)).toContain('"strokeWidth":1.5')
  expect(draw(<glyphs.Check strokeWidth={undefined} />)).toContain('"strokeWidth":1.5')
})

test('an unknown name keeps its place free or shows the fallback', () => {
  render(<SymbolView name="village.mill" size={21} />)
  expect(screen.root).toHaveStyle({width: 21, height: 21})
  render(<SymbolView name="village.mill" fallback={<Text>?</Text>} />)
  expect(screen.getByText('?')).toBeOnTheScreen()
})

test('a server icon appears where its name is already on screen, and stays as it is', () => {
  render(<SymbolView name="village.well" />)
  act(() => registerDynamicIcons({'village.well': line('M1 1h9'), 'star.fill': line('M2 2h9')}))
  expect(drawn()).toContain('M1 1h9')
  // The first drawing registered under a name stays, even when another arrives.
  act(() => registerDynamicIcons({'village.well': line('M3 3h9')}))
  expect(drawn()).toContain('M1 1h9')
  // A built-in name can't be taken over by the server either.
  expect(draw(<SymbolView name="star.fill" />)).not.toContain('M2 2h9')
})

test('a slip in a server icon costs no more than its own shape', () => {
  const assets = {
    'bad.empty': {elements: []},
    'bad.none': null,
    'bad.shapes': {
      viewBox: '0 0 wide',
      elements: [
        null,
        {d: 'M1 1 L'},
        {t: 'r', w: 'wide', h: 2},
        {t: 'r', x: 3, w: 4, h: 5, sw: 'thick'},
        {d: 'M7 7v7', lc: 'constructor', stroke: 8},
      ],
    },
  }
  // The cast lets through data that the types forbid, as a server might send it.
  registerDynamicIcons(assets as never)
  expect(['bad.empty', 'bad.none', 'bad.shapes'].filter(isSymbolName)).toEqual(['bad.shapes'])
  const markup = draw(<SymbolView name="bad.shapes" />)
  expect(markup).toContain('"vbWidth":24')
  // Two of five shapes remain. A bad stroke width or line cap costs only that setting, and
  // "constructor" is there because plain objects inherit that key.
  expect(markup.match(/"type":"RNSVG(Path|Rect)"/g)).toEqual(['"type":"RNSVGRect"', '"type":"RNSVGPath"'])
})

test.each([
  ['M1 2', true],
  [' m1,2 3-4.5.5e1 6 z M0 0H1V2', true],
  ['M0 0a1 1 0 01 2 2A1,1,0,0,1,5,5', true],
  ['M0 0C1 1 2 2 3 3 4 4 5 5 6 6', true],
  ['', false],
  ['L1 1', false],
  ['M1', false],
  ['M0 0 L1 1 2', false],
  ['M0 0z1 1', false],
  ['M0 0a1 1 0 2 1 2 2', false],
  ['M0,,0', false],
  ['M0 0 1e99 1', false],
  ['M0 0\u00a0', false],
  ['M0 0 NaN 1', false],
])('path data %j can be drawn: %s', (text, valid) => expect(isPathData(text)).toBe(valid))

test('the server chooses among registered icons, new ones included', async () => {
  const fetched = jest.mocked(fetchAppIconConfig)
  const icons = {
    'settings.help': 'village.bell',
    'tab.index': 'house.fill',
    'tab.profile': 'nobody',
    'tab.activity': 7 as never,
  }
  fetched.mockResolvedValueOnce({icons})
  const client = new QueryClient()
  const {result} = renderHook(
    () => {
      const overrides = useAppIconOverrides()
      return [
        resolveAppIcon(overrides, 'settings.help', 'questionmark.circle.fill'),
        resolveAppIcon(overrides, 'tab.index', 'star.filled'),
        resolveAppIcon(overrides, 'tab.profile', 'person.crop.circle.fill'),
        resolveAppIcon(overrides, 'tab.activity', 'circlebadge.2.fill'),
      ]
    },
    {
      wrapper: ({children}: PropsWithChildren) => (
        <QueryClientProvider client={client}>{children}</QueryClientProvider>
      ),
    },
  )
  const others = ['person.crop.circle.fill', 'circlebadge.2.fill']
  // Until the reply comes, each place shows its default. An unregistered name and a number keep
  // theirs afterwards too.
  expect(result.current).toEqual(['questionmark.circle.fill', 'star.filled', ...others])
  await waitFor(() => expect(result.current).toEqual(['questionmark.circle.fill', 'house.fill', ...others]))

  // The same choices again, now with the drawing that was missing.
  fetched.mockResolvedValueOnce({icons: {...icons}, assets: {'village.bell': line('M5 5h5')}})
  // The choices are equal to the earlier ones, so only the newly registered drawing can bring
  // about the change.
  await act(() => client.refetchQueries())
  await waitFor(() => expect(result.current).toEqual(['village.bell', 'house.fill', ...others]))
  // Drops the cached queries along with their clean-up timers, which could otherwise keep Jest
  // waiting.
  client.clear()
})
