/*
 * Wraps the shared button with fixed measurements and a colour pair given by the page, passing
 * label, busy, disabled and onPress straight through.
 */
import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {Button} from '@/shell/button'
import type {AccentColors} from './hometown-colors'

/**
 * Picking just these four props keeps size and fill out of the callers' hands, so campaign buttons
 * stay alike.
 */
type CampaignButtonProps = Pick<ComponentProps<typeof Button>, 'label' | 'busy' | 'disabled' | 'onPress'> & {
  colors: AccentColors
}

/** The main button of a campaign's page, in the page's accent. */
export function CampaignButton({colors, ...button}: CampaignButtonProps) {
  return (
    <Button
      {...button}
      fill={colors.accent}
      color={colors.onAccent}
      style={styles.button}
      labelStyle={styles.label}
      pressedOpacity={0.75}
    />
  )
}

const styles = StyleSheet.create({
  button: {minHeight: 54, paddingHorizontal: 18, paddingVertical: 10},
  label: {fontSize: 18, lineHeight: 25, fontWeight: '600'},
})
