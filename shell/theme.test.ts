import {existsSync} from 'node:fs'
import {expo} from '@/app.json'
import {numeralFont} from './theme'

type FontPlugin = [
  string,
  {android: {fonts: {fontFamily: string; fontDefinitions: {path: string; weight: number}[]}[]}},
]

// Loaded at run time alone, a face has no bold: a phone would show the system's font in its place.
test.each(Object.values(numeralFont))(
  '$fontFamily is built into the phone app',
  ({fontFamily, fontWeight}) => {
    const [, {android}] = expo.plugins.find(([name]) => name === 'expo-font') as unknown as FontPlugin
    const [face] = android.fonts.find((font) => font.fontFamily === fontFamily)?.fontDefinitions ?? []
    expect(face?.weight).toBe(Number(fontWeight))
    expect(existsSync(`node_modules/${face?.path}`)).toBe(true)
  },
)
