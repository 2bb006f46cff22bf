/*
 * Renders the provider's map over a mocked view that notes its draws and camera moves in
 * `mockCalls`, while `told` gathers what the callbacks hear. The steps of the one test build on
 * each other: layout, load, a drag with a pause in it, then a new centre.
 */
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {type Ref, useImperativeHandle} from 'react'
import {View} from 'react-native'
import type {MapAreaProps} from './drawn-map'
import {MapArea} from './map'

const mockCalls: string[] = []

function MockMapView({ref, ...props}: {ref?: Ref<object>}) {
  mockCalls.push('drawn')
  useImperativeHandle(ref, () => ({
    moveCamera: async ({target}: {target: {latitude: number}}) =>
      void mockCalls.push(`camera ${target.latitude}`),
  }))
  return <View testID="map" {...props} />
}

// Jest lifts these above the imports, and lets a factory use the file's variables only if their
// names start with `mock`.
jest.mock('expo', () => ({requireOptionalNativeModule: () => ({isNativeSDKConfigured: () => true})}))
jest.mock('expo-gaode-map', () => ({
  __esModule: true,
  default: {setPrivacyConfig: () => mockCalls.push('agreed')},
  MapView: MockMapView,
  MapType: {Standard: 1},
}))

test('the map is drawn once its terms are agreed to, and tells of moves by hand alone', async () => {
  const told: string[] = []
  const props: MapAreaProps = {
    center: {latitude: 37, longitude: 113},
    zoom: 12,
    spinnerColor: '#000000',
    findPlaces: async () => [],
    onMove: () => void told.push('moves'),
    onRest: ({latitude}) => void told.push(`rests at ${latitude}`),
  }
  render(<MapArea {...props} />)
  fireEvent(screen.root, 'layout')
  expect(mockCalls.slice(0, 2)).toEqual(['agreed', 'drawn'])

  const map = screen.getByTestId('map')
  const idle = (latitude: number) =>
    fireEvent(map, 'cameraIdle', {nativeEvent: {cameraPosition: {target: {latitude, longitude: 113}}}})
  await act(async () => void fireEvent(map, 'load'))
  // No finger has touched the map yet, so this move is not told.
  fireEvent(map, 'cameraMove')
  expect(mockCalls).toContain('camera 37')
  expect(told).toEqual(['rests at 37'])

  // What follows from the app's own move is no second rest.
  idle(37.0001)
  const fingers = (...touches: object[]) => ({nativeEvent: {touches}})
  fireEvent(screen.root, 'touchStart', fingers({}))
  fireEvent(map, 'cameraMove')
  // The move cleared `restsAt`, so lifting the finger settles nothing while the map glides.
  fireEvent(screen.root, 'touchEnd', fingers())
  // A second finger stops the glide and drags on.
  fireEvent(screen.root, 'touchStart', fingers({}))
  // With a finger down 37.5 is only kept, and the next move clears it before it is told.
  idle(37.5)
  fireEvent(map, 'cameraMove')
  fireEvent(screen.root, 'touchEnd', fingers())
  idle(38)
  expect(told.slice(1)).toEqual(['moves', 'moves', 'rests at 38'])

  screen.rerender(<MapArea {...props} center={{latitude: 39, longitude: 113}} />)
  await act(async () => {})
  expect(told.at(-1)).toBe('rests at 39')
})
