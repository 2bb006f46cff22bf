/*
 * Draws one lent machine as a card that opens its details when pressed. The access record gives
 * name, type and owner, while the pictures come from a query for the owner's public machinery, in
 * which the same machine is looked up. Until that query has data, or when it holds no such
 * machine, the card shows no photo but can still be pressed.
 */
import {useQuery} from '@tanstack/react-query'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {publicMachineryQuery} from '@/api/queries/people'
import type {TeamMember} from '@/api/schema/team'
import {isSameMachine, type TeamMachineryAccess} from '@/api/schema/team-tools'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pressed as underFinger, radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {MachinePicture} from './machine-picture'
import type {ShownMachine} from './machine-sheet'

type LentMachineProps = {
  machine: TeamMachineryAccess
  /**
   * Undefined when the owner is not among the team's members. The card then has only the name in
   * the access record and no avatar picture.
   */
  owner?: TeamMember
  /**
   * Gets what the sheet is to show as it stands at the press. Pictures that load later do not
   * reach a sheet that is already open.
   */
  onOpen: (machine: ShownMachine) => void
}

/** A machine that stands ready for the team. */
export function LentMachine({machine, owner, onOpen}: LentMachineProps) {
  const {machineName, machineType, ownerId, ownerName} = machine
  const {colors, scheme} = useAppTheme()
  // May be undefined, which leaves the foot as a plain row. Otherwise it brings one style for the
  // foot and one for its last part.
  const ownLine = useOwnLine()
  // Its pictures are where its owner keeps them.
  const {data: profile} = useQuery(publicMachineryQuery(ownerId))
  // `?? {}` covers a missing profile or machine, and the default then makes the list empty. So
  // imageUrls[0] can be read at once: it is undefined, and MachinePicture draws its icon.
  const {imageUrls = []} = profile?.machineItems.find((item) => isSameMachine(item, machine)) ?? {}
  // `||` also passes over an empty name in the record. With neither name, the avatar, the line and
  // the spoken label each have their own fallback word.
  const name = ownerName || owner?.nickname
  const green = semanticColors.contract[scheme]
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${machineName}，负责人${name || '未知'}，查看团队作业`}
      onPress={() =>
        onOpen({
          machineName,
          machineType,
          ownerName,
          isLent: true,
          description: '团队内作业信息将在排班和作业记录中持续更新',
          imageUrls,
        })
      }
      style={({pressed}) => [
        styles.card,
        {backgroundColor: colors.surface, borderColor: colors.separator},
        pressed && underFinger,
      ]}
    >
      <View style={styles.row}>
        <MachinePicture photo={imageUrls[0]} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={[type(17, '700'), {color: colors.text}]}>
            {machineName}
          </Text>
          <View style={styles.state}>
            <Text style={[type(14), {color: colors.secondaryText}]}>{machineType || '未分类'}</Text>
            <View style={styles.busy}>
              <View style={[styles.dot, {backgroundColor: green}]} />
              <Text style={[type(14), {color: green}]}>团队作业中</Text>
            </View>
          </View>
        </View>
      </View>
      <View style={[styles.row, styles.foot, ownLine?.row, {borderTopColor: colors.separator}]}>
        <UserAvatar uri={owner?.avatarUrl} label={name || '未'} size={28} />
        <Text style={[type(13), {color: colors.secondaryText}]}>负责人</Text>
        <Text numberOfLines={1} style={[type(15, '600'), styles.owner, {color: colors.text}]}>
          {name || '未知成员'}
        </Text>
        <View style={[styles.more, ownLine?.alone]}>
          <Text style={[type(14), {color: colors.secondaryText}]}>作业信息</Text>
          <SymbolView name="chevron.right" size={14} tintColor={colors.tertiaryText} />
        </View>
      </View>
    </Pressable>
  )
}

/**
 * foot follows row in the style list, so its gap of 8 wins over the row's 12.
 */
const styles = StyleSheet.create({
  card: {padding: 12, gap: 10, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1, minWidth: 0, gap: 4},
  state: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10},
  busy: {flexDirection: 'row', alignItems: 'center', gap: 6},
  dot: {width: 7, height: 7, borderRadius: 3.5},
  foot: {gap: 8, paddingTop: 10, borderTopWidth: StyleSheet.hairlineWidth},
  owner: {flex: 1, minWidth: 0},
  more: {flexDirection: 'row', alignItems: 'center', gap: 8},
})
