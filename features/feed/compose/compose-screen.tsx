/*
 * Lets somebody write a new post or change a published one, in up to two stages: an editor for the
 * media, then a page with texts and options. The route parameters name the draft slot, and
 * `useCompose` gives one object with the draft, the chosen media and the actions, which the parts
 * below share. Each part reads the draft from it and hands changes back, so they keep only passing
 * state such as an open panel. Beauty settings are tried on the stage first and reach the item
 * after they are confirmed and, where there is something to apply, processed.
 */
import {useLocalSearchParams} from 'expo-router'
import {useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, TextInput, useWindowDimensions, View} from 'react-native'
import {failureText} from '@/api/wire/failure-text'
import {BeautyPanel} from '@/features/feed/capture/beauty-panel'
import {MusicLibrary} from '@/features/feed/capture/music-library'
import {type BeautySettings, isBeautified} from '@/features/feed/draft/beauty-settings'
import {
  type ComposeMediaItem,
  type DraftSlot,
  draftKeyOf,
  mostMedia,
} from '@/features/feed/draft/compose-draft'
import {renditionOf} from '@/features/feed/draft/renditions'
import {useBackToClose} from '@/platform/screen/back'
import {successBuzz} from '@/platform/screen/haptics'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {TextButton} from '@/shell/controls/text-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {Section} from '@/shell/lists/rows'
import {GlassPage} from '@/shell/pages/glass-page'
import {pressed as underFinger, radii, type as text, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {withProgress} from '@/shell/windows/progress'
import {FullscreenMediaPreview, MediaStage} from './media-views'
import {type OptionKind, OptionPicker, OptionRow} from './options'
import {PostMedia} from './post-media'
import {hasMusicInIt, musicFor} from './publish-post'
import {type ComposeParams, slotIn} from './route-params'
import {useCompose} from './use-compose'

const LONGEST_TITLE = 30
const LONGEST_BODY = 1000
const MOST_TOPICS = 3
/**
 * In milliseconds, like an item's `duration`. It is the 60 seconds that the dialog in `apply`
 * speaks of.
 */
const LONGEST_BEAUTY_MS = 60000
/**
 * The column's greatest width. `stageHeight` reckons with it too, so the picture's height fits the
 * width it really gets.
 */
const WIDEST = 560

/** Writes a post, or changes one. */
export function ComposeScreen() {
  const params = useLocalSearchParams<ComposeParams>()
  const slot = slotIn(params)
  // The key ties all state below to one draft. Going from a new photo post to the change of a
  // published one mounts `Compose` afresh, so nothing of the first is carried into the second.
  return <Compose key={draftKeyOf(slot)} slot={slot} params={params} />
}

type ComposeProps = {slot: DraftSlot; params: ComposeParams}

function Compose({slot, params}: ComposeProps) {
  const {colors} = useAppTheme()
  const compose = useCompose(slot, params)
  const {draft, post, type, canPublish, busy} = compose
  // A text post has no media to work on, so it skips the editor even if the route asks for that
  // stage.
  const isEditor = params.stage === 'editor' && type !== 'text'
  // Active for as long as the page stands, so going back runs the same `close` as the cancel
  // button.
  useBackToClose(true, compose.close)

  const title = slot.editId ? '编辑动态' : type === 'text' ? '发表文字' : '发布动态'
  // The button at the right goes on in the editor and publishes otherwise, and both wait for
  // `canPublish`. While there is no draft, the state of the `post` query is shown in place of the
  // parts.
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      <GlassPage
        title={isEditor ? '制作作品' : title}
        leftAction={<TextButton label="取消" disabled={busy} onPress={compose.close} />}
        rightAction={
          <TextButton
            label={isEditor ? '下一步' : '发布'}
            disabled={busy || !canPublish}
            onPress={isEditor ? compose.goOn : compose.publish}
            color={colors.text}
            labelStyle={text(16, '700')}
          />
        }
      >
        {(barHeight) => (
          <ScrollView
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={[styles.column, {paddingTop: barHeight + 16}]}
          >
            {draft ? (
              <>
                {type !== 'text' && <Media compose={compose} isEditor={isEditor} />}
                {!isEditor && <Texts compose={compose} />}
                {!isEditor && <Options compose={compose} />}
              </>
            ) : (
              <ListState query={post} />
            )}
          </ScrollView>
        )}
      </GlassPage>
    </KeyboardAvoidingView>
  )
}

