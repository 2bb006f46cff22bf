/*
 * Shows a centred title and detail with an optional button. The job screen returns it in place of
 * the page for an unusable link, while loading and after a failed load; of these, the failed load
 * passes an `action`, to fetch again.
 */
import {StyleSheet, Text, View} from 'react-native'
import {Button} from '@/shell/button'
import {useAppTheme} from '@/shell/theme'

type MessageStateProps = {title: string; detail: string; action?: {label: string; press: () => void}}

/** Stands in for the whole page while there is nothing to show. */
export function MessageState({title, detail, action}: MessageStateProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.screen, {backgroundColor: colors.background}]}>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        {title}
      </Text>
      <Text selectable style={[styles.detail, {color: colors.secondaryText}]}>
        {detail}
      </Text>
      {action && <Button label={action.label} onPress={action.press} style={styles.button} />}
    </View>
  )
}

/**
 * `flex: 1` makes the message fill its parent, so it is centred in the page when that parent has a
 * height of its own.
 */
const styles = StyleSheet.create({
  screen: {flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32, gap: 12},
  title: {fontSize: 22, lineHeight: 30, fontWeight: '800', textAlign: 'center'},
  detail: {fontSize: 17, lineHeight: 26, textAlign: 'center'},
  button: {minHeight: 48, minWidth: 160, marginTop: 12, paddingHorizontal: 24, borderRadius: 24},
})
