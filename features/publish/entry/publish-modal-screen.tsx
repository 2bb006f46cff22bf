/*
 * Shows a short form with a choice of work and one line of text, and turns them into a draft for
 * the publish flow. The choice and the text live in local state until the person goes on. Then the
 * draft is put into the flow's store, and the route changes to the flow, which is how the draft
 * gets from here to there without route parameters.
 */
import {router, Stack} from 'expo-router'
import {useState} from 'react'
import {Keyboard, ScrollView, StyleSheet, Text, View} from 'react-native'
import type {CoverTemplate} from '@/api/schema/publication'
import {useAuth} from '@/api/session'
import {makeDraft} from '@/features/publish/draft/publish-draft'
import {usePublishFlow} from '@/features/publish/draft/publish-flow-store'
import {Chips} from '@/shell/controls/chips'
import {Field} from '@/shell/controls/field'
import {TextButton} from '@/shell/controls/text-button'
import {pageColumn} from '@/shell/pages/page-column'
import {semanticColors, type, useAppTheme} from '@/shell/theme'
import {closeRoute} from './close-route'

/** With the card that each begins with. Small jobs get the one that their words suggest. */
const taskTypes: Record<string, CoverTemplate | undefined> = {
  顺路捎带: 'transport',
  附近小活: undefined,
  农事合约: 'contract',
}

/** The shortest way to begin a publication: what kind of work it is, and what is to be done. */
export function PublishModalScreen() {
  const {colors} = useAppTheme()
  // An empty string stands in while there is no user or no phone number, so that the draft gets a
  // string either way.
  const phone = useAuth(({user}) => user?.phone ?? '')
  // Has to be one of the keys of taskTypes, as it marks the selected chip and later looks up the
  // template. The chips stand in the order of those keys.
  const [taskType, setTaskType] = useState('顺路捎带')
  const [title, setTitle] = useState('')
  // Spaces alone don't count: '  ' is trimmed to '' and the button for going on stays disabled.
  const canGoOn = title.trim() !== ''

  // The order matters: the draft has to be in the store before the route changes, so that the flow
  // can find it there. Replacing the route takes this sheet out of the history, so going back from
  // the flow doesn't lead to it again.
  function next() {
    Keyboard.dismiss()
    // What was typed becomes the draft's content, not its title. For 附近小活 the template is
    // undefined, which leaves the choice of a card open.
    const draft = makeDraft('form', {content: title.trim(), template: taskTypes[taskType], phone})
    usePublishFlow.getState().open(draft, 'details')
    router.replace('/publish-flow')
  }

  return (
    <View style={styles.sheet}>
      {/* The sheets of phones have no header to put these buttons into. */}
      <Stack.Screen options={{headerShown: false}} />
      <View style={styles.header}>
        <TextButton
          label="取消"
          onPress={() => closeRoute()}
          style={styles.headerButton}
          labelStyle={type(17)}
        />
        <Text role="heading" style={[type(17, '600'), {color: colors.text}]}>
          发布
        </Text>
        <TextButton
          label="下一步"
          disabled={!canGoOn}
          onPress={next}
          style={styles.headerButton}
          labelStyle={type(17, '700')}
        />
      </View>
      <ScrollView
        // Without it a phone's sheet takes for itself the drag that leads back up.
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.form}
      >
        <Text style={[type(15, '600'), {color: colors.text}]}>任务类型</Text>
        <Chips
          label="任务类型"
          names={Object.keys(taskTypes)}
          selected={taskType}
          onSelect={setTaskType}
          fill={semanticColors.task.light}
          color="#FFFFFF"
          pressedStyle={styles.pressed}
          style={styles.types}
        />
        <Field
          label="要做什么"
          id="task-title"
          placeholder="例如：帮取镇上的快递"
          value={title}
          change={setTitle}
          returnKeyType="done"
        />
        <Text style={[type(15), {color: colors.secondaryText}]}>后续填写地点、时间、费用和物品说明</Text>
      </ScrollView>
    </View>
  )
}

/**
 * Both header buttons have the same least width, which keeps the heading in the middle as long as
 * neither label needs more than 72.
 */
const styles = StyleSheet.create({
  sheet: {flex: 1, paddingTop: 16},
  header: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 8},
  headerButton: {minWidth: 72, minHeight: 48},
  pressed: {opacity: 0.85, transform: [{scale: 0.96}]},
  form: {...pageColumn, gap: 14, paddingHorizontal: 20, paddingTop: 12, paddingBottom: 32},
  types: {gap: 8, marginBottom: 8},
})
