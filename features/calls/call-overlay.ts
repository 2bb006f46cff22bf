import {create} from 'zustand'
import type {CallSession} from '@/api/schema/call'
import {onAccountChange} from '@/api/session'

type CallOverlay = {
  call?: CallSession
  peerName: string
  avatarUrl?: string
  /** Does nothing while there is another call. */
  open: (call: CallSession, peerName?: string, avatarUrl?: string) => void
  /** Does nothing when another call is shown. */
  close: (callId: string) => void
}

/** The one call that this person has. */
export const useCallOverlay = create<CallOverlay>((set, get) => ({
  peerName: '对方',
  open(call, peerName = '对方', avatarUrl = undefined) {
    if (!get().call) set({call, peerName, avatarUrl})
  },
  close(callId) {
    if (get().call?.id === callId) set({call: undefined})
  },
}))

onAccountChange(() => useCallOverlay.setState({call: undefined}))
