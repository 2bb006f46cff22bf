/*
 * Draws the fields and the submit footer for the four kinds of refund form. Both parts work on the
 * same draft from useRefundDraft: the fields write to it through change, and the footer asks it
 * for the first error and blocks the button while there is one. A request has the most fields,
 * with reason and amount; supplement and reject have a note and evidence, and escalate has the
 * note alone. Sending is left to onSubmit.
 */
import {StyleSheet, Text, TextInput, View} from 'react-native'
import type {RefundAsset} from '@/api/schema/refund'
import {refundAmountCents, refundReasonIds, refundReasonLabels} from '@/api/schema/refund-rules'
import {yuanText} from '@/api/schema/settlement'
import {Chips} from '@/shell/controls/chips'
import {PublishPrimary} from '@/shell/controls/publish-buttons'
import {typedNumber} from '@/shell/controls/typed-number'
import {WaitingLine} from '@/shell/controls/waiting-line'
import {numeralFont, radii, type, typography, useAppTheme} from '@/shell/theme'
import {RefundEvidenceEditor} from './refund-evidence-editor'
import type {RefundDraft, RefundForm} from './use-refund-draft'

type RefundFormFieldsProps = {
  kind: RefundForm['kind']
  /**
   * Used only to name the note field for screen readers; no heading is drawn from it.
   */
  title: string
  draft: RefundDraft
  /** The evidence that this party has handed in before. */
  attached: RefundAsset[]
  disabled: boolean
}

/**
 * Returns a fragment, so the spacing between the parts is up to the container around it.
 */
export function RefundFormFields({kind, title, draft, attached, disabled}: RefundFormFieldsProps) {
  const {colors} = useAppTheme()
  // The amount here is already the effective one: the refundable sum until somebody types, then
  // whatever was typed. Each call to change replaces just the field it names. The counter under
  // the note uses its raw length, while the draft trims the text before sending, so surrounding
  // spaces count in one and not in the other.
  const {amount, note, reasonType, evidence, change} = draft
  // Reason and amount belong to a request only. The evidence editor has a condition of its own,
  // since escalate sends an empty list of assets and must not offer to add any.
  const isRequest = kind === 'request'
  // Shared by the note box and the frame around the amount, so that both follow the theme in the
  // same way.
  const field = {color: colors.text, borderColor: colors.separator, backgroundColor: colors.elevated}
  return (
    <>
      {isRequest && (
        <View style={styles.part}>
          <Heading>退款原因</Heading>
          <Chips
            names={refundReasonIds}
            labelOf={(reason) => refundReasonLabels[reason]}
            selected={reasonType}
            onSelect={(reason) => change({reasonType: reason})}
            disabled={disabled}
            fill={colors.primaryButtonSoft}
            color={colors.text}
            chipStyle={[styles.reason, {borderColor: colors.primaryButtonSoft}]}
            labelStyle={type(16)}
          />
        </View>
      )}
      <View style={styles.part}>
        <TextInput
          multiline
          accessibilityLabel={`${title}说明`}
          placeholder={isRequest ? '请具体描述问题、发生时间及希望如何处理（10～500字）' : '请填写具体说明'}
          placeholderTextColor={colors.tertiaryText}
          maxLength={500}
          editable={!disabled}
          value={note}
          onChangeText={(text) => change({note: text})}
          textAlignVertical="top"
          style={[styles.note, field]}
        />
        <Text style={[type(13), styles.count, {color: colors.secondaryText}]}>{note.length}/500</Text>
      </View>
      {kind !== 'escalate' && (
        <RefundEvidenceEditor evidence={evidence} attached={attached} disabled={disabled} />
      )}
      {isRequest && (
        <View style={styles.part}>
          <Heading>退款金额</Heading>
          <View style={[styles.amount, field]}>
            <Text style={[numeralFont.semibold, styles.yuan, {color: colors.text}]}>¥ </Text>
            <TextInput
              accessibilityLabel="退款金额"
              keyboardType="decimal-pad"
              maxLength={13}
              editable={!disabled}
              value={amount}
              onChangeText={(text) => change({amount: typedNumber(text)})}
              style={[numeralFont.semibold, styles.number, {color: colors.text}]}
            />
          </View>
        </View>
      )}
    </>
  )
}

type RefundFormFooterProps = {form: RefundForm; draft: RefundDraft; busy: boolean; onSubmit: () => void}

/** Says beside the button why it can't be pressed yet, and for how much it asks: that field lies out of sight. */
export function RefundFormFooter({form, draft, busy, onSubmit}: RefundFormFooterProps) {
  const {colors} = useAppTheme()
  // False for the other kinds and falsy for an amount of 0, and in both cases the line with the
  // sum is left out.
  const sum = form.kind === 'request' && refundAmountCents(draft.amount)
  const asked = sum ? `申请退回 ¥${yuanText(sum)}` : ''
  // While a submission runs the draft is not checked, so no complaint appears beside 提交中…; the
  // button is then held by busy alone. Otherwise an error text both explains and disables: an
  // escalation with a note of spaces gets 请填写具体说明.
  const error = busy ? undefined : draft.errorOf(form)
  // Reject is the provider's answer to a request, so it gets its own wording; the other three
  // kinds share 提交申请.
  const label = form.kind === 'reject' ? '提交处理结果' : '提交申请'
  return (
    <View style={styles.part}>
      {!!error && <WaitingLine>{error}</WaitingLine>}
      {!!asked && <WaitingLine style={[type(17, '600'), {color: colors.text}]}>{asked}</WaitingLine>}
      <PublishPrimary label={busy ? '提交中…' : label} disabled={busy || !!error} press={onSubmit} />
    </View>
  )
}

/**
 * The heading role lets screen readers jump between the parts of the form.
 */
function Heading({children}: {children: string}) {
  const {colors} = useAppTheme()
  return (
    <Text role="heading" style={[type(17, '600'), {color: colors.text}]}>
      {children}
    </Text>
  )
}

const styles = StyleSheet.create({
  part: {gap: 10},
  reason: {minHeight: 48, borderWidth: 1.5, borderRadius: radii.control},
  note: {
    ...typography.bodyLarge,
    minHeight: 130,
    borderWidth: 1,
    borderRadius: radii.control,
    paddingHorizontal: 14,
    paddingVertical: 12,
  },
  count: {alignSelf: 'flex-end', marginTop: -4},
  amount: {
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: radii.control,
    paddingLeft: 14,
  },
  yuan: {fontSize: 22},
  number: {flex: 1, minWidth: 0, minHeight: 52, fontSize: 24, paddingRight: 14, paddingVertical: 0},
})
