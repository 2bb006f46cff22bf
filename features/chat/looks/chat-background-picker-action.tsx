/*
 * Lets the user preview and apply a chat wallpaper, either a preset or a picture of their own. A
 * tap only changes the choice held by the open picker; the button at the bottom stores it and then
 * closes the sheet. A picked picture lives in a temporary file that `usePickedPicture` owns and
 * discards, so it has to be saved before the picker goes.
 */
import {Image} from 'expo-image'
import {useEffect, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {chooseMedia, discardMedia, type Media, saveAsJpeg} from '@/platform/camera/media'
import {LONGEST_SIDE} from '@/platform/pictures/picture-size'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {useAction} from '@/shell/controls/use-action'
import {ChevronRight} from '@/shell/icons/glyphs'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pageColumn} from '@/shell/pages/page-column'
import {useIsOpen} from '@/shell/pages/use-is-open'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {ChatBubbleColorModal} from './chat-bubble-color-picker'
import {ChatPreview} from './chat-preview'
import {LookSheet} from './look-sheet'
import {SettingRow} from './setting-row'
import {CHAT_BACKGROUNDS, customChatBackgroundUri, useChatBackground} from './use-chat-background'

type ChatBackgroundPickerActionProps = {
  /** A line of settings, or a button that asks what to change. */
  variant?: 'row' | 'more'
  /**
   * Called after the choice was stored and the picker told to close, but not when the user
   * cancels.
   */
  onApplied?: () => void
}

/** Leads to the choice of a wallpaper. */
export function ChatBackgroundPickerAction({variant = 'row', onApplied}: ChatBackgroundPickerActionProps) {
  const {colors} = useAppTheme()
  // One value for both sheets, so that opening one closes the other.
  const [open, setOpen] = useState<'background' | 'color'>()
  const close = () => setOpen(undefined)
  const choose = () => setOpen('background')
  // The background picker is mounted only while it is open. Each opening therefore starts from the
  // stored selection, and closing it runs the cleanup that discards a picked picture.
  return (
    <>
      {variant === 'row' ? (
        <SettingRow label="聊天背景" onPress={choose} />
      ) : (
        <IconButton
          label="更多Wenlo操作"
          onPress={() =>
            showDialog('更多', undefined, [
              {text: '聊天背景', onPress: choose},
              {text: '气泡颜色', onPress: () => setOpen('color')},
              {text: '取消', style: 'cancel'},
            ])
          }
        >
          <SymbolView name="ellipsis" size={22} tintColor={colors.text} />
        </IconButton>
      )}
      {open === 'background' && <ChatBackgroundPicker onClose={close} onApplied={onApplied} />}
      <ChatBubbleColorModal visible={open === 'color'} onClose={close} />
    </>
  )
}

/** Keeps a picture that was chosen until another one takes its place or the picker goes. */
function usePickedPicture() {
  const [picture, setPicture] = useState<Media>()
  // A ref rather than a value, because the picking below goes on across awaits and must learn
  // whether the page is still there when it resumes.
  const isOpen = useIsOpen()
  // The cleanup sees the picture of its own render: when another is picked it discards the
  // previous one, and on unmount the last one. Before anything was picked there is nothing to
  // discard.
  useEffect(() => () => picture && discardMedia(picture.uri), [picture])

  const picking = useAction(
    (error) => {
      console.warn('[chat-background] picture not read', error)
      if (isOpen.current) showDialog('无法选择图片', '请确认图片可以在相册中打开，再重试。')
    },
    async (onPicked: () => void) => {
      const [chosen] = await chooseMedia(['image'])
      // Nothing was chosen, so `onPicked` isn't called and both the earlier picture and the
      // current choice stay.
      if (!chosen) return
      const {uri} = chosen
      // The original is discarded whether the conversion works or fails; from here on only the
      // smaller JPEG is used.
      const smaller = await saveAsJpeg(uri, {longest: LONGEST_SIDE, quality: 0.88}).finally(() =>
        discardMedia(uri),
      )
      // The picker went while the picture was being converted. The effect above wouldn't clean up
      // a picture that was never put into its state, so it is discarded here.
      if (!isOpen.current) return discardMedia(smaller.uri)
      setPicture(smaller)
      // Comes last, so that the choice moves to 'custom' only once there is a picture to show.
      onPicked()
    },
  )
  return {picture, picking}
}

type ChatBackgroundPickerProps = {onClose: () => void; onApplied?: () => void}

