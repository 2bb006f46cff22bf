import {Switch} from 'react-native'
import {useAppTheme} from '@/shell/theme'
import {onceATap} from './last-touch'

type ToggleProps = {
  label: string
  value: boolean
  onChange: (value: boolean) => void
  disabled?: boolean
  /** What it is filled with when it is on. */
  fill?: string
}

/** Something that is on or off. */
export function Toggle({label, value, onChange, disabled, fill}: ToggleProps) {
  const {colors} = useAppTheme()
  return (
    <Switch
      accessibilityLabel={label}
      value={value}
      disabled={disabled}
      onValueChange={onceATap(onChange)}
      trackColor={{true: fill ?? colors.success, false: colors.separator}}
      thumbColor="#FFFFFF"
      // The browser has a colour of its own for this.
      {...{activeThumbColor: '#FFFFFF'}}
    />
  )
}
