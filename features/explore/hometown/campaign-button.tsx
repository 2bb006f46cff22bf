/*
 * Draws the shared shell button with a campaign page's colours and padding; callers pass only
 * label, busy, disabled and onPress, so the fill and text colour come from one AccentColors pair.
 */
import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {Button} from '@/shell/controls/button'
import type {AccentColors} from './hometown-colors'

type CampaignButtonProps = Pick<ComponentProps<typeof Button>, 'label' | 'busy' | 'disabled' | 'onPress'> & {
  colors: AccentColors
}

/** The main button of a campaign's page, in the page's accent. */
export function CampaignButton({colors, ...button}: CampaignButtonProps) {
  return <Button {...button} fill={colors.accent} color={colors.onAccent} style={styles.button} />
}

const styles = StyleSheet.create({
  button: {paddingHorizontal: 18, paddingVertical: 10},
})
