/*
 * Draws a colored panel with the number of unread messages and a button to close it. The count
 * comes from the parent and closing just calls `onClose`, so the panel stays until the parent
 * stops drawing it. Large type switches to a lower layout without the bubbles and the last line.
 */
import {LinearGradient} from 'expo-linear-gradient'
import {StyleSheet, Text, View} from 'react-native'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {ChatBubbleSolid, Xmark} from '@/shell/icons/glyphs'
import {CappedText} from '@/shell/looks/capped-text'
import {LARGE_TYPE, useLargeType} from '@/shell/looks/use-large-type'
import {radii, type, useAppTheme} from '@/shell/theme'

/** Says how much waits to be read, until it is closed. */
export function UnreadSummary({count, onClose}: {count: number; onClose: () => void}) {
  const {isDark} = useAppTheme()
  const isLarge = useLargeType()
  // Both halves of the sentence get the same limit, so they grow alike. In the large layout it is
  // 1.2, otherwise LARGE_TYPE.
  const largest = isLarge ? 1.2 : LARGE_TYPE
  // The decoration comes first in the tree, so words and button are drawn over it. The two titles
  // sit in one `accessible` view and are read out as one sentence, while the bubbles are hidden
  // from screen readers.
  return (
    <LinearGradient
      colors={isDark ? ['#1F3F73', '#14563F'] : ['#3D78D8', '#2FA37A']}
      start={{x: 0, y: 0}}
      end={{x: 1, y: 1}}
      style={[styles.panel, isLarge && styles.lowPanel]}
    >
      {!isLarge && (
        <View aria-hidden style={styles.decoration}>
          <ChatBubbleSolid size={76} color="rgba(255, 255, 255, 0.20)" style={styles.large} />
          <ChatBubbleSolid size={46} color="rgba(255, 255, 255, 0.30)" style={styles.small} />
        </View>
      )}
      <View accessible style={styles.words}>
        <CappedText largest={largest} style={styles.title}>
          新消息提醒：
        </CappedText>
        <CappedText largest={largest} style={styles.title}>
          您有 {count} 个未读消息
        </CappedText>
      </View>
      {!isLarge && <Text style={styles.line}>快来看看大家在和你说什么</Text>}
      <IconButton
        label="关闭新消息提醒"
        hitSlop={8}
        onPress={onceATap(() => {
          selectionHaptic()
          onClose()
        })}
        style={styles.close}
      >
        <Xmark size={17} color="#FFFFFF" />
      </IconButton>
    </LinearGradient>
  )
}

/**
 * The right padding of 56 keeps the words clear of the close button: 12 from the edge, 32 of
 * button and 12 of space. Change them together. The decoration hangs 6 below the panel, where
 * `overflow` cuts it off, and it lets touches through.
 */
const styles = StyleSheet.create({
  panel: {
    minHeight: 142,
    justifyContent: 'center',
    gap: 6,
    paddingVertical: 20,
    paddingLeft: 20,
    paddingRight: 56,
    borderRadius: radii.panel,
    overflow: 'hidden',
  },
  /** In large letters the messages beneath would be out of sight. */
  lowPanel: {minHeight: 96, paddingVertical: 12},
  decoration: {position: 'absolute', right: 10, bottom: -6, width: 120, height: 96, pointerEvents: 'none'},
  large: {position: 'absolute', right: 0, bottom: 0, transform: [{rotate: '-12deg'}]},
  small: {position: 'absolute', left: 0, top: 44, transform: [{rotate: '14deg'}]},
  // A narrow screen breaks the line between the two.
  words: {flexDirection: 'row', flexWrap: 'wrap'},
  title: {...type(20, '700'), color: '#FFFFFF'},
  line: {...type(15), color: 'rgba(255, 255, 255, 0.88)'},
  close: {
    position: 'absolute',
    top: 12,
    right: 12,
    width: 32,
    height: 32,
    borderRadius: 16,
    backgroundColor: 'rgba(255, 255, 255, 0.20)',
  },
})
