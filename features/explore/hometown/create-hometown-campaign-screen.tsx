/*
 * Shows the form for setting up a campaign, from scope and task settings to blessing and shown
 * identity, with a cost preview and the pay button below. One choices object in the screen feeds
 * the sections, and they report edits as partial changes through a single function. That function
 * also drops the funding preview, so a preview and the choices behind it stay together. The button
 * turns the choices into a draft and hands it to the funding hook, which on completion leads to
 * the campaign's own page.
 */
import {Image} from 'expo-image'
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {StyleSheet, Text, TextInput, View} from 'react-native'
import village from '@/assets/images/hometown-campaign.jpg'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {colors as palettes, numeralFont, radii, type, typography, useAppTheme} from '@/shell/theme'
import {CampaignButton} from './campaign-button'
import {
  type CampaignChoices,
  campaignFigures,
  draftOf,
  firstChoices,
  identityOptions,
  LONGEST_BLESSING,
  scopeOptions,
} from './campaign-choices'
import {CampaignCard, CampaignSection, Choice} from './campaign-section'
import {hometownColors} from './hometown-colors'
import {TaskSettings} from './task-settings'
import {useCampaignFunding} from './use-campaign-funding'

export function CreateHometownCampaignScreen() {
  const {colors, isDark, scheme} = useAppTheme()
  const router = useRouter()
  // The form opens filled in with firstChoices, so there is a complete draft from the first render
  // on.
  const [choices, setChoices] = useState(firstChoices)
  // Replacing the route takes the form out of the history, so going back from the new campaign
  // doesn't land on a form that has already been used.
  const funding = useCampaignFunding((id) => router.replace({pathname: '/hometown/[id]', params: {id}}))

  // All edits must go through here. A section that set the choices by itself would leave a preview
  // standing that was made from older values.
  function change(changes: Partial<CampaignChoices>) {
    funding.dropPreview()
    // Merging into the current state, not into the choices of this render, keeps both edits when
    // two arrive before the next render.
    setChoices((current) => ({...current, ...changes}))
  }

  // With taps set to handled, an option or the pay button reacts to the first tap while the
  // keyboard is open, instead of that tap only closing the keyboard. The blessing counter uses the
  // same limit as the input's maxLength and starts at 18/50 for the default blessing. The draft is
  // built at the moment of the press, from the choices then on screen.
  return (
    <GlassScreen
      title="认领助农推广任务包"
      backgroundColor={isDark ? colors.background : colors.elevated}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={pageColumn}
    >
      <CampaignInvitation />
      <View style={styles.sections}>
        <CampaignSection number="01" title="投放范围" description="选择想要投放任务的地区">
          <ScopeOptions choices={choices} onChange={change} />
        </CampaignSection>
        <CampaignSection number="02" title="任务设置" description="设置任务数量、奖励与发放方式">
          <TaskSettings choices={choices} onChange={change} />
        </CampaignSection>
        <CampaignSection number="03" title="祝福语" description="写下祝福，传递温暖与美好">
          <CampaignCard>
            <View style={styles.blessing}>
              <Text style={[styles.quote, {color: hometownColors[scheme].violet.accent}]}>“</Text>
              <TextInput
                accessibilityLabel="祝福语"
                value={choices.blessing}
                onChangeText={(blessing) => change({blessing})}
                maxLength={LONGEST_BLESSING}
                style={[styles.blessingInput, {color: colors.text}]}
              />
            </View>
            <Text style={[styles.counter, {color: colors.secondaryText}]}>
              {`${choices.blessing.length}/${LONGEST_BLESSING}`}
            </Text>
          </CampaignCard>
        </CampaignSection>
        <CampaignSection number="04" title="展示身份" description="选择如何展示你的身份">
          <View role="radiogroup" style={styles.identities}>
            {identityOptions.map(({name, detail}) => (
              <Choice
                key={name}
                label={`${name}，${detail}`}
                selected={name === choices.identity}
                onPress={() => change({identity: name})}
                style={styles.identity}
              >
                <Text style={[styles.identityName, {color: colors.text}]}>{name}</Text>
                <Text style={[styles.identityDetail, {color: colors.secondaryText}]}>{detail}</Text>
              </Choice>
            ))}
          </View>
        </CampaignSection>
        <CampaignPreviewPanel
          choices={choices}
          isPreviewed={funding.isPreviewed}
          busy={funding.busy}
          onProceed={() => funding.proceed(draftOf(choices))}
        />
      </View>
    </GlassScreen>
  )
}

