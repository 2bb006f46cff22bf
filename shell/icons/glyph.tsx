import type {ComponentType} from 'react'
import type {SvgProps} from 'react-native-svg'

type GlyphProps = Omit<SvgProps, 'width' | 'height'> & {size?: number}
export type Glyph = ComponentType<GlyphProps>

/** Makes an icon of a drawing. The defaults also stand in for a prop that a caller passes on as undefined. */
export function glyph(Drawing: ComponentType<SvgProps>): Glyph {
  return function Glyph({size = 24, color = 'black', strokeWidth = 1.5, ...rest}) {
    return <Drawing width={size} height={size} color={color} strokeWidth={strokeWidth} {...rest} />
  }
}