type PartProps = {compose: ReturnType<typeof useCompose>}

/**
 * There is no entry for `text`. `Media` is not drawn for that type, and its lookup falls back to
 * `image` so that the types agree.
 */
const hints = {
  video: '视频默认取第 1 秒作为封面，点击画面可播放',
  live: '实况照片会连同动态片段一起发布',
  image: '长按拖动调整顺序，第一张为封面',
}

/**
 * The stage shows the chosen item, and the strip below it holds all of them. Tapping the stage
 * opens the fullscreen preview, which turns the stage inactive, so the two don't both play. Both
 * the strip and the preview choose through `compose.select`, so the stage follows either.
 */
function Media({compose, isEditor}: PartProps & {isEditor: boolean}) {
  const {colors} = useAppTheme()
  const {width} = useWindowDimensions()
  const {draft, media, current, type} = compose
  const [isFullscreen, setFullscreen] = useState(false)
  const beauty = useBeauty(compose)
  // Goes by the settings kept in the item, not by those being tried, so the button changes colour
  // once they are confirmed.
  const beautyInk = isBeautified(current?.beautySettings) ? colors.tint : colors.secondaryText
  return (
    <>
      {current && (
        <>
          <View style={[styles.stage, {height: stageHeight(width, current)}]}>
            <MediaStage
              item={beauty.shownOf(current)}
              active={!isFullscreen}
              onPress={() => setFullscreen(true)}
            />
          </View>
          <Text style={[text(14), styles.hint, {color: colors.secondaryText}]}>
            {hints[type === 'text' ? 'image' : type]}
          </Text>
          {isEditor && (
            <View style={styles.tools}>
              <View style={styles.tool}>
                <SymbolView name="camera.filters" size={22} tintColor={colors.secondaryText} />
                <Text style={[text(15), {color: colors.secondaryText}]}>滤镜</Text>
              </View>
              <Pressable
                accessibilityRole="button"
                onPress={beauty.open}
                style={({pressed}) => [styles.tool, pressed && underFinger]}
              >
                <SymbolView name="wand.and.sparkles" size={22} tintColor={beautyInk} />
                <Text style={[text(15), {color: beautyInk}]}>美颜</Text>
              </Pressable>
            </View>
          )}
        </>
      )}
      <PostMedia
        items={media}
        most={mostMedia[type]}
        selectedId={current?.id}
        onSelect={compose.select}
        onRemove={compose.remove}
        onReorder={compose.reorder}
        onAdd={compose.addMedia}
      />
      <FullscreenMediaPreview
        items={media}
        selectedId={current?.id}
        visible={isFullscreen}
        musicOf={(item) => draft && musicFor(draft, item)}
        onClose={() => setFullscreen(false)}
        onSelect={compose.select}
      />
      {beauty.panel}
    </>
  )
}

/** As wide as the column, and as high as the picture needs. */
function stageHeight(windowWidth: number, {width, height}: ComposeMediaItem) {
  // Holds width over height between 0.58 and 1.8, so very tall or wide pictures don't make an
  // extreme stage. A size that is missing or 0 counts as 0.75, which also avoids dividing by zero.
  const ratio = Math.min(1.8, Math.max(0.58, width && height ? width / height : 0.75))
  // 32 is the column's padding of 16 on both sides. In a window 390 wide, a picture of 1080 by
  // 1920 is held at 0.58 and would need 617, but the limit of 1.28 times the window makes it 499.
  // One of 1920 by 1080 gets 201.
  return Math.min(Math.round((Math.min(windowWidth, WIDEST) - 32) / ratio), Math.round(windowWidth * 1.28))
}

