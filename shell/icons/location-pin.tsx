import {StyleSheet, View} from 'react-native'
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

/** Stands over a map, its tip on the middle. By its edge it is seen on a dark one, too. */
export function MapPin({color = '#111111', size}: {color?: string; size: number}) {
  return (
    <View pointerEvents="none" style={styles.place}>
      <Svg width={size} height={size * 1.2} viewBox="0 0 15 18" style={styles.pin}>
        <Path d={PIN} fill="#FFFFFF" stroke="#FFFFFF" strokeWidth={2} />
        <Path d={PIN + HOLE} fill={color} fillRule="evenodd" />
      </Svg>
    </View>
  )
}

const styles = StyleSheet.create({
  place: {position: 'absolute', left: 0, right: 0, bottom: '50%', alignItems: 'center'},
  pin: {overflow: 'visible'},
})
