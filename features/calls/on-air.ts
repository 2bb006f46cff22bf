import {create} from 'zustand'
import {onAccountChange} from '@/api/session'

/** Whether this person hosts a live room. That counts as being in a call: nothing rings into a broadcast. */
export const useOnAir = create<{isHosting: boolean}>(() => ({isHosting: false}))

onAccountChange(() => useOnAir.setState({isHosting: false}))
