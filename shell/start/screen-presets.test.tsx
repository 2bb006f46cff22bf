import {screen} from '@testing-library/react-native'
import {Stack} from 'expo-router'
import {renderRouter} from 'expo-router/testing-library'
import {openRoutes, signedInRoutes, signedOutRoutes} from './route-table'
import {nativeStackScreenOptions} from './screen-presets'

jest.mock('expo-router/build/testing-library/mocks', () => ({}))
jest.mock('@/shell/blurred-backdrop', () => ({BlurredBackdrop: 'BlurredBackdrop'}))

const drawsBackground = ({options}: (typeof openRoutes)[number]) => {
  const layout = () => (
    <Stack screenOptions={nativeStackScreenOptions}>
      <Stack.Screen name="index" options={options} />
    </Stack>
  )
  renderRouter({_layout: layout, index: () => null})
  const backgrounds = screen.UNSAFE_queryAllByType('BlurredBackdrop' as never)
  screen.unmount()
  return backgrounds.length > 0
}

test('only a page with a header draws its background', () => {
  const routes = [...signedOutRoutes, ...signedInRoutes, ...openRoutes]
  const hasHeader = ({options}: (typeof routes)[number]) =>
    options?.headerShown !== false && options?.presentation !== 'formSheet'
  const names = (chosen: typeof routes) => chosen.map(({name}) => name)
  expect(names(routes.filter(drawsBackground))).toEqual(names(routes.filter(hasHeader)))
})
