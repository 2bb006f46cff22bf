/*
 * Shows a chip about the state of the land's sync and keeps that sync going while it is mounted. A
 * timer and the return of the connection both call the store's sync; the store's state then
 * decides whether a chip shows and what it says. A press retries, except in a conflict, where it
 * opens a dialog whose answer goes to resolveConflict.
 */
import {useEffect} from 'react'
import {AppState, Pressable, StyleSheet, Text} from 'react-native'
import Animated, {FadeIn} from 'react-native-reanimated'
import {onLineBack} from '@/api/wire/line-back'
import {useLandStore} from '@/features/land/sync/land-store'
import {useAction} from '@/shell/controls/use-action'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'

const SYNC_EVERY_MS = 30000

/** Tells how far the land has got to the server, and asks what only the person can decide. */
export function LandSyncStatus() {
  const {isDark} = useAppTheme()
  const {syncState, pendingCount, isKnown, syncError, sync, resolveConflict} = useLandStore()
  const {run: resolve} = useAction('无法处理冲突', resolveConflict)

  // Runs even while the component renders nothing, since the early return comes after the hooks.
  // Unmounting it therefore stops the regular sync as well as the chip.
  useEffect(() => {
    const timer = setInterval(() => {
      // A tick in the background is skipped, not caught up: the next try comes with a later tick
      // in the foreground or when the line is back.
      if (AppState.currentState === 'active') void sync()
    }, SYNC_EVERY_MS)
    const stopListening = onLineBack(() => void sync())
    return () => {
      clearInterval(timer)
      stopListening()
    }
  }, [sync])

  function ask() {
    // The sentence adds its own full stop, so one at the end of the error is cut first: "云端记录已变化。"
    // would otherwise end in two. Putting it off changes nothing, and the chip stays to ask again.
    showDialog(
      '土地修改需要处理',
      `${(syncError ?? '云端记录已变化').replace(/。$/, '')}。选择采用云端记录，或重新提交本机修改；本机修改会先备份。`,
      [
        {text: '稍后处理', style: 'cancel'},
        {text: '采用云端', onPress: () => void resolve('cloud')},
        {text: '保留本机修改', onPress: () => void resolve('local')},
      ],
    )
  }

  // The page beneath tells of land that was never read.
  if (!pendingCount && (syncState === 'idle' || !isKnown)) return null
  const isConflict = syncState === 'conflict'
  // The order counts. A conflict usually has pending changes too, and must not be offered as a
  // plain retry. With 2 changes pending and no sync running, the third case gives "已保存在本机 · 2 项待同步
  // · 点此重试"; the last is left for a failed sync with nothing to send.
  const line = isConflict
    ? '地块同步冲突 · 点此处理'
    : syncState === 'syncing'
      ? '正在同步土地信息'
      : pendingCount
        ? `已保存在本机 · ${pendingCount} 项待同步 · 点此重试`
        : '显示的是本机保存的土地 · 点此重试'
  const ink = {color: isDark ? '#f4f4f5' : '#2b2b2d'}
  return (
    // A sync that ends at once would only flicker, every half minute.
    <Animated.View entering={FadeIn.duration(150).delay(500)} pointerEvents="box-none" style={styles.row}>
      <Pressable
        accessibilityRole="button"
        onPress={() => (isConflict ? ask() : void sync())}
        style={({pressed}) => [
          styles.chip,
          {backgroundColor: isDark ? 'rgba(58,58,62,0.96)' : 'rgba(255,255,255,0.96)'},
          pressed && underFinger,
        ]}
      >
        <Text style={[type(14, '600'), styles.text, ink]}>{line}</Text>
        {syncState === 'offline' && !!syncError && (
          <Text numberOfLines={2} style={[type(12), styles.text, ink]}>
            {syncError}
          </Text>
        )}
      </Pressable>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  row: {alignItems: 'center'},
  chip: {
    maxWidth: '92%',
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 18,
    paddingVertical: 8,
    borderRadius: radii.panel,
    boxShadow: '0 2px 10px rgba(0,0,0,0.14)',
  },
  text: {textAlign: 'center'},
})
