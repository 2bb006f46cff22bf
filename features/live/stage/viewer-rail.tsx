/*
 * Draws the column of actions a viewer can press over a live room. Buying, gifts and the
 * leaderboard are handed to callbacks from the parent, while sharing and reporting are carried out
 * here. A report goes from the rail to a dialog of reasons, then with the session id to the live
 * API, and a second dialog tells how that ended. No state is kept between presses.
 */
import {Keyboard, Pressable, ScrollView, StyleSheet, View} from 'react-native'
import {reportLiveSession} from '@/api/live'
import {selectionTick} from '@/platform/screen/haptics'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {textShadow} from '@/shell/looks/text-shadow'
import {pressed as underFinger, radii, type} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {shareText} from '@/shell/windows/share-text'

type ViewerRailProps = {
  sessionId: string
  title: string
  onBuyTasks: () => void
  onGift: () => void
  onLeaderboard: () => void
}

/** What a viewer can do, at the right edge. Where there is no room for all of it, it scrolls. */
export function ViewerRail({sessionId, title, onBuyTasks, onGift, onLeaderboard}: ViewerRailProps) {
  // The list is set to let its buttons handle taps while the keyboard is up, so a press leaves the
  // keyboard open. It is dismissed here before the parent is told to open the purchase.
  function buyTasks() {
    Keyboard.dismiss()
    selectionTick()
    onBuyTasks()
  }
  return (
    <ScrollView
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.rail}
    >
      <RailButton main icon="heart.circle.fill" text="认领一批" label="认领一批任务" onPress={buyTasks} />
      <RailButton icon="gift.fill" text="礼物" label="送礼物" onPress={onGift} />
      <RailButton icon="trophy.fill" text="贡献榜" label="直播贡献榜" onPress={onLeaderboard} />
      <RailButton
        icon="arrowshape.turn.up.right.fill"
        text="分享"
        label="分享直播"
        onPress={() => void shareText(title)}
      />
      <RailButton
        icon="exclamationmark.triangle.fill"
        text="举报"
        label="举报直播"
        onPress={() => askReason(sessionId)}
      />
    </ScrollView>
  )
}

type RailButtonProps = {icon: string; text: string; label: string; onPress: () => void; main?: boolean}

/**
 * `text` is what is seen and `label` what a screen reader says, so the two may differ in length.
 * `main` enlarges the circle from 44 to 56 and the symbol from 21 to 30; its style must come after
 * `styles.icon` to win.
 */
const RailButton = ({icon, text, label, onPress, main = false}: RailButtonProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    onPress={onPress}
    style={({pressed}) => [styles.button, pressed && underFinger]}
  >
    <View style={[styles.icon, main && styles.main]}>
      <SymbolView name={icon} size={main ? 30 : 21} tintColor="#FFFFFF" />
    </View>
    <CappedText largest={1.3} numberOfLines={1} style={styles.text}>
      {text}
    </CappedText>
  </Pressable>
)

/**
 * Each entry is both the words on a dialog button and the reason sent with the report, so
 * rewording one also changes what is submitted.
 */
const REASONS = ['色情低俗', '暴力危险', '欺诈或虚假宣传', '骚扰辱骂']

/**
 * `report` closes over the session id and catches its own failures, which is why the buttons can
 * start it with `void` and not wait. The thanks are shown only once the request has succeeded.
 */
function askReason(sessionId: string) {
  async function report(reason: string) {
    try {
      await reportLiveSession(sessionId, reason)
      showDialog('举报已提交', '平台安全人员会在后台处理。')
    } catch (error) {
      tellFailure('提交失败', error, '请稍后重试')
    }
  }
  showDialog('举报直播', '请选择举报原因，平台会尽快核查。', [
    ...REASONS.map((text) => ({text, onPress: () => void report(text)})),
    {text: '取消', style: 'cancel'},
  ])
}

const styles = StyleSheet.create({
  rail: {flexGrow: 1, justifyContent: 'flex-end', alignItems: 'center', gap: 8},
  button: {alignItems: 'center', gap: 2},
  icon: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.42)',
  },
  main: {width: 56, height: 56, borderRadius: radii.card, backgroundColor: '#E5342B'},
  text: {
    ...type(12, '600'),
    color: '#FFFFFF',
    ...textShadow('rgba(0, 0, 0, 0.7)', 4, 1),
  },
})
