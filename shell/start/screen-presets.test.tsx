/*
 * Draws small routers with the real presets and looks at what comes out, as the options alone
 * don't show what the navigator makes of them. One test goes through the routes of all three stack
 * groups, the other follows a sheet's height.
 */
import {fireEvent, screen} from '@testing-library/react-native'
import {Stack} from 'expo-router'
import {renderRouter} from 'expo-router/testing-library'
import {Text, View} from 'react-native'
import {openRoutes, signedInRoutes, signedOutRoutes} from './route-table'
import {nativeFormSheetScreenOptions, nativeStackScreenOptions} from './screen-presets'
import {sheetLayout} from './sheet-frame'

jest.mock('expo-router/build/testing-library/mocks', () => ({}))
// The string becomes an element of that name, which can then be found by its type.
jest.mock('@/shell/looks/blurred-backdrop', () => ({BlurredBackdrop: 'BlurredBackdrop'}))

const drawsBackground = ({options}: (typeof openRoutes)[number]) => {
  const layout = () => (
    <Stack screenOptions={nativeStackScreenOptions}>
      <Stack.Screen name="index" options={options} />
    </Stack>
  )
  renderRouter({_layout: layout, index: () => null})
  const backgrounds = screen.UNSAFE_queryAllByType('BlurredBackdrop' as never)
  // The next route must start from an empty screen.
  screen.unmount()
  return backgrounds.length > 0
}

test('only a page with a header draws its background', () => {
  const routes = [...signedOutRoutes, ...signedInRoutes, ...openRoutes]
  // Sheets count as pages without a header, because their preset clears the background.
  const hasHeader = ({options}: (typeof routes)[number]) =>
    options?.headerShown !== false && options?.presentation !== 'formSheet'
  const names = (chosen: typeof routes) => chosen.map(({name}) => name)
  // Comparing names and not counts shows which route went wrong.
  expect(names(routes.filter(drawsBackground))).toEqual(names(routes.filter(hasHeader)))
})

test("a sheet's page ends where the screen does, until it is drawn up", () => {
  const options = {...nativeFormSheetScreenOptions, sheetAllowedDetents: [0.45, 0.9]}
  const layout = () => (
    <Stack screenLayout={sheetLayout}>
      <Stack.Screen name="index" options={options} />
    </Stack>
  )
  renderRouter({_layout: layout, index: () => <Text>页尾</Text>})
  const heights = () => screen.UNSAFE_getAllByType(View).map(({props}) => props.style?.height)
  // It opens at 0.45 and can reach 0.9, so the page has half of the full height.
  expect(heights()).toContain('50%')
  // Index 1 is the detent 0.9, the highest, which makes 100%.
  fireEvent(screen.getByText('页尾'), 'sheetDetentChanged', {nativeEvent: {index: 1, isStable: true}})
  expect(heights()).toContain('100%')
})