/**
 * Each detail has a line break because the three entries share one row and are narrow. The titles
 * are used as keys, so they must differ.
 */
const values = [
  {icon: 'checkmark.seal.fill', title: '真实参与', detail: '简单任务\n真实有效'},
  {icon: 'person.2.fill', title: '村村受益', detail: '定向投放\n精准触达'},
  {icon: 'shield.checkered', title: '公开透明', detail: '进度可见\n成果可查'},
]

/** The picture is a sunny one in both schemes, and so is the panel on it. */
const sunny = {
  accent: hometownColors.light.violet.accent,
  text: palettes.light.text,
  secondaryText: '#4B5563',
}

/**
 * Takes its colours from the fixed sunny set and not from the theme, so it looks the same in light
 * and dark.
 */
function CampaignInvitation() {
  // The panel's top margin of -44 pulls it over the picture: the picture is 240 high, so the panel
  // starts at 196.
  return (
    <View>
      <Image source={village} contentFit="cover" contentPosition={{top: '60%'}} style={styles.picture} />
      <View style={styles.panel}>
        <Text style={styles.eyebrow}>助农增收 · 真实参与 · 公开透明</Text>
        <Text role="heading" style={styles.invitationTitle}>
          发起助农推广任务包
        </Text>
        <Text style={styles.invitationDetail}>你的心意，让更多乡亲看见好物，收获更多收入</Text>
        <View style={styles.values}>
          {values.map((value) => (
            <View key={value.title} style={styles.value}>
              <SymbolView name={value.icon} size={20} tintColor={sunny.accent} />
              <View style={styles.valueWords}>
                <Text style={styles.valueTitle}>{value.title}</Text>
                <Text style={styles.valueDetail}>{value.detail}</Text>
              </View>
            </View>
          ))}
        </View>
      </View>
    </View>
  )
}

/**
 * Only the changed fields are passed to onChange; the screen merges them into the rest.
 */
type ScopeOptionsProps = {choices: CampaignChoices; onChange: (changes: Partial<CampaignChoices>) => void}

/**
 * Keeps no state of its own. Choosing a scope changes only the scope, so the typed regions survive
 * a switch from one scope to another, and the region field is there for every scope.
 */
function ScopeOptions({choices: {scope, regions}, onChange}: ScopeOptionsProps) {
  const {colors, scheme} = useAppTheme()
  const {accent} = hometownColors[scheme].violet
  // The chosen scope is marked by outline, icon colour and a tick, while a screen reader gets the
  // state from the radio role in Choice. The line under the field repeats the typed text as it
  // stands.
  return (
    <CampaignCard>
      <View role="radiogroup" style={styles.scopes}>
        {scopeOptions.map(({name, detail, icon}) => (
          <Choice
            key={name}
            label={`${name}，${detail}`}
            selected={name === scope}
            onPress={() => onChange({scope: name})}
            style={styles.scope}
          >
            <SymbolView name={icon} size={21} tintColor={name === scope ? accent : colors.secondaryText} />
            <View style={styles.fill}>
              <Text style={[typography.cardTitle, {color: colors.text}]}>{name}</Text>
              <Text style={[styles.scopeDetail, {color: colors.secondaryText}]}>{detail}</Text>
            </View>
            {name === scope && <Text style={[styles.mark, {color: accent}]}>✓</Text>}
          </Choice>
        ))}
      </View>
      <TextInput
        accessibilityLabel="投放地区"
        value={regions}
        onChangeText={(typed) => onChange({regions: typed})}
        placeholder="输入投放地区"
        placeholderTextColor={colors.secondaryText}
        style={[
          styles.regionInput,
          {color: colors.text, backgroundColor: colors.elevated, borderColor: colors.separator},
        ]}
      />
      <Text style={[typography.body, {color: colors.secondaryText}]}>
        已选地区：<Text style={[styles.regions, {color: colors.text}]}>{regions}</Text> 等地区
      </Text>
    </CampaignCard>
  )
}

/**
 * The panel doesn't know which step a press performs: onProceed is the same before and after the
 * preview, and isPreviewed only changes the button's wording from 预览 to 确认.
 */
