/*
 * Draws a circle of the given size that holds either a picture or one character. A uri goes to
 * PatientImage, which tries again when the connection returns; without one, the label supplies the
 * character.
 */
import {type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {PatientImage} from './patient-image'

type UserAvatarProps = {
  uri?: string | null
  label?: string
  size?: number
  backgroundColor?: string
  textColor?: string
  borderColor?: string
  borderWidth?: number
  style?: StyleProp<ViewStyle>
}

/** A person's picture in a circle, or the first character of the name. */
export function UserAvatar({
  uri,
  label = '我',
  size = 36,
  backgroundColor = '#F0F1F3',
  textColor = '#171717',
  borderColor,
  borderWidth = 0,
  style,
}: UserAvatarProps) {
  // Half the size as radius makes the circle. The caller's style is applied after these values and
  // can override them.
  const circle = {
    width: size,
    height: size,
    borderRadius: size / 2,
    backgroundColor,
    borderColor,
    borderWidth,
  }
  // An empty uri counts as none. Spreading the label splits it by code points, so an emoji is not
  // cut into half a surrogate pair. The character ignores the system's text size, as the circle
  // does not grow with it: size 38 gives 15, and small circles stop at 12.
  return (
    <View style={[styles.circle, circle, style]}>
      {uri ? (
        <PatientImage source={uri} contentFit="cover" style={styles.picture} />
      ) : (
        <Text
          numberOfLines={1}
          allowFontScaling={false}
          style={[styles.character, {color: textColor, fontSize: Math.max(12, Math.round(size * 0.4))}]}
        >
          {[...label][0]}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  circle: {alignItems: 'center', justifyContent: 'center', overflow: 'hidden'},
  picture: {width: '100%', height: '100%'},
  character: {fontWeight: '800'},
})
