/*
 * Draws the workspace's first tab: a greeting, a progress card and the latest messages. The
 * messages come from the screen and change as the user writes, while the date, the weather and the
 * progress figures are fixed text. The link to the chat calls back to the screen, which owns the
 * tab.
 */
import {StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import type {WorkspaceMessage} from './samples'
import {ProgressBar, SenderCircle, WorkspaceHeading} from './workspace-parts'

type WorkspaceOverviewProps = {messages: WorkspaceMessage[]; onOpenChat: () => void}

/**
 * Shows the last two messages, oldest first: '2' and '3' of the samples, then '3' and the new one
 * after a message is sent. With fewer than two, slice returns what there is. The heading above the
 * progress has no onPress, so its link is drawn as plain text. The 68 stands both in the large
 * figure and in the bar, and the two must be changed together.
 */
export function WorkspaceOverview({messages, onOpenChat}: WorkspaceOverviewProps) {
  const {colors, scheme, isDark} = useAppTheme()
  const {contract: green} = semanticColors
  // Built on each render because its colours follow the theme, and shared by both cards.
  const card = [styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]
  return (
    <>
      <View style={[styles.greeting, {backgroundColor: isDark ? green.darkSoft : green.lightSoft}]}>
        <View style={styles.words}>
          <Text style={[type(13, '700'), {color: green[scheme]}]}>TODAY · AUG 18</Text>
          <Text style={[type(20, '700'), {color: colors.text}]}>今天一起把活干漂亮</Text>
          <Text style={[type(15), {color: colors.secondaryText}]}>东河村 · 晴 · 28°C</Text>
        </View>
        <SymbolView name="sun.max.fill" size={40} tintColor="#E9A23B" />
      </View>

      <WorkspaceHeading title="今日进度" link="查看记录" />
      <View style={card}>
        <View style={styles.row}>
          <View style={styles.words}>
            <Text style={[type(14), {color: colors.secondaryText}]}>团队完成度</Text>
            <Text style={[type(32, '700'), {color: colors.text}]}>
              68<Text style={type(18, '700')}>%</Text>
            </Text>
          </View>
          <View style={[styles.ring, {borderColor: green[scheme]}]}>
            <CappedText largest={1.2} style={[type(17, '700'), {color: colors.text}]}>
              3/4
            </CappedText>
            <CappedText largest={1.2} style={[type(11), {color: colors.secondaryText}]}>
              已到岗
            </CappedText>
          </View>
        </View>
        <ProgressBar progress={68} />
        <Text style={[type(14), {color: colors.secondaryText}]}>比昨天提前 24 分钟 · 继续保持</Text>
      </View>

      <WorkspaceHeading title="团队动态" link="去群聊" onPress={onOpenChat} />
      <View style={card}>
        {messages.slice(-2).map((message) => (
          <View key={message.id} style={styles.row}>
            <SenderCircle message={message} size={34} />
            <Text style={[type(15), styles.words, {color: colors.text}]}>
              <Text style={type(15, '700')}>{message.sender}</Text> {message.text}
            </Text>
            <Text style={[type(13), {color: colors.secondaryText}]}>{message.time}</Text>
          </View>
        ))}
      </View>
    </>
  )
}

/**
 * The ring is a square of 78 with a radius of 39, hence a circle, and its border of 6 on both
 * sides leaves 66 for the two lines inside. In a row, words takes the width that is left and may
 * shrink below its text, so long messages wrap instead of pushing the time out.
 */
const styles = StyleSheet.create({
  greeting: {flexDirection: 'row', alignItems: 'center', gap: 12, padding: 18, borderRadius: radii.card},
  words: {flex: 1, minWidth: 0, gap: 3},
  card: {padding: 16, gap: 14, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10},
  ring: {
    width: 78,
    height: 78,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 6,
    borderRadius: 39,
  },
})
