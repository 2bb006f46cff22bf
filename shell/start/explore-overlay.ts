import {create} from 'zustand'

type ExploreOverlay = {detailOpen: boolean; setDetailOpen: (open: boolean) => void}

/** Whether a card of the explore tab is open full screen; the tab bar hides meanwhile. */
export const useExploreOverlay = create<ExploreOverlay>((set) => ({
  detailOpen: false,
  setDetailOpen: (detailOpen) => set({detailOpen}),
}))
