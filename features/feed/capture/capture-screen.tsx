/*
 * Runs one page in two states, told apart by whether `current` exists: without it the live camera
 * or the request for access, with it the preview and its editing tools. Pictures come from the
 * shutter, the album or the route's params, and useCaptureItems keeps them together with their
 * music and edits. Handing on saves them into a draft through joinDraft, returns to the compose
 * page and only then discards the files. Dropping empties the list, which brings the camera back.
 */
import {useIsFocused, useLocalSearchParams, useNavigation, useRouter} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {isBeautified} from '@/features/feed/draft/beauty-settings'
import {getActivityFilter, isFiltered} from '@/features/feed/draft/color-filters'
import {mostMedia} from '@/features/feed/draft/compose-draft'
import {askToDrop} from '@/features/media/take/ask-to-drop'
import {tellRefused} from '@/features/media/take/take-or-tell'
import {MOST_SECONDS, useShutter} from '@/features/media/take/use-shutter'
import {CameraView, mayRecordSound, useCameraAccess} from '@/platform/camera/camera'
import {discardMedia} from '@/platform/camera/media'
import {useBackToClose} from '@/platform/screen/back'
import {awaitSecondTap, onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {textShadow} from '@/shell/looks/text-shadow'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {chooseFromAlbum} from './album'
import {BeautyPanel} from './beauty-panel'
import {
  ActivityCapturePermission,
  GlassIcon,
  GlassTextButton,
  GlassTool,
  MusicBadge,
  Shutter,
} from './capture-controls'
import {type CaptureParams, itemOf, itemsIn, musicIn} from './capture-items'
import {CapturePreview} from './capture-preview'
import {CaptureRail} from './capture-rail'
import {FilterPicker} from './filter-picker'
import {joinDraft} from './join-draft'
import {MusicLibrary} from './music-library'
import {useCaptureItems} from './use-capture-items'
import {useTrackPlayer} from './use-track-player'

const WHITE = '#FFFFFF'
/**
 * The countdown covers this last stretch of a film: it appears once lastElapsed reaches
 * MOST_SECONDS - 10, and reads 10 at that moment.
 */
const LAST_SECONDS = 10

const notAsked = (error: unknown) => console.warn('[capture] not asked', error)

/** Takes the photos and the film of a post, or shows those that were chosen, and makes them more beautiful. */
export function ActivityCaptureScreen() {
  const params = useLocalSearchParams<CaptureParams>()
  // Whatever is not 'video' counts as image here, 'live' included. joinDraft looks at params.type
  // itself to tell a live post from one of photos.
  const kind = params.type === 'video' ? 'video' : 'image'
  // The initializer runs once, so params that change later do not bring back pictures that were
  // since dropped or replaced.
  const [chosen] = useState(() => itemsIn(params))
  const capture = useCaptureItems(chosen, musicIn(params))
  const {current, items} = capture
  // Governs whether leaving asks first, whether the rail shows, and whether the left button under
  // the preview opens the album again or empties the page.
  const [isFromAlbum, setFromAlbum] = useState(chosen.length > 0)
  // One value serves all the sheets, so no two can be open together. Undefined means that none is.
  const [sheet, setSheet] = useState<'filter' | 'beauty' | 'music'>()
  const [flash, setFlash] = useState(false)
  const isFocused = useIsFocused()
  const insets = useSafeAreaInsets()
  const router = useRouter()
  const navigation = useNavigation()
  const goBack = useGoBack()

  // Each take is shown as a list of one, so what the camera took is never joined to earlier
  // pictures.
  const shutter = useShutter((taken) => capture.show([itemOf(taken)]), {
    quality: 0.9,
    microphoneReason: '录制有声视频需要允许使用麦克风。',
    onFailure: (error, what) => {
      console.warn('[capture] nothing taken', error)
      if (what === 'image') showDialog('拍摄失败', '相机暂时无法拍照，请重试或从相册选择。')
      else showDialog('录制失败', '相机暂时无法录制视频，请重试或从相册选择。')
    },
  })
  const isRecording = shutter.elapsed !== undefined
  // `shutter.elapsed` is undefined while nothing is being filmed. This keeps the last count, so
  // the shutter button still has a number once the film has ended.
  const [lastElapsed, setLastElapsed] = useState(0)
  // React allows setting state during render only if the condition soon turns false. With elapsed
  // at 5 and lastElapsed at 4 this sets 5, and the repeated render finds them equal and goes on.
  if (shutter.elapsed !== undefined && shutter.elapsed !== lastElapsed) setLastElapsed(shutter.elapsed)

  const access = useCameraAccess()
  const asking = useAction(() => tellRefused('camera'), access.ask)
  // As an effect event it reads the current `access` without being a dependency, so the effect
  // below depends on isUnasked alone and does not ask again for each new `access` object.
  const askForCamera = useEffectEvent(() => void access.ask().catch(notAsked))
  // Compared with false on purpose: while mayUse is still undefined there is no answer yet, and
  // nothing is asked. Nor is it asked while there is a picture to show, which needs no camera.
  const isUnasked = access.mayUse === false && access.canAsk && !current
  useEffect(() => {
    if (isUnasked) askForCamera()
  }, [isUnasked])

  // Turns falsy as soon as there is a picture, which takes the camera off the page, and truthy
  // again after drop.
  const camera = !current && access.mayUse
  /** Whoever is asked only while they hold the shutter has to let go of it to answer. */
  const isFilmAhead = kind === 'video' && camera
  // A ref outlives each change between camera and preview. Without it, every drop of a film would
  // make isFilmAhead true anew and repeat the question.
  const isAskedForSound = useRef(false)
  useEffect(() => {
    if (!isFilmAhead || isAskedForSound.current) return
    isAskedForSound.current = true
    mayRecordSound().catch(notAsked)
  }, [isFilmAhead])

  // The music is to play only while the page is in front with something to show, and pauses while
  // another track is being looked for.
  const plays = isFocused && current !== undefined && sheet !== 'music'
  const {isLoaded: isMusicLoaded} = useTrackPlayer(capture.music, plays)

  function drop() {
    // The flash and the album have their buttons there.
    awaitSecondTap()
    // `items` is the list of this render, so the loop still has every uri, whatever show([]) does
    // to the next one.
    for (const {uri} of items) discardMedia(uri)
    capture.show([])
    setFromAlbum(false)
    shutter.startAgain()
  }

  /** What the camera took is nowhere else. */
  const isOnlyHere = current !== undefined && !isFromAlbum
  // Album pictures can be chosen again, so only camera takes are asked about. Dropping happens
  // inside the agreed answer and before going back; whoever declines keeps everything.
  function leave() {
    if (!isOnlyHere) return goBack()
    askToDrop(() => {
      drop()
      goBack()
    })
  }
  useBackToClose(isOnlyHere, leave)

  // `again` tells choosing anew from a first choice. The old pictures go only once new ones are in
  // hand, so closing the album without a choice changes nothing.
  const album = useAction('无法读取相册', async (again: boolean) => {
    const media = await chooseFromAlbum(kind, mostMedia[kind], {
      again,
      editId: params.editId,
      copy: params.copy,
    })
    if (!media?.length) return
    // Has to come before the two calls below: drop empties the list and sets isFromAlbum to false,
    // and the later calls win.
    if (again) drop()
    capture.show(media.map(itemOf))
    setFromAlbum(true)
  })

  // Runs once or twice. The first run brings `replace`; if something in the draft would be lost,
  // joinDraft puts the question and answers nothing, and agreeing starts the second run.
  async function handOn(replace?: () => void) {
    const slot = await joinDraft(items, capture.chosenMusic, params, replace)
    // Saving takes time, and somebody may have gone elsewhere meanwhile. Moving on then would pull
    // them off the page they are on now, so the pictures stay here untouched.
    if (!slot || !navigation.isFocused()) return
    // The page may lie beneath, and reads its draft again.
    router.dismissTo({pathname: '/activity-compose', params: {...slot, stage: 'publish'}})
    await capture.handOn()
    // The files go last, after both awaited steps. If either of them fails, this line is not
    // reached and the files are kept.
    for (const {uri} of items) discardMedia(uri)
  }
  function tellNotHandedOn(error: unknown) {
    console.warn('[capture] not handed on', error)
    if (current?.type === 'video') showDialog('无法读取视频', '视频文件暂时不可用，请重新拍摄后再试。')
    else showDialog('无法读取照片', '照片文件暂时不可用，请重新拍摄后再试。')
  }
  // Passes no `replace`, so joinDraft saves without asking. Passing one here would raise the same
  // question again after each yes.
  const replacing = useAction(tellNotHandedOn, () => handOn())
  // This action ends as soon as the question is on the screen, so the agreed run needs an action
  // of its own. The button shows itself busy while either one runs.
  const next = useAction(tellNotHandedOn, () => handOn(() => void replacing.run()))

  // With an inset of 47 the bar starts at 57, and the tools, 72 further down, at 129.
  const top = insets.top + 10
  const bottom = insets.bottom + 16

  // The camera is drawn only while the page is in front, so it does not run beneath another page.
  // The lamp burns only during a film, even if the flash is switched on earlier. The bar is left
  // out while access is refused, as that view has its own way back.
  return (
    <View style={styles.page}>
      <StatusBar style="light" />
      {camera && isFocused && (
        <CameraView
          {...shutter.view}
          mode={shutter.mode}
          facing={shutter.facing}
          flash={flash}
          torch={flash && isRecording}
        />
      )}
      {!current && access.mayUse === false && (
        <ActivityCapturePermission
          canAsk={access.canAsk}
          busy={asking.busy}
          onRequest={asking.run}
          onAlbum={() => album.run(false)}
          onBack={goBack}
        />
      )}
      {current && (
        <CapturePreview
          shown={capture.shownOf(current)}
          items={items}
          rests={sheet !== undefined || !isFocused}
          onSelect={capture.select}
        />
      )}

      {(camera || current) && (
        <View style={[styles.bar, {top}]}>
          <GlassIcon icon="xmark" label="返回" onPress={leave} />
          {isRecording && lastElapsed >= MOST_SECONDS - LAST_SECONDS && (
            <Text accessibilityLiveRegion="polite" style={styles.countdown}>
              {MOST_SECONDS - lastElapsed}
            </Text>
          )}
          {current && (
            <MusicBadge
              title={capture.music && (isMusicLoaded ? capture.music.title : '配乐加载中…')}
              onPress={() => setSheet('music')}
            />
          )}
          {current ? (
            <GlassIcon icon="trash" label="清空并重拍" onPress={drop} />
          ) : (
            <GlassIcon
              icon={flash ? 'bolt.fill' : 'bolt.slash.fill'}
              label={flash ? '关闭闪光灯' : '打开闪光灯'}
              onPress={onceATap(() => setFlash(!flash))}
            />
          )}
        </View>
      )}

      {camera && (
        <>
          {!shutter.canPress && <Text style={styles.starting}>相机启动中…</Text>}
          <View style={[styles.controls, {bottom}]}>
            <View style={styles.controlRow}>
              <GlassIcon
                icon="photo.on.rectangle"
                label={kind === 'video' ? '从相册选择视频' : '从相册选择照片'}
                disabled={shutter.busy}
                onPress={() => album.run(false)}
              />
              <Shutter
                recording={isRecording}
                elapsed={lastElapsed}
                disabled={!shutter.canPress}
                onPressIn={shutter.press}
                onPressOut={shutter.release}
                onPress={shutter.takePhoto}
                onLongPress={shutter.hold}
              />
              <GlassIcon
                icon="arrow.triangle.2.circlepath"
                label="切换摄像头"
                disabled={shutter.busy}
                onPress={shutter.turnAround}
              />
            </View>
            <Text style={styles.hint}>轻触拍照 · 长按录像</Text>
          </View>
        </>
      )}

      {current && (
        <>
          <View style={[styles.tools, {top: top + 72}]}>
            <GlassTool
              icon="camera.filters"
              label={isFiltered(current.filterId) ? getActivityFilter(current.filterId).label : '滤镜'}
              onPress={() => setSheet('filter')}
            />
            <GlassTool
              icon="wand.and.sparkles"
              label={isBeautified(current.beautySettings) ? '美颜 已调' : '美颜'}
              onPress={() => setSheet('beauty')}
            />
          </View>
          <View style={[styles.below, {bottom}]}>
            {capture.isFiltering && (
              <View aria-live="polite" style={styles.working}>
                <ActivityIndicator color={WHITE} />
                <Text style={[type(14, '600'), styles.white]}>正在生成滤镜预览…</Text>
              </View>
            )}
            {isFromAlbum && (
              <CaptureRail
                items={items.map(capture.shownOf)}
                currentId={current.id}
                onSelect={capture.select}
                onReorder={capture.reorder}
              />
            )}
            <View style={styles.choices}>
              <GlassTextButton
                icon="arrow.counterclockwise"
                label={isFromAlbum ? '重选' : '清空重拍'}
                onPress={() => (isFromAlbum ? album.run(true) : drop())}
              />
              <GlassTextButton
                prominent
                icon="arrow.right"
                label="下一步"
                busy={next.busy || replacing.busy}
                onPress={() => next.run()}
              />
            </View>
          </View>

          <FilterPicker
            visible={sheet === 'filter'}
            item={current}
            onClose={() => setSheet(undefined)}
            onSelect={(filterId, toAll) => {
              // The sheet closes before the work starts, which leaves the preview and the note
              // about the filter in view while it is made.
              setSheet(undefined)
              void capture.selectFilter(filterId, toAll)
            }}
          />
          <BeautyPanel
            visible={sheet === 'beauty'}
            selected={current.beautySettings}
            video={current.type === 'video'}
            photo={current.uri}
            onPreview={capture.tryBeauty}
            onCompare={capture.compare}
            onClose={() => {
              // Closing without applying ends the trial at once; selectBeauty is not called, so
              // nothing tried is chosen.
              setSheet(undefined)
              capture.endBeauty()
            }}
            onApply={async (settings) => {
              setSheet(undefined)
              await capture.selectBeauty(settings)
              // Comes after the await, so the trial ends only once the chosen settings have been
              // taken over.
              capture.endBeauty()
            }}
          />
          <MusicLibrary
            visible={sheet === 'music'}
            selected={capture.music}
            onClose={() => setSheet(undefined)}
            onSelect={(track) => {
              setSheet(undefined)
              void capture.selectMusic(track)
            }}
          />
        </>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#000000', overflow: 'hidden'},
  white: {color: WHITE},
  bar: {
    position: 'absolute',
    left: 16,
    right: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  countdown: {...type(32, '800'), color: WHITE, fontVariant: ['tabular-nums']},
  starting: {...type(16), position: 'absolute', top: '45%', alignSelf: 'center', color: WHITE},
  controls: {position: 'absolute', left: 0, right: 0, alignItems: 'center', gap: 8},
  controlRow: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-evenly',
  },
  hint: {
    ...type(14, '600'),
    color: WHITE,
    ...textShadow('rgba(0, 0, 0, 0.6)', 4),
  },
  tools: {position: 'absolute', right: 12, gap: 18},
  below: {position: 'absolute', left: 0, right: 0, gap: 16},
  working: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderRadius: radii.round,
    backgroundColor: 'rgba(30, 30, 32, 0.82)',
  },
  choices: {flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 16},
})
