import {type ReactNode, useEffect} from 'react'
import {Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {awaitSecondTap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, type} from '@/shell/theme'
import {FirstHeading} from '@/shell/windows/first-heading'

type StageSheetProps = {
  title: string
  subtitle?: string
  /** Stands beside the title. */
  beside?: ReactNode
  closeLabel: string
  onClose: () => void
  /** Leads back to the page before this one. */
  back?: {label: string; onPress: () => void}
  bottomInset: number
  /** How high it is, as a share of the stage. */
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** A dark panel at the foot of a live room. The picture stays to be seen above it. */
export function StageSheet({
  title,
  subtitle,
  beside,
  closeLabel,
  onClose,
  back,
  bottomInset,
  style,
  children,
}: StageSheetProps) {
  // The button that opens it lies above the panel, where a second tap would close it.
  useEffect(() => {
    awaitSecondTap()
    return awaitSecondTap
  }, [])
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.stage}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={closeLabel}
        onPress={onClose}
        style={StyleSheet.absoluteFill}
      />
      <GlassSurface
        isDark
        blurTint="systemMaterialDark"
        intensity={88}
        style={[styles.sheet, {paddingBottom: Math.max(bottomInset, 18)}, style]}
      >
        <View style={styles.grabber} />
        <View style={styles.head}>
          {back && (
            <IconButton label={back.label} onPress={back.onPress}>
              <SymbolView name="chevron.left" size={22} tintColor="#FFFFFF" />
            </IconButton>
          )}
          <View style={styles.words}>
            {/* Another title is another page of the panel. */}
            <FirstHeading key={title} style={[type(18, '700'), styles.title]}>
              {title}
            </FirstHeading>
            {!!subtitle && <Text style={[type(13), styles.subtitle]}>{subtitle}</Text>}
          </View>
          {beside}
          <IconButton label={closeLabel} hitSlop={8} onPress={onClose}>
            <SymbolView name="xmark" size={20} tintColor="#FFFFFF" />
          </IconButton>
        </View>
        {children}
      </GlassSurface>
    </KeyboardAvoidingView>
  )
}

const styles = StyleSheet.create({
  stage: {
    ...StyleSheet.absoluteFill,
    zIndex: 20,
    justifyContent: 'flex-end',
    backgroundColor: 'rgba(0,0,0,0.28)',
  },
  sheet: {
    ...pageColumn,
    flexShrink: 1,
    borderTopLeftRadius: radii.sheet,
    borderTopRightRadius: radii.sheet,
  },
  grabber: {
    alignSelf: 'center',
    width: 36,
    height: 5,
    marginTop: 10,
    borderRadius: 3,
    backgroundColor: 'rgba(255,255,255,0.35)',
  },
  head: {flexDirection: 'row', alignItems: 'center', paddingLeft: 20, paddingRight: 8, paddingTop: 8},
  words: {flex: 1, gap: 2},
  title: {color: '#FFFFFF'},
  subtitle: {color: '#BBBBBB'},
})
