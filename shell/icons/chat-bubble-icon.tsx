/*
 * Draws an outlined bubble as one path on a 24 by 24 grid, so the line grows with the size: at 48
 * the 1.8 stroke comes out 3.6 wide.
 */
import Svg, {Path} from 'react-native-svg'

const BUBBLE =
  'M12 4C16.5 4 20 7.3 20 11.5C20 15.5 16.5 18.5 12 18.5C10.5 18.5 9.5 18.5 8.5 18.5C7.2 18.5 6.2 19 5.5 18.8C4.4 18.2 4 17.2 4 16C4 14.5 4 13 4 11.5C4 7.3 7.5 4 12 4Z'

/** Marks what the assistant helps with. */
export function ChatBubbleIcon({size = 22, color = '#1A1A1A'}: {size?: number; color?: string}) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" role="img">
      <Path
        d={BUBBLE}
        fill="none"
        stroke={color}
        strokeWidth={1.8}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  )
}
