import {semanticColors} from '@/shell/theme'

const {light, dark, lightSoft, darkSoft} = semanticColors.content

/** Green marks the tasks of a campaign, violet the making of one. */
export const hometownColors = {
  light: {
    green: {accent: '#21704B', soft: '#E8F4ED', onAccent: '#FFFFFF'},
    violet: {accent: light, soft: lightSoft, onAccent: '#FFFFFF'},
  },
  dark: {
    green: {accent: '#83DDB0', soft: '#12261C', onAccent: '#14251B'},
    violet: {accent: dark, soft: darkSoft, onAccent: '#1D1733'},
  },
}
export type AccentColors = (typeof hometownColors)['light']['green']
