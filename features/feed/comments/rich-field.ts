import type {Ref} from 'react'

/** What the owner of a rich field can do with it. Places are counted in UTF-16 units, as text fields do. */
export type RichEmojiTextInputHandle = {
  focus: () => void
  blur: () => void
  clear: () => void
  getSelection: () => Selection
  setSelection: (selection: Selection) => void
}
export type Selection = {start: number; end: number}

export type RichEmojiTextInputProps = {
  ref?: Ref<RichEmojiTextInputHandle>
  value: string
  maxLength: number
  placeholder: string
  onChangeText: (text: string) => void
  onSelectionChange?: (selection: Selection) => void
  onFocus: () => void
  /** The return key sends. */
  onSubmit: () => void
}

/** The field and what is drawn over it must break their lines alike. */
export const richText = {fontSize: 17, lineHeight: 24} as const
export const richInsets = {paddingTop: 10, paddingBottom: 10, paddingLeft: 14, paddingRight: 14} as const
export const HIGHEST = 100