/** What is tried shows on the stage. Only what is confirmed stays. */
function useBeauty({current, changeItem}: PartProps['compose']) {
  const [isOpen, setOpen] = useState(false)
  const [isCompared, setCompared] = useState(false)
  // Undefined means that nothing is being tried, and the stage then shows the item with its own
  // settings.
  const [tried, setTried] = useState<BeautySettings>()

  // All three go together. If `tried` were left, the stage would go on showing settings that
  // nobody confirmed.
  function close() {
    setOpen(false)
    setCompared(false)
    setTried(undefined)
  }

  // Settings with an effect are first processed into a file, and are written to the item when that
  // has worked. `current` is the item of the render in which the button was pressed, so the result
  // goes to that one even if another is chosen meanwhile.
  async function apply(beautySettings: BeautySettings) {
    if (!current) return
    // Settings without effect need no processing. They are still written, as this is how earlier
    // ones are taken back.
    if (!isBeautified(beautySettings)) {
      close()
      return changeItem(current.id, {beautySettings})
    }
    // Exactly 60000 passes and 60001 does not. A film of unknown length counts as 0 and is let
    // through. The return comes before `close`, so the panel's state and the tried settings stay.
    if (current.type === 'video' && (current.duration ?? 0) > LONGEST_BEAUTY_MS)
      return showDialog('视频过长', '第一版美颜只处理 60 秒以内的视频，你仍可发布原视频。')
    // The panel goes before the progress window comes. From here until the work is done the stage
    // shows the item's former settings.
    close()
    try {
      const file = await withProgress(
        '正在处理',
        (work) => renditionOf({...current, beautySettings}, undefined, work),
        '处理在手机本地完成',
      )
      // With no file the item keeps the settings it had. The file itself is not passed on: the
      // item gets the settings, not a new `uri`.
      if (!file) return
      changeItem(current.id, {beautySettings})
      successBuzz()
    } catch (error) {
      // A failure skips `changeItem`, so the item is as it was before and can still be published,
      // as the dialog says.
      const message = failureText(error, '暂时无法处理该文件。')
      showDialog('美颜处理失败', `${message}\n\n已保留原文件，可以继续发布。`)
    }
  }

  // Gives `Media` what it needs without showing it the state. In `shownOf` comparing goes first:
  // it takes the settings off the item even while others are being tried. The panel exists only
  // with a chosen item, and gets no photo for a film.
  return {
    open: () => setOpen(true),
    shownOf: (item: ComposeMediaItem): ComposeMediaItem =>
      isCompared ? {...item, beautySettings: undefined} : tried ? {...item, beautySettings: tried} : item,
    panel: current && (
      <BeautyPanel
        visible={isOpen}
        selected={current.beautySettings}
        video={current.type === 'video'}
        photo={current.type === 'video' ? undefined : current.uri}
        onApply={(settings) => void apply(settings)}
        onPreview={setTried}
        onCompare={setCompared}
        onClose={close}
      />
    ),
  }
}

/**
 * The fields show the draft's own values, so each change passes through `change` before it is
 * seen.
 */
function Texts({compose: {draft, type, change}}: PartProps) {
  const {colors} = useAppTheme()
  const {title = '', body = ''} = draft ?? {}
  // Counts UTF-16 units, as `maxLength` and `slice` do, so the number shown agrees with the limit.
  // An emoji such as 😀 counts as two.
  const count = (written: string, most: number) => (
    <Text style={[text(13), styles.count, {color: colors.tertiaryText}]}>
      {written.length}/{most}
    </Text>
  )
  // The `slice` holds the limit in the draft even where a field hands over more than its
  // `maxLength`.
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.titleRow}>
        <TextInput
          accessibilityLabel="标题"
          placeholder="填写标题（选填）"
          placeholderTextColor={colors.tertiaryText}
          maxLength={LONGEST_TITLE}
          value={title}
          onChangeText={(written) => change({title: written.slice(0, LONGEST_TITLE)})}
          style={[styles.title, {color: colors.text}]}
        />
        {count(title, LONGEST_TITLE)}
      </View>
      <View style={[styles.divider, {backgroundColor: colors.separator}]} />
      <TextInput
        accessibilityLabel="正文"
        placeholder="分享你的想法..."
        placeholderTextColor={colors.tertiaryText}
        multiline
        autoFocus={type === 'text'}
        maxLength={LONGEST_BODY}
        value={body}
        onChangeText={(written) => change({body: written.slice(0, LONGEST_BODY)})}
        style={[styles.body, {color: colors.text}]}
      />
      {count(body, LONGEST_BODY)}
    </View>
  )
}

