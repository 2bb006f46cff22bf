/*
 * Lists the sample tasks as cards with a coloured dot, a bar and a percentage. The tasks are
 * constants, so nothing done on this tab changes them.
 */
import {StyleSheet, Text, View} from 'react-native'
import {radii, type, useAppTheme} from '@/shell/theme'
import {sampleTasks} from './samples'
import {ProgressBar, WorkspaceHeading} from './workspace-parts'

/**
 * The heading's link calls back to the screen to open the chat and passes no task along. A
 * progress of 0 is shown as a dash beside an empty bar, 68 as '68%'.
 */
export function WorkspaceTasks({onOpenChat}: {onOpenChat: () => void}) {
  const {colors} = useAppTheme()
  return (
    <>
      <WorkspaceHeading title="协作任务" link="发到群里" onPress={onOpenChat} />
      {sampleTasks.map(({title, line, progress, color}) => (
        <View
          key={title}
          style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}
        >
          <View style={[styles.dot, {backgroundColor: color}]} />
          <View style={styles.words}>
            <Text style={[type(17, '600'), {color: colors.text}]}>{title}</Text>
            <Text style={[type(14), {color: colors.secondaryText}]}>{line}</Text>
            <ProgressBar thin progress={progress} color={color} />
          </View>
          <Text style={[type(16, '700'), {color: colors.text}]}>{progress ? `${progress}%` : '—'}</Text>
        </View>
      ))}
    </>
  )
}

/**
 * The words take the room between the dot and the percentage, which gives the bar its width.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  dot: {width: 12, height: 12, borderRadius: 6},
  words: {flex: 1, minWidth: 0, gap: 6},
})
