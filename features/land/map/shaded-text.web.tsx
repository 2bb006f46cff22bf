import type {TextProps} from 'react-native'
import {CappedText} from '@/shell/looks/capped-text'

/** A browser draws any number of shadows under one text. */
const shadow = {textShadow: Array(3).fill('0 1px 2px rgba(18,35,22,0.95)').join()} as object

export const ShadedText = ({style, ...text}: TextProps) => (
  <CappedText numberOfLines={1} largest={1.2} style={[shadow, style]} {...text} />
)
