import {z} from 'zod'
import {create} from 'zustand'
import clouds from '@/assets/images/chat-backgrounds/clouds.jpg'
import forest from '@/assets/images/chat-backgrounds/forest.jpg'
import lavender from '@/assets/images/chat-backgrounds/lavender.jpg'
import type {Media} from '@/platform/camera/media'
import {
  copyFile,
  deleteFile,
  documentFile,
  fileInfo,
  filesSaved,
  readText,
  replaceFile,
} from '@/platform/storage/files'
import {tellFailure} from '@/shell/windows/dialog'
import type {BubbleMaterial, BubbleShape} from './bubble-metrics'

export const CHAT_BACKGROUNDS = [
  {id: 'default', name: '默认背景', image: undefined},
  {id: 'clouds', name: '粉蓝云海', image: clouds},
  {id: 'forest', name: '青绿雾林', image: forest},
  {id: 'lavender', name: '淡紫天空', image: lavender},
] as const

const LARGEST_BYTES = 20 * 1024 * 1024
const LONGEST_TEXT = 1024
const SETTINGS = 'chat-background.txt'

const isPictureSize = (bytes = 0) => bytes > 0 && bytes <= LARGEST_BYTES

/** Only names of this form are ever opened or deleted. */
export const customChatBackgroundUri = (name?: string) =>
  name && /^chat-wallpaper-[a-z\d-]+\.jpg$/.test(name) ? documentFile(name) : undefined

function usableImage(name?: string) {
  const address = customChatBackgroundUri(name)
  return address !== undefined && isPictureSize(fileInfo(address)?.size)
}

const presetSchema = z.enum(['default', 'clouds', 'forest', 'lavender'])
const within = (least: number, most: number) =>
  z.number().transform((value) => Math.min(most, Math.max(least, value)))

/** What can't be read in the file gives way to the usual look, field by field. */
const settingsSchema = z
  .object({
    selected: z.union([presetSchema, z.literal('custom')]).catch('default'),
    /** The last picture of the person's own. It stays while another wallpaper is chosen. */
    customImage: z.string().refine(usableImage).optional().catch(undefined),
    /** Unless it is chosen, it follows the wallpaper. */
    bubbleOpacity: within(0.25, 1).optional().catch(undefined),
    bubbleStyle: z.enum(['glass', 'solid', 'frosted']).optional().catch(undefined),
    bubbleShape: z.enum(['imessage', 'rounded', 'capsule', 'compact']).optional().catch(undefined),
    headerBlurEnabled: z.boolean().catch(true),
    /** Of the tint over the blur. 0.92 was the usual value once. */
    headerBlurOpacity: z
      .number()
      .transform((value) => (value === 0.92 ? 0.9 : value))
      .pipe(within(0.2, 1))
      .catch(0.8),
    headerLiquidGlassEnabled: z.boolean().catch(false),
  })
  .transform((settings) =>
    settings.selected === 'custom' && !settings.customImage
      ? {...settings, selected: 'default' as const}
      : settings,
  )

export type ChatBackgroundSettings = z.infer<typeof settingsSchema>

function readSettings(): ChatBackgroundSettings {
  try {
    const text = readText(documentFile(SETTINGS)).trim()
    // A preset's name alone is a whole file, too.
    if (presetSchema.safeParse(text).success) return settingsSchema.parse({selected: text})
    if (text.length <= LONGEST_TEXT) return settingsSchema.parse(JSON.parse(text))
  } catch {
    // There is no file yet, or it is damaged.
  }
  return settingsSchema.parse({})
}

type ChatBackgroundState = ChatBackgroundSettings & {
  /** Reads what was chosen in earlier runs. */
  hydrate: () => void
  select: (id: ChatBackgroundSettings['selected']) => Promise<void>
  /** Makes a copy of a picture the wallpaper. */
  saveCustomImageFile: (picture: Pick<Media, 'uri' | 'size'>) => Promise<void>
  setBubbleOpacity: (opacity: number) => Promise<void>
  setBubbleStyle: (material: BubbleMaterial) => Promise<void>
  setBubbleShape: (shape: BubbleShape) => Promise<void>
  setHeaderLiquidGlassEnabled: (enabled: boolean) => Promise<void>
  setHeaderBlurOpacity: (opacity: number) => Promise<void>
}

/**
 * How all chats look on this phone, whoever is signed in. A choice shows at once; its promise fails when it can't be
 * kept.
 */
export const useChatBackground = create<ChatBackgroundState>((set, get) => {
  function write(changes: Partial<ChatBackgroundSettings>) {
    const settings = settingsSchema.parse({...get(), ...changes})
    replaceFile(documentFile(SETTINGS), JSON.stringify(settings))
    set(settings)
  }
  async function change(changes: Partial<ChatBackgroundSettings>) {
    write(changes)
    await filesSaved(documentFile(SETTINGS))
  }

  return {
    ...settingsSchema.parse({}),
    hydrate: () => set(readSettings()),

    async select(selected) {
      if (selected === 'custom' && !usableImage(get().customImage))
        throw new Error('自定义图片已丢失，请重新选择')
      await change({selected})
    },

    async saveCustomImageFile({uri, size}) {
      if (!isPictureSize(size)) throw new Error('图片无法读取或体积过大，请重新选择')
      const previous = customChatBackgroundUri(get().customImage)
      const customImage = `chat-wallpaper-${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 10)}.jpg`
      try {
        await copyFile(uri, documentFile(customImage))
        if (!usableImage(customImage)) throw new Error('图片保存失败')
        write({selected: 'custom', customImage})
      } catch (error) {
        deleteFile(documentFile(customImage))
        throw error
      }
      await filesSaved(documentFile(SETTINGS))
      if (previous) deleteFile(previous)
    },

    setBubbleOpacity: (bubbleOpacity) => change({bubbleOpacity}),
    setBubbleStyle: (bubbleStyle) => change({bubbleStyle}),
    setBubbleShape: (bubbleShape) => change({bubbleShape}),
    setHeaderLiquidGlassEnabled: (headerLiquidGlassEnabled) => change({headerLiquidGlassEnabled}),
    setHeaderBlurOpacity: (headerBlurOpacity) => change({headerBlurOpacity}),
  }
})

/** The picture behind the messages, if there is one. */
export const wallpaperOf = ({selected, customImage}: ChatBackgroundSettings) =>
  selected === 'custom'
    ? customChatBackgroundUri(customImage)
    : CHAT_BACKGROUNDS.find(({id}) => id === selected)?.image

/** How bubbles are drawn. Glass needs a picture to show through. */
export function bubbleLookOf({selected, bubbleOpacity, bubbleStyle, bubbleShape}: ChatBackgroundSettings) {
  const isPlain = selected === 'default'
  return {
    background: selected,
    opacity: bubbleOpacity ?? (isPlain ? 0.82 : 0.52),
    material: isPlain ? 'solid' : (bubbleStyle ?? 'glass'),
    shape: bubbleShape ?? 'rounded',
  } as const
}

/** For a choice that shows at once, and may be gone after a restart. */
export const tellUnkept = (error: unknown) =>
  tellFailure('无法保存聊天外观', error, '请检查本机存储空间后重试。')
