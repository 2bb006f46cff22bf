/*
 * Sends a file address through a real navigation and checks that the page reads it back unchanged.
 */
import {router, useLocalSearchParams} from 'expo-router'
import {act, renderRouter, screen} from 'expo-router/testing-library'
import {Text} from 'react-native'
import {addressParam} from './address-param'

const Page = () => <Text>{useLocalSearchParams<{uri: string}>().uri}</Text>

test('a photo whose name has signs of an address arrives under its own', async () => {
  // Decoded once too often, this would end in "100%#.jpg" and the page would show another name.
  const photo = 'file:///DCIM/100%25%23.jpg'
  renderRouter({index: () => null, page: Page}, {initialUrl: '/'})
  await act(async () => router.replace({pathname: '/page' as never, params: {uri: addressParam(photo)}}))
  expect(screen.getByText(photo)).toBeVisible()
})
