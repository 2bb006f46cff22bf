import {LinearGradient} from 'expo-linear-gradient'
import {StyleSheet} from 'react-native'

/** Darkens the picture a little, and more below, where white words stand on whatever the host shows. */
export const StageShade = () => (
  <LinearGradient
    colors={['rgba(0, 0, 0, 0.14)', 'rgba(0, 0, 0, 0.14)', 'rgba(0, 0, 0, 0.56)']}
    locations={[0, 0.55, 1]}
    style={styles.shade}
  />
)

const styles = StyleSheet.create({shade: {...StyleSheet.absoluteFill, pointerEvents: 'none'}})
