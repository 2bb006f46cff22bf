import {AccessibilityInfo} from 'react-native'

/** Has a screen reader say what comes without a press, wherever its focus is. */
export const announce = (text: string) => AccessibilityInfo.announceForAccessibility(text)
