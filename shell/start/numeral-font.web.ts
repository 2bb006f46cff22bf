import semibold from '@/assets/fonts/BarlowSemiCondensed_600SemiBold.woff2'
import bold from '@/assets/fonts/BarlowSemiCondensed_700Bold.woff2'
import {numeralFont} from '@/shell/theme'

// The browser fetches a font when the first amount is drawn, and shows that in the system's until then.
const face = ({fontFamily, fontWeight}: {fontFamily: string; fontWeight: string}, address: string) =>
  `@font-face {font-family: ${fontFamily}; font-weight: ${fontWeight}; font-display: swap; src: url(${address})}`

const style = document.createElement('style')
style.textContent = face(numeralFont.semibold, semibold) + face(numeralFont.bold, bold)
document.head.append(style)
