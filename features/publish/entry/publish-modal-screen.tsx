import {router, Stack} from 'expo-router'
import {useState} from 'react'
import {Keyboard, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import type {CoverTemplate} from '@/api/schema/publication'
import {useAuth} from '@/api/session'
import {makeDraft} from '@/features/publish/draft/publish-draft'
import {usePublishFlow} from '@/features/publish/draft/publish-flow-store'
import {Field} from '@/shell/field'
import {pageColumn} from '@/shell/page-column'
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
  const phone = useAuth(({user}) => user?.phone ?? '')
  const [taskType, setTaskType] = useState('顺路捎带')
  const [title, setTitle] = useState('')
  const canGoOn = title.trim() !== ''

  function next() {
    Keyboard.dismiss()
    const draft = makeDraft('form', {content: title.trim(), template: taskTypes[taskType], phone})
    usePublishFlow.getState().open(draft, 'details')
    router.replace('/publish-flow')
  }

  return (
    <View style={styles.sheet}>
      {/* The sheets of phones have no header to put these buttons into. */}
      <Stack.Screen options={{headerShown: false}} />
      <View style={styles.header}>
        <HeaderButton label="取消" onPress={() => closeRoute()} />
        <Text role="heading" style={[type(17, '600'), {color: colors.text}]}>
          发布
        </Text>
        <HeaderButton label="下一步" strong disabled={!canGoOn} onPress={next} />
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
        <Text style={[type(15, '600'), {color: colors.text}]}>任务类型</Text>
        <View role="radiogroup" aria-label="任务类型" style={styles.types}>
          {Object.keys(taskTypes).map((name) => {
            const isChosen = name === taskType
            return (
              <Pressable
                key={name}
                role="radio"
                aria-checked={isChosen}
                onPress={() => setTaskType(name)}
                style={({pressed}) => [
                  styles.type,
                  {backgroundColor: isChosen ? semanticColors.task.light : colors.primaryButtonSoft},
                  pressed && styles.pressed,
                ]}
              >
                <Text style={[type(16, '600'), {color: isChosen ? '#FFFFFF' : colors.text}]}>{name}</Text>
              </Pressable>
            )
          })}
        </View>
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

type HeaderButtonProps = {label: string; strong?: boolean; disabled?: boolean; onPress: () => void}

function HeaderButton({label, strong = false, disabled = false, onPress}: HeaderButtonProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [styles.headerButton, disabled && styles.faint, pressed && styles.pressed]}
    >
      <Text style={[type(17, strong ? '700' : '400'), {color: colors.text}]}>{label}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  sheet: {flex: 1, paddingTop: 16},
  header: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 8},
  headerButton: {minWidth: 72, minHeight: 48, alignItems: 'center', justifyContent: 'center'},
  faint: {opacity: 0.35},
  pressed: {opacity: 0.85, transform: [{scale: 0.96}]},
  form: {...pageColumn, gap: 14, paddingHorizontal: 20, paddingTop: 12, paddingBottom: 32},
  types: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 8},
  type: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 16, borderRadius: 22},
})
