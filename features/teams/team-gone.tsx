/*
 * Fills the page with a short notice that the team is missing or dissolved, and offers a button
 * that goes back.
 */
import {StyleSheet, Text, View} from 'react-native'
import {Button} from '@/shell/button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {type, useAppTheme} from '@/shell/theme'
import {useGoBack} from '@/shell/use-go-back'

/** Stands where a team was that the person doesn't belong to, or no longer. */
export function TeamGone() {
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  return (
    <View style={styles.page}>
      <SymbolView name="person.3" size={46} tintColor={colors.tertiaryText} />
      <Text style={[type(18, '600'), {color: colors.text}]}>团队不存在或已解散</Text>
      <Button soft label="返回" onPress={goBack} style={styles.back} />
    </View>
  )
}

/**
 * Grows to centre the notice in the space there is, and keeps 320 in height where the parent gives
 * it none to grow into.
 */
const styles = StyleSheet.create({
  page: {flexGrow: 1, minHeight: 320, alignItems: 'center', justifyContent: 'center', gap: 14},
  back: {minWidth: 128},
})
