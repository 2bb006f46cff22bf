/*
 * Draws a line icon of a tractor, two wheels and a body, in strokes of the given colour; the fixed
 * view box lets the same shapes scale to the size passed in.
 */
import Svg, {Circle, Path} from 'react-native-svg'

export function TractorIcon({size = 24, color}: {size?: number; color: string}) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" stroke={color} strokeWidth={1.5}>
      <Circle cx={7.5} cy={16} r={4.5} />
      <Circle cx={7.5} cy={16} r={1} />
      <Circle cx={18.5} cy={18} r={2.5} />
      <Path d="M4.5 12.5V5h7l2 6h6.5c.6 0 1 .4 1 1v4" strokeLinecap="round" strokeLinejoin="round" />
      <Path d="M12 16.5h4M17 11V6.5M8.5 5v4" strokeLinecap="round" />
    </Svg>
  )
}
