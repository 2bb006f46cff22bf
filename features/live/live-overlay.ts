import {create} from 'zustand'
import type {LiveConnection} from '@/api/schema/live'
import {onAccountChange} from '@/api/session'

export type LiveRole = 'host' | 'viewer'

type LiveOverlay = {
  /** Set and cleared together with the role. */
  connection?: LiveConnection
  role?: LiveRole
  minimized: boolean
  /** The session whose room can be seen. */
  shownId?: string
  /** The session that its host is ending on this phone. */
  endingId?: string
  open: (connection: LiveConnection, role: LiveRole) => void
  minimize: () => void
  restore: () => void
  close: () => void
}

const closed = {connection: undefined, role: undefined, minimized: false}

/** The one live room that is open, above every screen. */
export const useLiveOverlay = create<LiveOverlay>((set) => ({
  ...closed,
  open: (connection, role) => set({connection, role, minimized: false}),
  minimize: () => set({minimized: true}),
  restore: () => set({minimized: false}),
  close: () => set(closed),
}))

onAccountChange(() => useLiveOverlay.setState(closed))
