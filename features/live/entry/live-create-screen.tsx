/*
 * Takes a title from a host, creates a live session with it and opens the room. An older live of
 * the host's own has to be ended first, so it is looked up on mounting, to ask early, and again
 * when start is pressed. Starting is one chain of awaits during which the host can leave, which is
 * why focus is checked again before the question, before the creation and before the room opens. A
 * ref shared by both paths keeps the early question away once a start has been tried.
 */
import {useNavigation} from 'expo-router'
import {useEffect, useRef, useState} from 'react'
import {KeyboardAvoidingView, ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {createLiveSession, endLiveSession, resumeLiveSession} from '@/api/live'
import {changed} from '@/api/queries/changed'
import type {LiveSession} from '@/api/schema/live'
import {orFound} from '@/api/wire/or-found'
import {untilAnswered} from '@/api/wire/until-answered'
import {useCallOverlay} from '@/features/calls/call-overlay'
import {loadLiveRoom} from '@/features/live/load-live-room'
import {DEVICES_NEEDED, endOwnFirst, findOwnLive} from '@/features/live/own-live'
import {mayFilm} from '@/platform/camera/camera'
import {successBuzz} from '@/platform/screen/haptics'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type, useAppTheme} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {useOpenRoom} from './use-open-room'

/**
 * The counter measures the title by its JavaScript length, in which an emoji such as 🎉 takes two.
 */
const TITLE_LIMIT = 60

/**
 * Resolves to the host's answer. Only 'ended' lets a start go on.
 */
const endBefore = (own: LiveSession) => endOwnFirst(own, '结束并开始新的')

/** Where only the answer got lost, the live has begun. Pressing again would ask about it as about an older one. */
async function resumeBegun() {
  // Called for a creation whose answer went missing. With no live found there is nothing to
  // resume, so it throws instead of answering without a connection.
  const own = await findOwnLive()
  if (!own) throw new Error('No live has begun')
  return resumeLiveSession(own.id)
}

/** Where somebody says what they are going to show, and begins. */
export function LiveCreateScreen() {
  const {colors, isDark} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const goBack = useGoBack()
  const openRoom = useOpenRoom()
  const [title, setTitle] = useState('')
  const navigation = useNavigation()
  // A ref and not state, because the lookup's callback reads it long after the render that made it
  // and would see an old state value. It stays true after a failed start too.
  const hasBegun = useRef(false)

  // Before a title is typed for nothing.
  useEffect(() => {
    // Nothing waits for this lookup. Its failure is only logged, since the start action looks
    // again and reports its own errors.
    findOwnLive().then(
      (own) => {
        // The answer may come after the screen was left, or after start was pressed, which asks
        // the same question itself.
        if (!own || !navigation.isFocused() || hasBegun.current) return
        endBefore(own).catch((error: unknown) => tellFailure('结束失败', error))
      },
      (error: unknown) => console.warn('[live] own live not looked up', error),
    )
  }, [navigation])

  const start = useAction(
    (error) => {
      // Whoever has left the screen is not disturbed by the failure of a start they no longer wait
      // for.
      if (navigation.isFocused()) tellFailure('暂时无法开播', error, '请检查网络后重试。')
    },
    async () => {
      // Set before the first await, so that a lookup still under way can't put a second question
      // beside the one asked further down.
      hasBegun.current = true
      // A refusal returns after its own dialog. Throwing would show the general failure with its
      // advice about the network.
      if (useCallOverlay.getState().call) return showDialog('正在通话中', '请先结束当前通话。')
      if (!(await mayFilm())) return showDialog('需要开启权限', DEVICES_NEEDED)
      // Loaded before anything is created, so that a room that can't load leaves no live running
      // without its host.
      await loadLiveRoom()
      const own = await findOwnLive()
      // The conditions run from left to right: the question appears only while the screen has
      // focus and only if an older live exists. Any answer but 'ended' stops the start before a
      // new session is made.
      if (!navigation.isFocused() || (own && (await endBefore(own)) !== 'ended')) return
      // The request is sent as this line is evaluated, while resumeBegun is handed over uncalled,
      // for the case that the answer is lost.
      const connection = await orFound(createLiveSession(title.trim()), resumeBegun, () => true)
      // Whoever has gone on meanwhile wants no room, and neighbours would wait in it for nobody.
      if (!navigation.isFocused()) return untilAnswered(() => endLiveSession(connection.session.id), {})
      openRoom(connection, 'host')
      successBuzz()
      void changed('liveSession')
    },
  )

  return (
    <KeyboardAvoidingView
      behavior="padding"
      style={[styles.page, {paddingTop: top, backgroundColor: isDark ? '#080808' : '#F5F5F7'}]}
    >
      <View style={styles.header}>
        <IconButton
          label="关闭"
          onPress={goBack}
          style={[styles.close, {backgroundColor: isDark ? '#1C1C1E' : '#FFFFFF'}]}
        >
          <SymbolView name="xmark" size={20} tintColor={colors.text} />
        </IconButton>
        <Text role="heading" style={[type(17, '600'), {color: colors.text}]}>
          发起直播
        </Text>
        <View style={styles.badge}>
          <View style={styles.dot} />
          <Text style={[type(12, '700'), {color: colors.text}]}>LIVE</Text>
        </View>
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <View style={styles.preview}>
          <SymbolView name="video.fill" size={40} tintColor="#FFFFFF" />
          <Text style={styles.hint}>准备好后，开始分享现场</Text>
        </View>
        <Text style={[type(15, '600'), {color: colors.text}]}>直播标题</Text>
        <TextInput
          autoFocus
          multiline
          accessibilityLabel="直播标题"
          maxLength={TITLE_LIMIT}
          placeholder="说说正在发生什么"
          placeholderTextColor={colors.tertiaryText}
          returnKeyType="done"
          submitBehavior="blurAndSubmit"
          value={title}
          onChangeText={setTitle}
          style={[styles.title, {color: colors.text, backgroundColor: isDark ? '#1C1C1E' : '#FFFFFF'}]}
        />
        <Text style={[type(13), styles.count, {color: colors.secondaryText}]}>
          {title.length}/{TITLE_LIMIT}
        </Text>
      </ScrollView>
      <View style={[styles.footer, {paddingBottom: Math.max(bottom, 16)}]}>
        <Button
          label="开始直播"
          fill="#E5342B"
          color="#FFFFFF"
          icon={<SymbolView name="dot.radiowaves.left.and.right" size={22} tintColor="#FFFFFF" />}
          busy={start.busy}
          disabled={!title.trim()}
          onPress={start.run}
        />
      </View>
    </KeyboardAvoidingView>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1},
  header: {
    ...pageColumn,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  close: {borderRadius: radii.round},
  badge: {minWidth: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 5},
  dot: {width: 7, height: 7, borderRadius: 4, backgroundColor: '#E5342B'},
  content: {...pageColumn, flexGrow: 1, gap: 10, padding: 16},
  preview: {
    height: '42%',
    minHeight: 190,
    maxHeight: 320,
    marginBottom: 10,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    borderRadius: radii.panel,
    backgroundColor: '#1C1C1E',
  },
  hint: {...type(15), color: 'rgba(255, 255, 255, 0.85)', textAlign: 'center'},
  title: {...type(17), minHeight: 84, padding: 14, borderRadius: radii.control, textAlignVertical: 'top'},
  count: {textAlign: 'right'},
  footer: {...pageColumn, paddingHorizontal: 16, paddingTop: 8},
})
