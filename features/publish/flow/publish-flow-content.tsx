/*
 * Chooses what to show for the current page of the flow and wires it to the steps object, which
 * holds the state and the actions. Values come down in draft, and edits go back through
 * steps.change with a field name and its new value. PublishFooter is exported apart from the
 * pages, because the screen decides whether it stands below the scroll view or is passed in as the
 * last thing inside it. Its button leads to the next page, or finishes on the payment page.
 */
import type {ReactNode} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {formatCardAmount} from '@/api/schema/publication'
import {PublishCoverEditor} from '@/features/publish/cover/publish-cover-editor'
import {
  appendAmountKey,
  missingOn,
  type PublishDraft,
  type PublishPage,
} from '@/features/publish/draft/publish-draft'
import {PublishTeamPicker} from '@/features/teams/publish-team-picker'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {PublishPrimary, PublishSecondary} from '@/shell/controls/publish-buttons'
import {WaitingLine} from '@/shell/controls/waiting-line'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, semanticColors, type, typography, useAppTheme} from '@/shell/theme'
import {MediaAttachment} from './media-attachment'
import {Payment} from './payment'
import {Photo} from './photo'
import {PlaceField} from './place-field'
import {RecordingCard} from './recording-card'
import {Release} from './release'
import {ServiceRadiusField} from './service-radius-field'
import type {PublishSteps} from './use-publish-steps'

type PageProps = {steps: PublishSteps; draft: PublishDraft}

/**
 * barHeight is the space the page's bar covers, added to the top padding so that content starts
 * below it. footer may be empty, when the screen shows it elsewhere or the page has none.
 */
type PublishFlowContentProps = PageProps & {barHeight: number; footer: ReactNode}

/** Every page of publishing but its entry. */
export function PublishFlowContent({steps, draft, barHeight, footer}: PublishFlowContentProps) {
  const {page} = steps
  const {bottom} = useSafeAreaInsets()
  // These two pages hold a short message, so they fill the height and sit in the middle. The flag
  // also keeps the radius and team fields of an 'ability' off them; on 'photo' a separate test
  // does that, and the other pages here show those fields.
  const isCentred = page === 'success' || page === 'recognizing'
  // The amount is changed from here: a keypad key is joined to the current draft.amount by
  // appendAmountKey, and the whole new text is stored. Without a chosen type the payment page is
  // drawn as for 'task'.
  return (
    <ScrollView
      // Each page starts at its top.
      key={page}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="interactive"
      showsVerticalScrollIndicator={false}
      contentContainerStyle={[
        pageColumn,
        styles.page,
        isCentred && styles.centred,
        {paddingTop: barHeight + 16, paddingBottom: 24 + bottom},
      ]}
    >
      {(page === 'voice' || page === 'details') && <Details steps={steps} draft={draft} />}
      {page === 'photo' && <Photo pick={steps.pickMedia} />}
      {page === 'recognizing' && <Recognizing stop={steps.stopWaiting} />}
      {page === 'cover' && (
        <PublishCoverEditor
          draft={draft}
          onChange={steps.change}
          suggestion={steps.suggestion}
          onApply={steps.applySuggestion}
          onKeep={steps.keepOriginal}
          onPolish={steps.prepareCover}
          busy={steps.busy}
          isAbility={steps.type === 'ability'}
        />
      )}
      {page === 'payment' && (
        <Payment
          draft={draft}
          type={steps.type ?? 'task'}
          press={(key) => steps.change('amount', appendAmountKey(draft.amount, key))}
          editPrice={() => steps.turnTo('cover')}
        />
      )}
      {page === 'success' && <Success steps={steps} draft={draft} />}
      {steps.type === 'ability' && !isCentred && page !== 'photo' && (
        <>
          <ServiceRadiusField
            value={draft.serviceRadiusKm ?? ''}
            onChange={(text) => steps.change('serviceRadiusKm', text)}
            disabled={steps.busy}
          />
          <PublishTeamPicker
            teamId={draft.teamId}
            onChange={(id) => steps.change('teamId', id)}
            disabled={steps.busy}
          />
        </>
      )}
      {footer}
    </ScrollView>
  )
}

/**
 * The form behind both 'voice' and 'details'. The recording appears on 'voice' alone, and only
 * when the draft has one; the button for reading text from photos needs at least one image among
 * the media, so films alone don't bring it up.
 */
function Details({steps, draft}: PageProps) {
  const {change} = steps
  return (
    <>
      {draft.media?.some((entry) => entry.type === 'image') && (
        <PublishSecondary label="识别照片文字" press={steps.recognizePhoto} />
      )}
      {steps.page === 'voice' && !!draft.audioUri && (
        <RecordingCard uri={draft.audioUri} duration={draft.audioDuration} rerecord={steps.rerecord} />
      )}
      <Field
        multiline
        counted
        label="要做什么"
        accessibilityLabel="需求内容"
        placeholder="要做什么、什么时候、有什么要求"
        maxLength={1000}
        value={draft.content}
        change={(text) => change('content', text)}
      />
      <PlaceField location={draft.location} onChange={(location) => change('location', location)} />
      <Field
        label="联系电话"
        placeholder="填写联系电话"
        keyboardType="phone-pad"
        returnKeyType="done"
        value={draft.phone}
        change={(text) => change('phone', text)}
      />
      <MediaAttachment media={draft.media} pickMedia={steps.pickMedia} removeMedia={steps.removeMedia} />
      <Release selected={steps.type} select={steps.setType} />
    </>
  )
}

