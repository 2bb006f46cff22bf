/*
 * Draws one machine as a card in a swipeable row with buttons to pin and to delete it. Tapping
 * opens the register screen with the row's position in the list, while pinning and deleting hand
 * over the machine itself. Both changes run unawaited through orTell, which reports a failure in a
 * dialog.
 */
import {useRouter} from 'expo-router'
import {StyleSheet, View} from 'react-native'
import {removeMachine, sortMachines} from '@/api/queries/machinery'
import type {MachineItem} from '@/api/schema/machinery'
import {MachineryCard} from '@/features/people/profile/machinery-card'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {SwipeRow} from '@/shell/lists/message-swipeable'
import {useAppTheme} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'

/**
 * Nobody waits for the promise, so the catch here keeps a failure from becoming an unhandled
 * rejection. Success shows nothing.
 */
export const orTell = (saved: Promise<unknown>) =>
  void saved.catch((error: unknown) => tellFailure('保存失败', error))

/** One of one's own machines: it opens when it is tapped, and uncovers its buttons when it is swiped. */
export function MachineRow({machine, index}: {machine: MachineItem; index: number}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const {machineName, machineType} = machine
  // Removal starts only from the second button of the dialog. A machine with an empty name is
  // called by its type in the question.
  const confirmRemoval = () =>
    showDialog('删除设备？', `“${machineName || machineType}”删除后无法恢复。`, [
      {text: '取消', style: 'cancel'},
      {text: '删除', style: 'destructive', onPress: () => orTell(removeMachine(machine))},
    ])
  return (
    <View style={styles.row}>
      <SwipeRow
        owner={JSON.stringify(machine)}
        accessibilityLabel={`查看${machineName}`}
        actions={[
          {
            label: index ? '置顶' : '已置顶',
            accessibilityLabel: `置顶${machineName}`,
            icon: 'pin.fill',
            backgroundColor: '#D98A1F',
            disabled: !index,
            // The row at index 0 is already on top, so its button is disabled and labelled as
            // done.
            onPress() {
              selectionHaptic()
              orTell(sortMachines([machine]))
            },
          },
          {
            label: '删除',
            accessibilityLabel: `删除${machineName}`,
            icon: 'trash.fill',
            backgroundColor: '#D92D20',
            onPress: confirmRemoval,
          },
        ]}
        onOpen={() => router.push({pathname: '/machinery-register', params: {index: String(index)}})}
        style={{backgroundColor: colors.chatBackground}}
      >
        <View style={styles.card}>
          <MachineryCard item={machine} />
        </View>
      </SwipeRow>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {paddingHorizontal: 16, paddingTop: 12},
  card: {flex: 1},
})