function ChatBackgroundPicker({onClose, onApplied}: ChatBackgroundPickerProps) {
  const {colors} = useAppTheme()
  // With large type the caption leaves its place over the preview and takes up room of its own.
  const isLarge = useLargeType()
  // The footer keeps at least 12 points below its button: an inset of 34 gives 34, an inset of 0
  // gives 12.
  const {bottom} = useSafeAreaInsets()
  const {selected, customImage, select, saveCustomImageFile} = useChatBackground()
  // Starts from what is stored and then goes its own way, so cancelling leaves the stored
  // background as it was.
  const [choice, setChoice] = useState(selected)
  const {picture, picking} = usePickedPicture()
  // A newly picked picture has to be saved as a file first. Choosing 'custom' without one means
  // the picture stored earlier, for which selecting it is enough.
  const applying = useAction(
    (error) => tellFailure('无法保存背景', error, '请检查本机存储空间后重试。'),
    () => (choice === 'custom' && picture ? saveCustomImageFile(picture) : select(choice)),
    () => {
      // Closing unmounts the picker and thereby discards the picked file, so this must not run
      // before the saving is done.
      onClose()
      onApplied?.()
    },
  )
  // Picking and applying lock each other out. A picture picked during the saving would replace the
  // current one, and the cleanup would discard the file that is being saved.
  const isBusy = picking.busy || applying.busy

  // A picture picked just now goes before the stored one. Without either, the tile for the user's
  // own picture is left out and 'custom' can't be applied.
  const ownPicture = picture?.uri ?? customChatBackgroundUri(customImage)
  const preset = CHAT_BACKGROUNDS.find(({id}) => id === choice)
  // A choice that matches no preset is shown as the user's own picture.
  const shown = preset ?? {name: '我的图片', image: ownPicture}
  // Only the colour of the border changes with the choice; its width stays, so nothing shifts when
  // another tile is chosen.
  const border = (isChosen: boolean) => ({borderColor: isChosen ? colors.tint : colors.separator})
  return (
    <LookSheet title="聊天背景" closeLabel="取消" busy={isBusy} onClose={onClose}>
      <ScrollView contentContainerStyle={styles.content}>
        <Text style={[typography.body, {color: colors.secondaryText}]}>
          选择一张背景，应用到本机的聊天和Wenlo。可随时恢复默认。
        </Text>
        <ChatPreview
          minHeight={330}
          background={choice}
          picture={shown.image}
          received="换个背景，看看聊天的感觉"
          sent="试试这张"
        >
          <Text
            style={[
              styles.caption,
              isLarge && styles.inLine,
              {color: colors.text, backgroundColor: colors.elevated},
            ]}
          >
            {shown.name} · 背景预览
          </Text>
        </ChatPreview>

        <Pressable
          accessibilityRole="button"
          accessibilityLabel="从相册选择聊天背景"
          aria-busy={picking.busy}
          disabled={isBusy}
          onPress={() => void picking.run(() => setChoice('custom'))}
          style={({pressed}) => [
            styles.option,
            border(false),
            pressed && underFinger,
            picking.busy && styles.working,
          ]}
        >
          <SymbolView name="photo" size={24} tintColor={colors.text} />
          <View style={styles.words}>
            <Text style={[type(16, '600'), {color: colors.text}]}>
              {picking.busy ? '正在处理图片…' : '从相册选择'}
            </Text>
            <Text style={[type(14), {color: colors.secondaryText}]}>仅保存在本机，选好后预览并应用</Text>
          </View>
          <ChevronRight size={14} color={colors.tertiaryText} />
        </Pressable>

        {!!ownPicture && (
          <Pressable
            accessibilityRole="radio"
            accessibilityLabel="使用我的图片预览"
            aria-checked={choice === 'custom'}
            disabled={isBusy}
            onPress={() => setChoice('custom')}
            style={({pressed}) => [styles.option, border(choice === 'custom'), pressed && underFinger]}
          >
            <Image source={ownPicture} contentFit="cover" style={styles.thumbnail} />
            <Text style={[type(16, '600'), {color: colors.text}]}>我的图片{choice === 'custom' && ' ✓'}</Text>
          </Pressable>
        )}

        <View accessibilityRole="radiogroup" style={styles.presets}>
          {CHAT_BACKGROUNDS.map(({id, name, image}) => (
            <Pressable
              key={id}
              accessibilityRole="radio"
              accessibilityLabel={name}
              aria-checked={choice === id}
              disabled={isBusy}
              onPress={() => setChoice(id)}
              style={({pressed}) => [styles.tile, border(choice === id), pressed && underFinger]}
            >
              <View style={[styles.sample, {backgroundColor: colors.chatBackground}]}>
                {image && <Image source={image} contentFit="cover" style={StyleSheet.absoluteFill} />}
              </View>
              <Text style={[styles.name, {color: colors.text}]}>
                {name}
                {choice === id && ' ✓'}
              </Text>
            </Pressable>
          ))}
        </View>
        <Text style={[type(13), {color: colors.secondaryText}]}>
          内置图片由Ruvelo绘制。自定义图片不会上传，应用后可离线使用。
        </Text>
      </ScrollView>
      <View style={[styles.footer, {borderTopColor: colors.separator, paddingBottom: Math.max(12, bottom)}]}>
        <Button
          label="使用这个背景"
          busy={applying.busy}
          disabled={isBusy || (choice === 'custom' && !ownPicture)}
          onPress={() => void applying.run()}
          style={styles.apply}
        />
      </View>
    </LookSheet>
  )
}

/**
 * Tiles ask for 40% of the row and grow to fill it, which makes two in a row: at a width of 328
 * two need 2 * 131.2 + 12 = 274.4, while a third would bring it to 417.6 and wraps. A tile left
 * over at the end stretches across the whole row.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, paddingBottom: 24, gap: 14},
  caption: {
    ...type(13, '600'),
    position: 'absolute',
    bottom: 12,
    alignSelf: 'center',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 14,
    overflow: 'hidden',
  },
  inLine: {position: 'relative', bottom: 0, marginTop: 8},
  option: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1.5,
    borderRadius: radii.control,
  },
  working: {opacity: 0.6},
  words: {flex: 1},
  thumbnail: {width: 64, height: 64, borderRadius: radii.badge},
  presets: {flexDirection: 'row', flexWrap: 'wrap', gap: 12},
  tile: {flexGrow: 1, flexBasis: '40%', borderWidth: 1.5, borderRadius: radii.control, overflow: 'hidden'},
  sample: {height: 100},
  name: {...type(15, '600'), textAlign: 'center', paddingVertical: 10},
  footer: {paddingTop: 12, paddingHorizontal: 16, borderTopWidth: StyleSheet.hairlineWidth},
  apply: pageColumn,
})
