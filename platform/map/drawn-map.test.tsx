/*
 * Renders the map with no native module, and expects a found place's name on screen and a rest at
 * the given centre.
 */
import {fireEvent, render, screen} from '@testing-library/react-native'
import {MapArea} from './map'

jest.mock('expo', () => ({requireOptionalNativeModule: () => null}))

test('a phone without the map of a provider draws its own', async () => {
  const center = {latitude: 37.6, longitude: 113.7}
  const onRest = jest.fn()
  render(
    <MapArea
      center={center}
      zoom={13}
      spinnerColor="#000000"
      findPlaces={async () => [{id: 'v1', name: '大寨村', ...center}]}
      onMove={() => {}}
      onRest={onRest}
    />,
  )
  // Until it has a size, the map neither looks for places nor rests.
  fireEvent(screen.root, 'layout', {nativeEvent: {layout: {width: 360, height: 400}}})
  await screen.findByText('大寨村', {includeHiddenElements: true})
  expect(onRest).toHaveBeenCalledWith(center)
})