type CampaignPreviewPanelProps = {
  choices: CampaignChoices
  isPreviewed: boolean
  busy: boolean
  onProceed: () => void
}

/** What the campaign costs, and the button that prepares it and then pays for it. */
function CampaignPreviewPanel({choices, isPreviewed, busy, onProceed}: CampaignPreviewPanelProps) {
  const {colors, scheme} = useAppTheme()
  const {violet} = hometownColors[scheme]
  // Worked out from the choices on each render, so the amounts follow an edit at once and need no
  // preview. The first choices, 100 tasks at 1.5 yuan, show ¥183.00 to pay.
  const figures = campaignFigures(choices)
  // Each figure is one accessible element, so label and amount are read together instead of as two
  // loose texts. The accent goes to the last figure, which has to remain the total.
  return (
    <CampaignCard>
      <Text role="heading" style={[styles.panelTitle, {color: colors.text}]}>
        任务包预览
      </Text>
      <View style={styles.figures}>
        {figures.map(({label, amount}, index) => (
          <View key={label} accessible accessibilityLabel={`${label} ${amount}`} style={styles.figure}>
            <CappedText largest={1.1} style={[styles.label, {color: colors.secondaryText}]}>
              {label}
            </CappedText>
            <CappedText
              largest={1.2}
              style={[styles.amount, {color: index === figures.length - 1 ? violet.accent : colors.text}]}
            >
              {amount}
            </CappedText>
          </View>
        ))}
      </View>
      <CampaignButton
        label={`${isPreviewed ? '确认' : '预览'}任务包并支付 ›`}
        colors={violet}
        busy={busy}
        onPress={onProceed}
      />
      <Text style={[styles.notice, {color: colors.secondaryText}]}>
        非投资理财或募捐产品，出资人不会获得经济收益
      </Text>
    </CampaignCard>
  )
}

/**
 * The scope and identity styles are laid over those of Choice. Scope turns its centred column into
 * a row and widens the side padding from 2 to 14; identity shares the row's width equally. A
 * minWidth of 0 lets the blessing input shrink beside the quotation mark.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  sections: {paddingHorizontal: 16, paddingTop: 24, gap: 28},
  blessing: {flexDirection: 'row', alignItems: 'center', gap: 6},
  quote: {...type(32), ...numeralFont.bold, height: 30},
  blessingInput: {flex: 1, minWidth: 0, minHeight: 48, fontSize: 15},
  counter: {...type(13), textAlign: 'right', fontVariant: ['tabular-nums']},
  identities: {flexDirection: 'row', gap: 8},
  identity: {flex: 1, paddingVertical: 12, gap: 2},
  identityName: {...type(16, '600'), textAlign: 'center'},
  identityDetail: {...type(13), textAlign: 'center'},

  picture: {width: '100%', height: 240},
  panel: {
    marginTop: -44,
    marginHorizontal: 12,
    borderRadius: radii.panel,
    padding: 16,
    gap: 6,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 6px 24px rgba(29, 23, 51, 0.12)',
  },
  eyebrow: {...type(13, '600'), color: sunny.accent},
  invitationTitle: {...type(24, '700'), color: sunny.text},
  invitationDetail: {...type(14), color: sunny.secondaryText},
  values: {flexDirection: 'row', gap: 6, marginTop: 8},
  value: {flex: 1, flexDirection: 'row', gap: 5},
  valueWords: {flex: 1, gap: 2},
  valueTitle: {...type(14, '600'), color: sunny.text},
  valueDetail: {...type(12), color: sunny.secondaryText},

  scopes: {gap: 8},
  scope: {flexDirection: 'row', gap: 12, paddingHorizontal: 14, paddingVertical: 9},
  scopeDetail: type(14),
  mark: type(20, '700'),
  regionInput: {
    minHeight: 50,
    borderWidth: 1,
    borderRadius: radii.control,
    paddingHorizontal: 14,
    fontSize: 17,
  },
  regions: type(15, '700'),

  panelTitle: type(18, '700'),
  figures: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    gap: 4,
    paddingBottom: 4,
  },
  figure: {gap: 2},
  label: type(12),
  amount: {...type(20), ...numeralFont.bold},
  notice: {...type(13), textAlign: 'center'},
})
