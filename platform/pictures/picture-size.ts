/** Fills any phone's screen. Larger pictures take minutes over a weak signal, and nobody sees the difference. */
export const LONGEST_SIDE = 2048
/** What every phone can still draw as it is: Android ends an app that tries it with more than 100 MB. */
export const LONGEST_DRAWN = 4096
