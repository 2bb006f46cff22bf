/*
 * Shows the present material and shape of the bubbles in a settings row and opens a sheet with a
 * preview and two groups of options. Both values are read from the settings store, and a tap
 * writes straight back to it, so the row, the preview and the ticks follow without any state of
 * their own. Nothing waits for a confirmation; the sheet's button merely closes it.
 */
import {useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useShallow} from 'zustand/react/shallow'
import {pageColumn} from '@/shell/pages/page-column'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import {ChatPreview} from './chat-preview'
import {LookSheet} from './look-sheet'
import {SettingRow} from './setting-row'
import {bubbleLookOf, tellUnkept, useChatBackground} from './use-chat-background'

/**
 * The ids are what the store keeps, the rest is only shown. Thanks to as const they stay literal
 * types, so an id that setBubbleStyle doesn't accept fails to compile.
 */
const materials = [
  {id: 'glass', name: '玻璃', line: '通透、有高光和轻微阴影'},
  {id: 'solid', name: '纯色', line: '颜色饱满，边缘清晰'},
  {id: 'frosted', name: '磨砂', line: '低对比度，柔和不抢背景'},
] as const
const shapes = [
  {id: 'imessage', name: '灵动', line: '圆润轮廓，弧形小尾巴'},
  {id: 'rounded', name: '经典', line: '带方向角，清晰区分收发'},
  {id: 'capsule', name: '柔圆', line: '短句圆润，长文自然舒展'},
  {id: 'compact', name: '紧凑', line: '更小的圆角，更利落'},
] as const

/**
 * Gives undefined for an id that isn't listed, and the row then shows nothing in its place.
 */
const nameOf = (options: readonly {id: string; name: string}[], id: string) =>
  options.find((option) => option.id === id)?.name

/** Leads to the choice of the bubbles' material and shape. */
export function ChatBubbleStylePickerAction() {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const [open, setOpen] = useState(false)
  // useShallow compares the picked look field by field. A new object with equal values then
  // doesn't count as a change and causes no further render.
  const {background, material, shape} = useChatBackground(useShallow(bubbleLookOf))
  // Both setters return promises. The handlers below pass a rejection to tellUnkept, else it would
  // go unhandled.
  const {setBubbleStyle, setBubbleShape} = useChatBackground()
  const close = () => setOpen(false)
  // The note on the material stands only while the background is 'default'. The options can still
  // be tapped then, and the choice is stored for later.
  return (
    <>
      <SettingRow label="气泡样式" onPress={() => setOpen(true)}>
        <Text style={[type(15), {color: colors.secondaryText}]}>
          {nameOf(materials, material)} · {nameOf(shapes, shape)}
        </Text>
      </SettingRow>
      {open && (
        <LookSheet title="气泡样式" closeLabel="完成" onClose={close}>
          <ScrollView contentContainerStyle={[styles.content, {paddingBottom: Math.max(24, bottom)}]}>
            <Text style={[typography.body, {color: colors.secondaryText}]}>选择消息气泡的形状和材质。</Text>
            <ChatPreview
              received="周末一起去走走？"
              sent={'好呀，周六下午见。\n我们可以先去公园散步，再找一家喜欢的小店坐坐，慢慢聊。'}
            />
            <Options
              title="材质"
              note={
                background === 'default'
                  ? '默认背景下总是纯色。选好的材质会在换上背景图片后显示。'
                  : undefined
              }
              options={materials}
              chosen={material}
              onChoose={(id) => void setBubbleStyle(id).catch(tellUnkept)}
            />
            <Options
              title="形状"
              options={shapes}
              chosen={shape}
              onChoose={(id) => void setBubbleShape(id).catch(tellUnkept)}
            />
          </ScrollView>
        </LookSheet>
      )}
    </>
  )
}

/**
 * Id is inferred from the options, so chosen and onChoose are bound to the same set: a group of
 * shapes can't hand a material to its handler.
 */
type OptionsProps<Id extends string> = {
  title: string
  note?: string
  options: readonly {id: Id; name: string; line: string}[]
  chosen: Id
  onChoose: (id: Id) => void
}

/**
 * Holds no choice itself: the tick moves once the caller passes another chosen id. A tap on the
 * option already chosen calls onChoose again. The double negation before the note keeps an empty
 * string from ending up as bare text inside a View, which React Native rejects.
 */
function Options<Id extends string>({title, note, options, chosen, onChoose}: OptionsProps<Id>) {
  const {colors} = useAppTheme()
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={title} style={styles.options}>
      <Text role="heading" style={[type(16, '700'), {color: colors.text}]}>
        {title}
      </Text>
      {!!note && <Text style={[type(14), {color: colors.secondaryText}]}>{note}</Text>}
      {options.map(({id, name, line}) => {
        const isChosen = id === chosen
        return (
          <Pressable
            key={id}
            accessibilityRole="radio"
            aria-checked={isChosen}
            onPress={() => onChoose(id)}
            style={({pressed}) => [
              styles.option,
              {borderColor: isChosen ? colors.tint : colors.separator, backgroundColor: colors.surface},
              pressed && underFinger,
            ]}
          >
            <View style={styles.words}>
              <Text style={[type(16, '600'), {color: colors.text}]}>{name}</Text>
              <Text style={[type(14), {color: colors.secondaryText}]}>{line}</Text>
            </View>
            <Text style={[type(18, '700'), {color: isChosen ? colors.tint : colors.tertiaryText}]}>
              {isChosen ? '✓' : '○'}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 18},
  options: {gap: 8},
  option: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderWidth: 1.5,
    borderRadius: radii.control,
  },
  words: {flex: 1},
})
