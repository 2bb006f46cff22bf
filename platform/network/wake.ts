import {requireOptionalNativeModule} from 'expo'
import {AppState} from 'react-native'

type Network = {addListener(event: 'onNetwork', listener: () => void): {remove(): void}}
const native = requireOptionalNativeModule<Network>('TolvaneNative')
// A phone tells whoever is the first to listen of the network that it has already. With this one nobody else is: what
// listens only until it is woken would be woken without end.
native?.addListener('onNetwork', () => {})

/** Tells when the app comes to the front, and when the device has found a network: the old lines may be dead. */
export function onWake(listener: () => void) {
  const app = AppState.addEventListener('change', (state) => {
    if (state === 'active') listener()
  })
  const network = native?.addListener('onNetwork', listener)
  return () => {
    app.remove()
    network?.remove()
  }
}
