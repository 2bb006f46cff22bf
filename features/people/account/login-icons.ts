import CheckDrawing from 'iconoir/Check'
import ShieldCheckDrawing from 'iconoir/ShieldCheck'
import UserDrawing from 'iconoir/User'
import {glyph} from '@/shell/icons/glyph'

// By themselves: the first screen would otherwise wait for the drawings of all icons.
export const Check = glyph(CheckDrawing)
export const ShieldCheck = glyph(ShieldCheckDrawing)
export const User = glyph(UserDrawing)
