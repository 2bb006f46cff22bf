/*
 * Builds the form for starting a campaign and owns its choices. The option controls receive the
 * choices and report partial changes, which all pass through change. The preview panel draws the
 * same choices, and its button hands a draft made from them to the funding hook. That hook keeps
 * the preview and busy state and calls back with the new campaign's id when it is done.
 */
import {useNavigation, useRouter} from 'expo-router'
import {useState} from 'react'
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {showDialog} from '@/shell/dialog'
import {GlassScreen} from '@/shell/glass-screen'
import {pageColumn} from '@/shell/page-column'
import {numeralFont, useAppTheme} from '@/shell/theme'
import {
  type CampaignChoices,
  draftOf,
  firstChoices,
  identityOptions,
  LONGEST_BLESSING,
} from './campaign-choices'
import {CampaignInvitation} from './campaign-invitation'
import {CampaignPreviewPanel} from './campaign-preview-panel'
import {CampaignCard, CampaignSection} from './campaign-section'
import {Choice} from './choice'
import {hometownColors} from './hometown-colors'
import {ScopeOptions} from './scope-options'
import {TaskSettings} from './task-settings'
import {useCampaignFunding} from './use-campaign-funding'

export function CreateHometownCampaign() {
  const {colors, isDark, scheme} = useAppTheme()
  const router = useRouter()
  const navigation = useNavigation()
  const [choices, setChoices] = useState(firstChoices)
  // Funding may finish after the user has opened another screen, so the dialog shows in either
  // case but navigation happens only if this screen is still in front. Replacing instead of
  // pushing keeps the completed form out of the back stack, where it could be submitted again.
  const funding = useCampaignFunding((id) => {
    showDialog('任务包已发起', '进度和成果会持续回传给你。')
    if (navigation.isFocused()) router.replace({pathname: '/hometown/[id]', params: {id}})
  })

  // The preview is dropped on each edit because it belongs to the earlier choices; without this
  // the user could confirm something other than what the form shows. The updater merges into the
  // latest state, so change({blessing}) followed at once by change({identity}) keeps both.
  function change(changes: Partial<CampaignChoices>) {
    funding.dropPreview()
    setChoices((current) => ({...current, ...changes}))
  }

  // Taps are handled while the keyboard is open, so choosing an option or proceeding right after
  // typing the blessing takes one tap and not two. The draft is made at the press, from the
  // choices of the current render.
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
              <Text style={[numeralFont.bold, styles.quote, {color: hometownColors[scheme].violet.accent}]}>
                “
              </Text>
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
 * The zero minimum width lets the input shrink beside the quotation mark when the blessing is
 * long. Equal-width digits keep the counter steady while typing.
 */
const styles = StyleSheet.create({
  sections: {paddingHorizontal: 16, paddingTop: 24, gap: 28},
  blessing: {flexDirection: 'row', alignItems: 'center', gap: 6},
  quote: {height: 30, fontSize: 34, lineHeight: 44},
  blessingInput: {flex: 1, minWidth: 0, minHeight: 48, fontSize: 15},
  counter: {fontSize: 13, lineHeight: 18, textAlign: 'right', fontVariant: ['tabular-nums']},
  identities: {flexDirection: 'row', gap: 8},
  identity: {flex: 1, paddingVertical: 12, gap: 2},
  identityName: {fontSize: 16, lineHeight: 23, fontWeight: '600'},
  identityDetail: {fontSize: 13, lineHeight: 19},
})
