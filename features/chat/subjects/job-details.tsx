/*
 * Shows the terms of a job in a box that floats over a dark shade. JobDetails takes what it shows
 * from the conversation it is given and loads nothing itself. Whether it is open belongs to the
 * caller: the shade, the cross and the Window each just call onClose. ListRow decides for itself
 * whether a line appears, so JobDetails can list the rows without checking each value first.
 */
import {Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {StatusPill} from '@/shell/looks/status-pill'
import {numeralFont, radii, type, useAppTheme} from '@/shell/theme'
import {Window} from '@/shell/windows/window'
import type {JobConversation} from './work-steps'

type JobDetailsProps = {conversation: JobConversation; open: boolean; onClose: () => void}

/** What the two sides agreed on, in a window over the chat. */
export function JobDetails({conversation, open, onClose}: JobDetailsProps) {
  // These colors are for the box and its words. The shade has a fixed color of its own and looks
  // the same in both schemes.
  const {colors} = useAppTheme()
  // The hook renders again when the window changes size, so the box follows a rotation. A window
  // 390 wide gives a box of 390 - 44 = 346, and one 1024 wide stops at 520. The height is just
  // capped, at 82 percent, so short terms make a short box and long ones scroll below the fixed
  // head.
  const {width, height} = useWindowDimensions()
  // Of these values, location alone gets a fallback, 待补充, so its row is there even when nobody has
  // filled it in. An empty person, time or scale drops its row.
  const {amount, status, person, location, scheduleText, scaleText} = conversation
  const {workDescription, acceptanceRule, disputeRule} = conversation
  // Contracts and tasks share the whole layout. This flag changes the window's title and the icon
  // and caption of the description.
  const isContract = conversation.kind === 'contract'
  const title = isContract ? '合约详情' : '任务详情'
  // The shade comes before the box and fills the window, so it lies underneath: a tap beside the
  // box reaches it and closes the window, while a tap on the box does not. The
  // accessibilityViewIsModal prop keeps VoiceOver from wandering to what lies beside the box, the
  // shade included, which leaves the cross in the head as its way out.
  return (
    <Window open={open} onClose={onClose} aria-label={title}>
      <View style={styles.window}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="关闭弹层"
          onPress={onClose}
          style={[StyleSheet.absoluteFill, styles.shade]}
        />
        <View
          accessibilityViewIsModal
          style={[
            styles.box,
            {width: Math.min(width - 44, 520), maxHeight: height * 0.82, backgroundColor: colors.surface},
          ]}
        >
          <View style={styles.head}>
            <Text role="heading" style={[type(18, '700'), styles.title, {color: colors.text}]}>
              {title}
            </Text>
            <IconButton label="关闭任务详情" onPress={onClose}>
              <SymbolView name="xmark" size={22} tintColor={colors.text} />
            </IconButton>
          </View>
          <ScrollView contentContainerStyle={styles.content}>
            <View style={styles.sum}>
              <Text style={[styles.amount, {color: colors.text}]}>{amount}</Text>
              {!!status && <StatusPill large label={status} />}
            </View>
            <View>
              <ListRow icon="person.fill" label="联系人" value={person} />
              <ListRow icon="mappin.and.ellipse" label="地点" value={location || '待补充'} />
              <ListRow icon="clock" label="时间" value={scheduleText} />
              <ListRow icon="ruler" label="规模" value={scaleText} last />
            </View>
            {!!workDescription && (
              <View style={[styles.description, {backgroundColor: colors.elevated}]}>
                <View style={styles.caption}>
                  <SymbolView
                    name={isContract ? 'list.bullet.rectangle' : 'doc.text'}
                    size={16}
                    tintColor={colors.secondaryText}
                  />
                  <Text style={[type(14, '600'), {color: colors.secondaryText}]}>
                    {isContract ? '作业内容' : '任务说明'}
                  </Text>
                </View>
                <Text selectable style={[type(16), {color: colors.text}]}>
                  {workDescription}
                </Text>
              </View>
            )}
            <View>
              <ListRow icon="checkmark.shield" label="验收规则" value={acceptanceRule} />
              <ListRow icon="exclamationmark.shield" label="异议规则" value={disputeRule} />
              <ListRow icon="banknote" label="结算" value="由双方线下结算" last />
            </View>
          </ScrollView>
        </View>
      </View>
    </Window>
  )
}

/**
 * The value is optional so that callers can pass fields of the conversation as they are. The last
 * flag leaves out the rule below a row and has to be set by hand on the row that ends a block.
 */
type ListRowProps = {icon: string; label: string; value?: string; last?: boolean}

/** Nothing without a value. */
function ListRow({icon, label, value, last = false}: ListRowProps) {
  // This has to stay above the early return. React needs the same hooks in each render, and a
  // value that is empty now may be filled in the next one.
  const {colors} = useAppTheme()
  // An empty text counts as no value here, just like undefined.
  if (!value) return null
  return (
    <View style={[styles.row, !last && styles.ruled, {borderBottomColor: colors.separator}]}>
      <SymbolView name={icon} size={15} tintColor={colors.secondaryText} />
      <Text style={[type(14), styles.label, {color: colors.secondaryText}]}>{label}</Text>
      <Text selectable style={[type(15), styles.value, {color: colors.text}]}>
        {value}
      </Text>
    </View>
  )
}

/**
 * The box clips its content, or the scrolling text would show outside its rounded corners. In a
 * row the label keeps at least 64, so short labels line up, and the value takes the rest and wraps
 * within it.
 */
const styles = StyleSheet.create({
  window: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  shade: {backgroundColor: 'rgba(0, 0, 0, 0.42)'},
  box: {borderRadius: radii.panel, borderCurve: 'continuous', overflow: 'hidden'},
  head: {flexDirection: 'row', alignItems: 'center', paddingLeft: 20, paddingRight: 8, paddingTop: 8},
  title: {flex: 1},
  content: {paddingHorizontal: 20, paddingTop: 4, paddingBottom: 20, gap: 16},
  sum: {alignItems: 'flex-start', gap: 8},
  amount: {...numeralFont.bold, fontSize: 34, lineHeight: 42, fontVariant: ['tabular-nums']},
  row: {minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10},
  ruled: {borderBottomWidth: StyleSheet.hairlineWidth},
  label: {minWidth: 64},
  value: {flex: 1, textAlign: 'right'},
  description: {padding: 14, gap: 8, borderRadius: radii.control},
  caption: {flexDirection: 'row', alignItems: 'center', gap: 6},
})
