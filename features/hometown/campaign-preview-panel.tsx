/*
 * Turns the current choices into a row of figures and offers the button that moves the campaign
 * forward. The figures are computed anew from the choices at each render, so they cannot lag
 * behind an edit. Whether a preview exists and whether work is running are told by the parent,
 * which also handles the press.
 */
import {StyleSheet, Text, View} from 'react-native'
import {numeralFont, useAppTheme} from '@/shell/theme'
import {CampaignButton} from './campaign-button'
import {type CampaignChoices, campaignFigures} from './campaign-choices'
import {CampaignCard} from './campaign-section'
import {hometownColors} from './hometown-colors'

type CampaignPreviewPanelProps = {
  choices: CampaignChoices
  /**
   * Only changes the button's first word, from 预览 to 确认; onProceed is the same call in both cases,
   * so the parent has to tell the two stages apart.
   */
  isPreviewed: boolean
  busy: boolean
  onProceed: () => void
}

/** What the campaign costs, and the button that prepares it and then pays for it. */
export function CampaignPreviewPanel({choices, isPreviewed, busy, onProceed}: CampaignPreviewPanelProps) {
  const {colors, scheme} = useAppTheme()
  const {violet} = hometownColors[scheme]
  // The order matters, because the last figure is the one drawn in the accent. Labels are used as
  // keys and must be unique.
  const figures = campaignFigures(choices)
  return (
    <CampaignCard>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        任务包预览
      </Text>
      <View style={styles.figures}>
        {figures.map(({label, amount}, index) => (
          <View key={label} accessible accessibilityLabel={`${label} ${amount}`} style={styles.figure}>
            <Text maxFontSizeMultiplier={1.1} style={[styles.label, {color: colors.secondaryText}]}>
              {label}
            </Text>
            <Text
              maxFontSizeMultiplier={1.2}
              style={[
                numeralFont.bold,
                styles.amount,
                {color: index === figures.length - 1 ? violet.accent : colors.text},
              ]}
            >
              {amount}
            </Text>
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
 * Figures wrap to a second row when they do not fit, and the capped font scaling makes that rarer.
 * Each figure is a single accessible element, so its label and amount are read together.
 */
const styles = StyleSheet.create({
  title: {fontSize: 19, lineHeight: 27, fontWeight: '700'},
  figures: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    gap: 4,
    paddingBottom: 4,
  },
  figure: {gap: 2},
  label: {fontSize: 12, lineHeight: 18},
  amount: {fontSize: 20, lineHeight: 26},
  notice: {fontSize: 13, lineHeight: 19, textAlign: 'center'},
})
