/*
 * Lays out the whole live room, for host and viewer alike, from one stage object that is spread
 * into the local parts, so that they read the same state. Picture, top bar, title, buttons,
 * comments and gifts lie inside Beneath, which learns when a panel covers them; the notice and the
 * panel come after it and are drawn on top. Buttons and the task entry choose a panel through
 * setPanel, and a panel closes by setting it back to undefined. Heights are reckoned from the
 * lower edge upwards: the title reports its own, and the comments and a viewer's buttons are
 * placed above the result.
 */
import {router} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {useState} from 'react'
import {Keyboard, Platform, Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {PlaybackOverlay} from '@/features/live/film/playback-overlay'
import {GiftLeaderboard} from '@/features/live/gifts/gift-leaderboard'
import {GiftPanel} from '@/features/live/gifts/gift-panel'
import {GiftStage} from '@/features/live/gifts/gift-stage'
import {HostTaskPanel} from '@/features/live/tasks/host-task-panel'
import {LiveTaskFloatingEntry} from '@/features/live/tasks/live-task-floating-entry'
import {ReleasedTasks} from '@/features/live/tasks/released-tasks'
import {TaskReleaseLayer} from '@/features/live/tasks/task-release-layer'
import {entry} from '@/features/live/tasks/task-release-motion'
import {useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {radii, type} from '@/shell/theme'
import {Beneath} from '@/shell/windows/beneath'
import {noFocusRing} from '@/shell/windows/window'
import {HostControls} from './host-controls'
import {ABOVE_KEYBOARD, LiveComments} from './live-comments'
import {StagePicture} from './stage-picture'
import {StageShade} from './stage-shade'
import {TitleBlock} from './title-block'
import type {Stage} from './use-stage'
import {ViewerRail} from './viewer-rail'

/** With some space above it. */
const COMPOSER_HEIGHT = 58
/** Of the entry to the released tasks. The buttons at the right stay beneath it. */
const ENTRY_TOP = 72
/**
 * Both a viewer's buttons and the notice start here while the entry is shown, 8 points under its
 * lower edge. Whoever moves or resizes the entry moves them too.
 */
const BELOW_ENTRY = ENTRY_TOP + entry.height + 8

/**
 * All that the stage hook returns, and the one thing it does not supply: how to make the room
 * small.
 */
type FullStageProps = Stage & {onMinimise: () => void}

/** The room over the whole screen, from the picture up to the panels that lie over it. */
export function FullStage(stage: FullStageProps) {
  const {role, session, camera, media, film, awaySeconds, news, panel} = stage
  const {bottom} = useSafeAreaInsets()
  const isHost = role === 'host'
  // A phone lays the keyboard over the room. A browser leaves it half of its height.
  const isCramped = useIsKeyboardOpen() && !panel && Platform.OS === 'web'
  // Stays 0 until the title has been laid out, so the first frame uses the fixed distance below.
  // It keeps its last value while the title is away in a cramped browser window.
  const [titleHeight, setTitleHeight] = useState(0)
  // A host's title must clear the row of controls. Without a bottom inset that row has 18 of
  // padding and buttons 52 high, so it ends at 70 and the title begins at 82. A viewer has no such
  // row, and 18 is enough.
  const titleBottom = bottom + (isHost ? 82 : 18)
  // Long titles and large letters push up what lies above them.
  const aboveTitle = Math.max(bottom + (isHost ? 164 : 88), titleBottom + titleHeight + 10)
  // The comments' lower edge. For a host with an inset of 34 the title begins at 116 and the least
  // value is 198. A title 60 high would need 186, so 198 stands; one 100 high needs 226 and lifts
  // the comments there. For a viewer the title begins to push once it is higher than 60.
  return (
    // Takes the keyboard in place of the button that leaves.
    <View tabIndex={-1} style={styles.stage}>
      <StatusBar style="light" />
      <Beneath covered={panel !== undefined}>
        <StagePicture
          session={session}
          role={role}
          camera={camera}
          isMirrored={isHost && media.isMirrored}
          awaySeconds={awaySeconds}
        />
        {isHost && camera && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="直播画面，轻点对焦"
            onPress={Keyboard.dismiss}
            style={StyleSheet.absoluteFill}
          />
        )}
        {session.playbackUrl && <PlaybackOverlay film={film} />}
        <StageShade />
        <TopBar {...stage} />
        {!isCramped && (
          <>
            <TitleBlock
              session={session}
              awaySeconds={awaySeconds}
              onLayout={({nativeEvent}) => setTitleHeight(nativeEvent.layout.height)}
              style={[styles.title, {bottom: titleBottom}]}
            />
            <Buttons {...stage} aboveComposer={aboveTitle + COMPOSER_HEIGHT} />
          </>
        )}
        <LiveComments
          bottom={isCramped ? ABOVE_KEYBOARD : aboveTitle}
          role={role}
          comments={news.comments}
          send={news.send}
        />
        <GiftStage gifts={news.gifts} />
        <Releases {...stage} />
      </Beneath>
      {/* Who has a panel open hears of a lost connection, too. */}
      <Notice {...stage} />
      <Panel {...stage} />
    </View>
  )
}

/** A host's stand at the lower edge, those of a viewer above the field for comments. */
function Buttons({aboveComposer, ...stage}: FullStageProps & {aboveComposer: number}) {
  // The remaining props are gathered into stage again because aboveComposer is reckoned by the
  // room and is no part of it.
  const {role, session, media, film, releases, setPanel, onMinimise} = stage
  const {top, bottom} = useSafeAreaInsets()
  // The host's row is fixed to the lower edge and keeps at least 18 below it where the phone has
  // no inset. The viewer's rail is stretched between two edges instead: its top gives way to the
  // task entry, its bottom to the comment field.
  return role === 'host' ? (
    <View style={[styles.controls, {paddingBottom: Math.max(bottom, 18)}]}>
      <HostControls
        media={media}
        film={film}
        hasFilm={Boolean(session.playbackUrl)}
        onReleaseTasks={() => setPanel('release-tasks')}
        onMinimise={onMinimise}
      />
    </View>
  ) : (
    <View
      style={[styles.rail, {top: top + (releases.isEntryShown ? BELOW_ENTRY : 62), bottom: aboveComposer}]}
    >
      <ViewerRail
        sessionId={session.id}
        title={session.title}
        onBuyTasks={() => setPanel('buy-tasks')}
        onGift={() => setPanel('gifts')}
        onLeaderboard={() => setPanel('leaderboard')}
      />
    </View>
  )
}

/**
 * The way out with the live badge and the number of viewers. The button is disabled while leaving
 * is under way, so a second tap cannot start it again. The bar itself lets touches through between
 * its parts, and the button's automatic left margin pushes it to the far end.
 */
function TopBar({role, viewerCount, isLeaving, leave}: FullStageProps) {
  const {top} = useSafeAreaInsets()
  return (
    <View style={[styles.top, {top: top + 10}]}>
      <View style={styles.badge}>
        <View style={styles.dot} />
        <CappedText largest={1.3} style={styles.badgeText}>
          直播
        </CappedText>
      </View>
      <View accessible accessibilityLabel={`${viewerCount}人在看`} style={styles.badge}>
        <SymbolView name="person.2.fill" size={15} tintColor="#FFFFFF" />
        <CappedText largest={1.3} style={styles.badgeText}>
          {viewerCount}
        </CappedText>
      </View>
      <IconButton
        label={role === 'host' ? '结束直播' : '退出直播'}
        disabled={isLeaving}
        onPress={leave}
        style={[styles.close, isLeaving && styles.disabled]}
      >
        <SymbolView name="xmark" size={20} tintColor="#FFFFFF" />
      </IconButton>
    </View>
  )
}

/**
 * Tells of a broken connection for as long as it lasts. A host reads about the network in either
 * case; a viewer reads about the picture only when the room's own connection still holds. Taps go
 * through it to what lies beneath.
 */
function Notice({role, isCutOff, isPictureLost, releases}: FullStageProps) {
  const {top} = useSafeAreaInsets()
  if (!isCutOff && !isPictureLost) return null
  return (
    <Text
      accessibilityLiveRegion="polite"
      style={[styles.notice, {top: top + (releases.isEntryShown ? BELOW_ENTRY : 66)}]}
    >
      {isCutOff || role === 'host' ? '网络不稳定，正在重新连接…' : '画面中断，正在重新连接…'}
    </Text>
  )
}

/**
 * The lasting entry to released tasks and the passing show of a new one, independent of each
 * other. The entry also needs a summary to display. The show stays mounted until it calls finish,
 * which is how the releases learn that it is over.
 */
function Releases({summary, releases, setPanel}: FullStageProps) {
  const {top} = useSafeAreaInsets()
  return (
    <>
      {releases.isEntryShown && summary && (
        <LiveTaskFloatingEntry
          summary={summary}
          top={top + ENTRY_TOP}
          onPress={() => setPanel('released-tasks')}
        />
      )}
      {releases.current && <TaskReleaseLayer event={releases.current} onFinished={releases.finish} />}
    </>
  )
}

/**
 * Draws the one panel that is open, or nothing. Since a single value names it, two panels can
 * never be open together, and opening one replaces another.
 */
function Panel({session, releases, panel, setPanel, onMinimise}: FullStageProps) {
  const {bottom} = useSafeAreaInsets()
  // What every panel needs: the session it belongs to and the way to close itself.
  const room = {sessionId: session.id, onClose: () => setPanel(undefined)}
  // The shop is another screen, and the room lies above every screen, so it has to be made small
  // to let the shop be seen. The panel is closed first, and the navigation waits for the next
  // frame, after both changes have been asked for.
  function buyBeans() {
    room.onClose()
    onMinimise()
    requestAnimationFrame(() => router.push('/korvi-beans'))
  }
  if (panel === 'released-tasks') return <ReleasedTasks {...room} />
  if (panel === 'gifts') return <GiftPanel {...room} onBuyBeans={buyBeans} />
  if (panel === 'leaderboard') return <GiftLeaderboard {...room} />
  if (!panel) return null
  // Buying and releasing tasks share this panel and differ by mode. Any name not handled above
  // ends here as well, in the host's mode, so a new panel needs its own line before this one.
  return (
    <HostTaskPanel
      {...room}
      mode={panel === 'buy-tasks' ? 'viewer' : 'host'}
      bottomInset={bottom}
      onReleased={releases.release}
    />
  )
}

const styles = StyleSheet.create({
  stage: {flex: 1, backgroundColor: '#080808', overflow: 'hidden', ...noFocusRing},
  notice: {
    ...type(14, '500'),
    position: 'absolute',
    alignSelf: 'center',
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: radii.control,
    overflow: 'hidden',
    pointerEvents: 'none',
    color: '#FFFFFF',
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  top: {
    position: 'absolute',
    left: 14,
    right: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    pointerEvents: 'box-none',
  },
  badge: {
    height: 30,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 11,
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.42)',
  },
  dot: {width: 7, height: 7, borderRadius: 4, backgroundColor: '#FF453A'},
  badgeText: {...type(13, '600'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
  close: {marginLeft: 'auto', borderRadius: radii.round, backgroundColor: 'rgba(0, 0, 0, 0.42)'},
  disabled: {opacity: 0.4},
  title: {position: 'absolute', left: 18, right: 18},
  controls: {position: 'absolute', left: 0, right: 0, bottom: 0},
  rail: {position: 'absolute', right: 18, pointerEvents: 'box-none'},
})