/** For those who don't want to wait for help any more. */
export const GO_ON = '不等了，自己填写'

/**
 * Shown while the draft is being recognized. The button appears only once there is a stop to call,
 * so without one the page simply waits.
 */
function Recognizing({stop}: {stop?: () => void}) {
  const {colors, scheme} = useAppTheme()
  // Keyed by colour scheme: the plain entry colours the symbol and the spinner, and the entry with
  // Soft added to its name fills the disc behind the symbol.
  const green = semanticColors.contract
  return (
    <View style={styles.notice}>
      <View style={[styles.disc, {backgroundColor: green[`${scheme}Soft`]}]}>
        <SymbolView name="waveform.and.magnifyingglass" size={44} tintColor={green[scheme]} />
      </View>
      <Text role="heading" style={[type(20, '700'), styles.middle, {color: colors.text}]}>
        AI 正在整理你的需求
      </Text>
      <Text style={[typography.bodyLarge, styles.middle, {color: colors.secondaryText}]}>
        正在识别关键信息{'\n'}请稍等片刻
      </Text>
      <ActivityIndicator accessibilityLabel="正在识别" color={green[scheme]} />
      {stop && <Button soft label={GO_ON} onPress={stop} style={styles.goOn} />}
    </View>
  )
}

/**
 * The last page, with two ways out: to the publication or out of the flow. An 'ability' shows its
 * price together with the unit; the others show the amount alone, as a sum settled between the two
 * sides.
 */
function Success({steps, draft}: PageProps) {
  const {colors, scheme} = useAppTheme()
  const isAbility = steps.type === 'ability'
  return (
    <View style={styles.success}>
      <View style={styles.notice}>
        <SymbolView name="checkmark.circle.fill" size={64} tintColor={semanticColors.contract[scheme]} />
        <Text role="heading" style={[type(24, '700'), styles.middle, {color: colors.text}]}>
          {isAbility ? '能力集已发布' : '需求已发布'}
        </Text>
        <Text style={[typography.bodyLarge, styles.middle, {color: colors.secondaryText}]}>
          {isAbility
            ? `服务价格 ${formatCardAmount(draft.amount, draft.amountUnit)}`
            : `约定金额 ¥${draft.amount}，由双方线下结算`}
        </Text>
      </View>
      <PublishPrimary label="查看发布" press={steps.viewPublished} />
      <PublishSecondary label="完成" press={steps.close} />
    </View>
  )
}

/**
 * Put behind the payment label, so that a 'contract' reads 确认发布合约. The footer uses 'task' while no
 * type is chosen.
 */
const typeNames = {task: '任务', contract: '合约', ability: '能力集'}
/**
 * Holds the pages that have a footer as well as their labels: hasFooter asks for the key, so
 * adding a page here gives it the button too.
 */
const footerLabels: Partial<Record<PublishPage, string>> = {
  voice: '整理并选封面',
  details: '整理并选封面',
  cover: '预览并确认',
  payment: '确认发布',
}
export const hasFooter = (page: PublishPage) => page in footerLabels

/** The one button that leads on, and what it waits for. */
export function PublishFooter({steps, draft}: PageProps) {
  const {page, type: kind, busy, suggestion, finish, next} = steps
  const isPayment = page === 'payment'
  // What this page still needs, as names ready to be shown; which fields count depends on the page
  // and the type.
  const missing = missingOn(page, draft, kind)
  // An unanswered suggestion comes before missing fields, so one reason shows at a time. Two
  // missing names are joined as 还需填写：甲、乙. With nothing missing this is false, which frees the
  // button.
  const reason = suggestion ? '请先确认整理结果' : missing.length > 0 && `还需填写：${missing.join('、')}`
  // While busy the reason is hidden, but the button stays disabled by busy itself. Its label turns
  // to 正在处理… on isWorking, not on busy, so a short hold doesn't make the words flicker.
  return (
    <View style={styles.footer}>
      {reason && !busy && <WaitingLine>{reason}</WaitingLine>}
      <PublishPrimary
        label={
          steps.isWorking ? '正在处理…' : `${footerLabels[page]}${isPayment ? typeNames[kind ?? 'task'] : ''}`
        }
        disabled={busy || !!reason}
        press={isPayment ? finish : next}
      />
    </View>
  )
}

/**
 * flexGrow lets a short page reach the full height of the scroll view; without it there would be
 * no room to centre in.
 */
const styles = StyleSheet.create({
  page: {gap: 18, paddingHorizontal: 16},
  centred: {flexGrow: 1, justifyContent: 'center'},
  notice: {alignItems: 'center', gap: 14, paddingVertical: 24},
  disc: {width: 112, height: 112, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  goOn: {paddingHorizontal: 24},
  middle: {textAlign: 'center'},
  success: {gap: 12},
  footer: {gap: 8},
})
