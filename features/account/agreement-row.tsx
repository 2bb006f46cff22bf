/*
 * Draws the agreement line of the sign-in as one checkbox, with the box and the words in a single
 * pressable row. The row keeps no state of its own, so tick and colours follow the `agreed` it is
 * given.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {loginColors} from './login-colors'

/**
 * A press reports the opposite of `agreed` and changes nothing here. The tick appears only when
 * the parent passes the new value back.
 */
export function AgreementRow({agreed, onChange}: {agreed: boolean; onChange: (agreed: boolean) => void}) {
  return (
    <Pressable
      accessibilityRole="checkbox"
      aria-checked={agreed}
      onPress={() => onChange(!agreed)}
      style={styles.row}
    >
      <View style={[styles.box, agreed && styles.ticked]}>
        {agreed && <SymbolView name="checkmark" size={15} tintColor="#FFFFFF" />}
      </View>
      <View style={styles.words}>
        <Text style={styles.text}>我已阅读并同意 </Text>
        <Text style={[styles.text, styles.title]}>《用户协议》</Text>
        <Text style={styles.text}> 和 </Text>
        <Text style={[styles.text, styles.title]}>《隐私政策》</Text>
      </View>
    </Pressable>
  )
}

/**
 * A radius of 11 is half of the 22 points of width and height, which makes the box a circle.
 */
const styles = StyleSheet.create({
  row: {minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8},
  box: {
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 1.5,
    borderColor: loginColors.unavailable,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ticked: {borderColor: loginColors.accent, backgroundColor: loginColors.accent},
  words: {flex: 1, flexDirection: 'row', flexWrap: 'wrap'},
  text: {fontSize: 14, lineHeight: 21, letterSpacing: -0.2, color: loginColors.secondaryText},
  title: {color: loginColors.accent},
})
