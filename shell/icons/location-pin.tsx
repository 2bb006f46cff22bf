import Svg, {Path} from 'react-native-svg'

const PIN =
  'M7.5 0C3.36 0 0 3.3 0 7.38 0 12.2 5.1 16.2 6.9 17.74a.92.92 0 0 0 1.2 0C9.9 16.2 15 12.2 15 7.38 15 3.3 11.64 0 7.5 0Z'
const HOLE = 'M7.5 4.7a2.7 2.7 0 1 0 0 5.4 2.7 2.7 0 0 0 0-5.4Z'

/** Its tip is in the middle of the lower edge. */
export function LocationPin({color, size = 15}: {color: string; size?: number}) {
  return (
    <Svg width={size} height={size * 1.2} viewBox="0 0 15 18">
      <Path d={PIN + HOLE} fill={color} fillRule="evenodd" />
    </Svg>
  )
}
