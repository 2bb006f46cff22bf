import type {VideoPlayer} from 'expo-video'

/** A phone plays with sound whenever it is told to. */
export const soundAfterTouch = (_player: VideoPlayer) => {}
