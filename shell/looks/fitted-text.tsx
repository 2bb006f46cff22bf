import {Text, type TextProps} from 'react-native'

export type FittedTextProps = TextProps & {
  /** How far it shrinks at most, as a share of its size. */
  smallest: number
}

/** One line that shrinks until it fits. */
export const FittedText = ({smallest, ...text}: FittedTextProps) => (
  <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={smallest} {...text} />
)