function Options({compose}: PartProps) {
  const {colors} = useAppTheme()
  const {draft, type, busy, change} = compose
  // The kind also tells whether the picker is open: undefined means that it is shut.
  const [picked, setPicked] = useState<OptionKind>()
  const [isMusicOpen, setMusicOpen] = useState(false)
  // This has to stand after the hooks, since React needs the same hooks in the same order at each
  // render, with a draft or without.
  if (!draft) return null
  const {location, topics, music, musicDisabled, visibility} = draft

  // A topic is switched on or off and the picker stays open for more. Visibility has one value, so
  // choosing it also shuts the picker.
  function choose(kind: OptionKind, choice: string) {
    // A chosen topic is taken out, a new one joins at the end. With a, b and c chosen, adding d
    // makes four, and the cut to three drops d again, so the earlier ones stay until somebody
    // removes one.
    if (kind === 'topic')
      return change({
        topics: topics.includes(choice)
          ? topics.filter((topic) => topic !== choice)
          : [...topics, choice].slice(0, MOST_TOPICS),
      })
    change({visibility: choice})
    setPicked(undefined)
  }

  // A track counts as chosen only while music is not disabled, both in the row and in the library.
  // `keepsSound` turns false as soon as one item has music in it already.
  return (
    <>
      <Section>
        <OptionRow icon="location" label="添加地点" value={location} onPress={compose.choosePlace} />
        <OptionRow
          icon="number"
          label="添加话题"
          value={topics.map((topic) => `#${topic}`).join(' ')}
          onPress={() => setPicked('topic')}
        />
        {type !== 'text' && (
          <OptionRow
            icon="music.note"
            label="添加配乐"
            value={(!musicDisabled && music?.title) || ''}
            onPress={() => setMusicOpen(true)}
          />
        )}
        <OptionRow
          icon="person.2"
          label="谁可以看"
          value={visibility}
          onPress={() => setPicked('visibility')}
        />
      </Section>
      <Button
        soft
        label="存草稿"
        disabled={busy}
        icon={<SymbolView name="doc.badge.clock" size={20} tintColor={colors.primaryButtonSoftText} />}
        onPress={compose.save}
      />
      <OptionPicker
        kind={picked}
        selectedTopics={topics}
        onClose={() => setPicked(undefined)}
        onSelect={choose}
      />
      <MusicLibrary
        visible={isMusicOpen}
        selected={musicDisabled ? undefined : music}
        keepsSound={!draft.media.some((item) => hasMusicInIt(draft, item))}
        onClose={() => setMusicOpen(false)}
        onSelect={(track) => {
          // Choosing no track sets `musicDisabled`, which keeps "none, by choice" apart from
          // "nothing chosen yet". Choosing a track clears that mark again, or its title would stay
          // hidden.
          change({music: track, musicDisabled: !track})
          setMusicOpen(false)
        }}
      />
    </>
  )
}

/**
 * The padding of 16 in `column` is the one `stageHeight` takes off twice, so the two must change
 * together. The padding at the top is replaced at the scroll view by the bar's height plus 16, so
 * the content begins below the bar. Figures of equal width keep the counters from jumping while
 * somebody types.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  column: {width: '100%', maxWidth: WIDEST, alignSelf: 'center', padding: 16, paddingBottom: 48, gap: 16},
  stage: {borderRadius: 10, overflow: 'hidden', backgroundColor: '#000000'},
  hint: {textAlign: 'center', marginTop: -6},
  tools: {flexDirection: 'row', justifyContent: 'center', gap: 28},
  tool: {flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44},
  card: {padding: 16, gap: 12, borderWidth: StyleSheet.hairlineWidth, borderRadius: radii.card},
  titleRow: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {flex: 1, minHeight: 44, fontSize: 18, fontWeight: '600'},
  divider: {height: StyleSheet.hairlineWidth},
  body: {minHeight: 140, fontSize: 17, lineHeight: 26, textAlignVertical: 'top'},
  count: {textAlign: 'right', fontVariant: ['tabular-nums']},
})
