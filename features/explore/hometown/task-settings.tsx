/*
 * Lets the user set the number of tasks, the reward for each and the way they are released. It is
 * fully controlled: the values come from the choices, and each press reports one changed field
 * through onChange. Counting rules and option lists come from campaign-choices, so the limits are
 * not repeated here.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {yuanText} from '@/api/schema/settlement'
import {CappedText} from '@/shell/looks/capped-text'
import {numeralFont, pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {
  type CampaignChoices,
  peopleReached,
  releaseOptions,
  rewardOptions,
  steppedCount,
} from './campaign-choices'
import {CampaignCard, Choice} from './campaign-section'

type TaskSettingsProps = {choices: CampaignChoices; onChange: (changes: Partial<CampaignChoices>) => void}

/** How many tasks there are, what each pays and when they are given out. */
export function TaskSettings({choices, onChange}: TaskSettingsProps) {
  const {colors} = useAppTheme()
  const {taskCount, reward, release} = choices
  // Shared by the texts below, as the theme's colour has to be joined to the static style at
  // render time.
  const label = [styles.label, {color: colors.text}]
  const hint = [styles.hint, {color: colors.secondaryText}]
  // The count moves through steppedCount, so from 100 it goes to 90 or 110 and stops at 10. The
  // buttons' spoken labels name the step of 10 as plain text and must be changed along with it.
  // The reach is 30 people a task, so 100 tasks read 3000. From 1000 on the count is set in the
  // smaller type. A reward is matched with ===, which works because the chosen value is itself
  // taken from rewardOptions.
  return (
    <CampaignCard>
      <View style={styles.columns}>
        <View style={styles.column}>
          <Text style={label}>任务数量</Text>
          <View style={styles.stepper}>
            <StepButton
              sign="−"
              label="减少 10 条"
              onPress={() => onChange({taskCount: steppedCount(taskCount, -1)})}
            />
            <CappedText largest={1.2} style={[styles.unit, {color: colors.secondaryText}]}>
              <CappedText
                largest={1.2}
                style={[taskCount < 1000 ? styles.count : styles.longCount, {color: colors.text}]}
              >
                {taskCount}
              </CappedText>{' '}
              条
            </CappedText>
            <StepButton
              sign="＋"
              label="增加 10 条"
              onPress={() => onChange({taskCount: steppedCount(taskCount, 1)})}
            />
          </View>
          <Text style={hint}>预计可触达约 {peopleReached(choices)} 人</Text>
        </View>
        <View style={styles.column}>
          <Text style={label}>单条奖励</Text>
          <View role="radiogroup" style={styles.row}>
            {rewardOptions.map((option) => (
              <Choice
                key={option}
                label={`单条奖励 ${yuanText(option * 100)} 元`}
                selected={option === reward}
                onPress={() => onChange({reward: option})}
                style={styles.fill}
              >
                <CappedText largest={1.15} style={[styles.reward, {color: colors.text}]}>
                  {`¥${yuanText(option * 100)}`}
                </CappedText>
              </Choice>
            ))}
          </View>
          <Text style={hint}>建议奖励 ¥1.20 - ¥2.00</Text>
        </View>
      </View>
      <Text style={label}>发放方式</Text>
      <View role="radiogroup" style={styles.row}>
        {releaseOptions.map((option) => (
          <Choice
            key={option}
            label={option}
            selected={option === release}
            onPress={() => onChange({release: option})}
            style={styles.fill}
          >
            <CappedText largest={1.15} style={[styles.release, {color: colors.text}]}>
              {option}
            </CappedText>
          </Choice>
        ))}
      </View>
    </CampaignCard>
  )
}

/**
 * The sign is only what is seen; a screen reader gets the label, since a bare minus or plus
 * wouldn't say what it changes.
 */
type StepButtonProps = {sign: string; label: string; onPress: () => void}

function StepButton({sign, label, onPress}: StepButtonProps) {
  const {colors} = useAppTheme()
  // The pressed style comes last so that it shows over the button's own background.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({pressed}) => [
        styles.step,
        {backgroundColor: colors.primaryButtonSoft},
        pressed && underFinger,
      ]}
    >
      <CappedText largest={1.2} style={[styles.sign, {color: colors.text}]}>
        {sign}
      </CappedText>
    </Pressable>
  )
}

/**
 * Two columns of 144 with a gap of 14 need 302 in width. In a narrower card the second wraps
 * below, and flexGrow stretches each to the full line. The fill style sets the side padding of
 * Choice to 0 to leave more room for the text.
 */
const styles = StyleSheet.create({
  columns: {flexDirection: 'row', flexWrap: 'wrap', gap: 14},
  column: {flexGrow: 1, flexBasis: 144, gap: 8},
  label: type(16, '600'),
  hint: type(13),
  stepper: {minHeight: 48, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  step: {width: 44, height: 48, borderRadius: radii.control, alignItems: 'center', justifyContent: 'center'},
  sign: type(22, '600'),
  unit: {...type(14), flexShrink: 1, textAlign: 'center'},
  count: {...type(20), ...numeralFont.bold, fontVariant: ['tabular-nums']},
  // A small phone has little room between the buttons.
  longCount: {...type(17), ...numeralFont.bold, fontVariant: ['tabular-nums']},
  // A small phone has just room for three amounts side by side.
  row: {flexDirection: 'row', gap: 4},
  fill: {flex: 1, paddingHorizontal: 0},
  reward: {...type(16), ...numeralFont.semibold},
  release: type(14, '500'),
})
