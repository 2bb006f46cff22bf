/*
 * Picks the accent and the panel colour by the theme's dark flag, the panel being translucent so
 * that the background shows through it; the folder icon is filled with the same accent.
 */
import Svg, {Path} from 'react-native-svg'
import {useAppTheme} from '@/shell/theme'

/** The colours of the editors for services and categories. */
export function useEditorColors() {
  const {isDark} = useAppTheme()
  return {
    accent: isDark ? '#0A84FF' : '#007AFF',
    panel: isDark ? 'rgba(255, 255, 255, 0.08)' : 'rgba(255, 255, 255, 0.78)',
  }
}

const FOLDER =
  'M3 6.5A2.5 2.5 0 0 1 5.5 4h3.9c.66 0 1.3.26 1.77.73L12.4 6h6.1A2.5 2.5 0 0 1 21 8.5v9a2.5 2.5 0 0 1-2.5 2.5h-13A2.5 2.5 0 0 1 3 17.5z'

export function CategoryIcon() {
  const {accent} = useEditorColors()
  return (
    <Svg width={30} height={30} viewBox="0 0 24 24">
      <Path d={FOLDER} fill={accent} />
    </Svg>
  )
}
