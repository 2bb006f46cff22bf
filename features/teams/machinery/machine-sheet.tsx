/*
 * Shows one machine in a draggable sheet, working from the object it is given and querying nothing
 * itself. Where a type or owner is empty a fallback word appears, while an empty photo, ownership
 * or description is left out altogether. Whether the machine is lent changes both the title and
 * the line on its state.
 */
import {StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {PatientImage} from '@/shell/looks/patient-image'
import {radii, semanticColors, type, typography, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'

export type ShownMachine = {
  machineName: string
  machineType: string
  ownerName: string
  /** Whether it stands ready for the team. */
  isLent: boolean
  /**
   * LentMachine passes none, so the sheet has no such line when opened from there.
   */
  ownership?: string
  description: string
  /**
   * Only the first is drawn here.
   */
  imageUrls: string[]
}

/**
 * open and machine are separate so that the caller can close the sheet and still leave it its
 * content, as TeamMachinery does.
 */
type MachineSheetProps = {open: boolean; machine?: ShownMachine; onClose: () => void}

/** All that is known of a machine. */
export function MachineSheet({open, machine, onClose}: MachineSheetProps) {
  const {colors, scheme} = useAppTheme()
  // Stands after the hook, since hooks must run in the same order on each render, with or without
  // a machine.
  if (!machine) return null
  const {machineName, machineType, ownerName, isLent, ownership, description, imageUrls} = machine
  const [photo] = imageUrls
  return (
    <Sheet
      open={open}
      onClose={onClose}
      draggable
      shade="rgba(0, 0, 0, 0.34)"
      title={isLent ? `${machineName} · 团队作业` : machineName}
      subtitle={machineType || '未分类农机'}
      closeLabel="关闭详情"
      head={{
        icon: <SymbolView name="gearshape.2.fill" size={22} tintColor={semanticColors.content[scheme]} />,
      }}
      contentContainerStyle={styles.content}
    >
      {!!photo && <PatientImage source={photo} contentFit="cover" style={styles.photo} />}
      <View>
        <Fact label="所属成员" value={ownerName || '未知'} />
        <Fact label="当前状态" value={isLent ? '团队内作业' : '可申请调用'} />
        {!!ownership && <Fact label="持有方式" value={ownership} />}
      </View>
      {!!description && (
        <Text selectable style={[typography.bodyLarge, {color: colors.text}]}>
          {description}
        </Text>
      )}
    </Sheet>
  )
}

/**
 * The value takes the width the label leaves and can be selected for copying.
 */
function Fact({label, value}: {label: string; value: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.fact, {borderBottomColor: colors.separator}]}>
      <Text style={[type(16), {color: colors.secondaryText}]}>{label}</Text>
      <Text selectable style={[type(16, '600'), styles.value, {color: colors.text}]}>
        {value}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  content: {paddingHorizontal: 20, paddingTop: 14, paddingBottom: 8, gap: 14},
  photo: {width: '100%', aspectRatio: 16 / 9, borderRadius: radii.card},
  fact: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  value: {flex: 1, textAlign: 'right'},
})
