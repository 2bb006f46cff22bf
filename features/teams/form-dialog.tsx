/*
 * Draws a titled card with fields and one submit button in the middle of a dimmed window. It keeps
 * no state: the caller owns the values, decides when the dialog is open and reacts to the
 * callbacks. Title, note and button stay in place while the fields between them scroll.
 */
import type {ReactNode} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {Window} from '@/shell/windows/window'

type FormDialogProps = {
  open: boolean
  title: string
  /** What comes of it. */
  line?: string
  /**
   * Called by the window itself, by a tap on the shade and by the cross. The dialog doesn't hide
   * itself, so the caller has to set open to false.
   */
  onClose: () => void
  /** The button that sends what was written. */
  submitLabel: string
  onSubmit: () => void
  /**
   * Reaches the submit button alone. The fields and the ways to close still work meanwhile, so the
   * caller must cope with edits and closing during a request.
   */
  busy: boolean
  disabled?: boolean
  /** Stays in sight under the fields, however long they grow. */
  note?: string
  children: ReactNode
}

/** A few fields on a card over the dimmed page. */
export function FormDialog(props: FormDialogProps) {
  const {open, title, line, onClose, submitLabel, onSubmit, busy, disabled, note, children} = props
  const {colors, isDark} = useAppTheme()
  // The insets are added to a margin of 20, so an inset of 47 at the top keeps the card at least
  // 67 from the edge.
  const {top, bottom} = useSafeAreaInsets()
  return (
    <Window open={open} onClose={onClose} aria-label={title}>
      <View style={[styles.shade, {paddingTop: top + 20, paddingBottom: bottom + 20}]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="关闭弹层"
          onPress={onClose}
          style={StyleSheet.absoluteFill}
        />
        {/* Sets its lower padding itself, to nothing without a keyboard. */}
        <KeyboardAvoidingView behavior="padding" pointerEvents="box-none" style={styles.place}>
          <View
            accessibilityViewIsModal
            style={[styles.card, {backgroundColor: isDark ? colors.elevated : colors.surface}]}
          >
            <View style={styles.head}>
              <Text role="heading" style={[type(20, '700'), styles.title, {color: colors.text}]}>
                {title}
              </Text>
              <IconButton label="关闭" onPress={onClose}>
                <SymbolView name="xmark" size={22} tintColor={colors.text} />
              </IconButton>
            </View>
            <ScrollView
              keyboardShouldPersistTaps="handled"
              style={styles.scroll}
              contentContainerStyle={styles.fields}
            >
              {!!line && <Text style={[typography.body, {color: colors.secondaryText}]}>{line}</Text>}
              {children}
            </ScrollView>
            {!!note && <Text style={[type(14), styles.note, {color: colors.secondaryText}]}>{note}</Text>}
            <Button label={submitLabel} busy={busy} disabled={disabled} onPress={onSubmit} />
          </View>
        </KeyboardAvoidingView>
      </View>
    </Window>
  )
}

/**
 * The card may grow to the full height of its place. The scroll area doesn't grow beyond its
 * fields but can shrink, so a short form gives a small card and a long one scrolls. The note's -6
 * halves the card's gap of 12 above it.
 */
const styles = StyleSheet.create({
  shade: {flex: 1, paddingHorizontal: 20, backgroundColor: 'rgba(0, 0, 0, 0.5)'},
  place: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  card: {
    width: '100%',
    maxWidth: 420,
    maxHeight: '100%',
    borderRadius: radii.sheet,
    paddingHorizontal: 20,
    paddingTop: 10,
    paddingBottom: 20,
    gap: 12,
  },
  head: {flexDirection: 'row', alignItems: 'center', marginRight: -10},
  title: {flex: 1},
  scroll: {flexGrow: 0, flexShrink: 1},
  fields: {gap: 16, paddingBottom: 4},
  note: {marginTop: -6, textAlign: 'right'},
})
