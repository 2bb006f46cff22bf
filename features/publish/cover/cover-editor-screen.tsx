/*
 * Lets the user decorate a cover by hand, with a live preview above and a panel of controls below.
 * The draft lives in the cover editor session, not here: canvas, sliders and illustration list all
 * send partial changes to change, and the new draft comes back down through props. The session
 * also keeps the past and future steps behind undo and redo. Local state holds just the chosen tab
 * and whether the page is closing. The check mark ends the session with finish; leaving otherwise
 * unmounts the screen, which cancels it.
 */
import {Image} from 'expo-image'
import {Redirect} from 'expo-router'
import {useEffect, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {type CoverIllustrationId, coverIllustrationIds, decorationSchema} from '@/api/schema/publication'
import {type DecorationKind, storedTransform} from '@/features/cards/cover/card-decorations'
import {ownEyebrow, ownSticker} from '@/features/cards/cover/card-face'
import {coverIllustrationPictures} from '@/features/cards/cover/card-picture'
import type {PublishDraft} from '@/features/publish/draft/publish-draft'
import {useBackToClose} from '@/platform/screen/back'
import {KeyboardAvoidingView, useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {TabRow} from '@/shell/controls/tab-row'
import {useAction} from '@/shell/controls/use-action'
import type {Glyph} from '@/shell/icons/glyph'
import {Check, Redo2, RefreshDouble, Undo2} from '@/shell/icons/glyphs'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {CoverCanvas} from './cover-canvas'
import {coverCard, movedTo, turnedTo} from './cover-draft'
import {useCoverEditorSession} from './cover-editor-session'
import {DecorationPanel} from './decoration-panel'
import {SliderRow} from './slider-row'

/**
 * The keys sticker and text are also the decoration kinds handed to the canvas and the panel, so
 * they cannot be renamed freely. The values are what the tab row shows.
 */
const tabs = {sticker: '贴纸', text: '文字', illustration: '插画'} as const
type Tab = keyof typeof tabs
const tabNames = Object.values(tabs)
/**
 * The way back from a label to its key, since TabRow reports the name that was tapped: 文字 gives
 * text. This works as long as the labels differ; an unknown name falls back to sticker.
 */
const tabOf = (name: string) => (Object.keys(tabs) as Tab[]).find((tab) => tabs[tab] === name) ?? 'sticker'

/** A cover without any decoration of somebody's own. */
const bareCover = Object.fromEntries(Object.keys(decorationSchema.shape).map((field) => [field, null]))

/**
 * Without a draft in the session there is nothing to edit, for instance when the route is opened
 * directly, so it redirects to the start page.
 */
export function CoverEditorScreen() {
  const draft = useCoverEditorSession((session) => session.draft)
  const cancel = useCoverEditorSession((session) => session.cancel)
  // Returns cancel as the cleanup, so it runs on unmount and not on mount. That covers every way
  // out of the screen; after a finish it hands nothing back a second time.
  useEffect(() => cancel, [cancel])
  return draft ? <CoverEditor draft={draft} /> : <Redirect href="/" />
}

function CoverEditor({draft}: {draft: PublishDraft}) {
  const {colors} = useAppTheme()
  const {past, future, change, undo, redo, finish} = useCoverEditorSession()
  const goBack = useGoBack()
  const {bottom} = useSafeAreaInsets()
  // Also decides which decoration is selected on the canvas, so a tap on the card and a tap on the
  // tab row stay in step.
  const [tab, setTab] = useState<Tab>('sticker')
  const [isLeaving, setIsLeaving] = useState(false)
  // Follows the undo history and not a comparison of drafts. Once every step is undone this is
  // false again, and leaving asks nothing, even if steps could still be redone.
  const isEdited = past.length > 0
  const isTyping = useIsKeyboardOpen()

  /** Once, since a second tap would close the page beneath, too. */
  const close = useAction(
    (error) => tellFailure('封面没有保存', error, '最近的修改有问题，请撤销后再试。'),
    async (keeps: boolean) => {
      // Comes first because it may fail: a throw here ends the action before goBack, so the page
      // stays open with the edits and the user can undo the last ones.
      if (keeps) finish()
      // Lifts the back guard below, which would otherwise still hold after saving if past is not
      // empty.
      setIsLeaving(true)
      goBack()
    },
  )
  // Serves the arrow in the header and the back guard alike, so both ask the same question.
  // Without edits it closes at once.
  function leave() {
    if (!isEdited) return void close.run(false)
    showDialog('放弃修改？', '封面的修改还没有保存。', [
      {text: '继续编辑', style: 'cancel'},
      {text: '放弃修改', style: 'destructive', onPress: () => void close.run(false)},
    ])
  }
  useBackToClose(isEdited && !isLeaving, leave)

  // On the illustration tab no decoration is selected, and clearing a selection leads to the
  // sticker tab. A drag also records its element as frontElement. Restoring the default goes
  // through change like any edit, with null in every decoration field, so it can be undone. The
  // key on the ScrollView mounts the panel anew for each tab, which starts it at the top. Its
  // bottom padding is the larger of 16 and the safe area: an inset of 34 gives 34, none gives 16.
  return (
    <GlassPage
      title="编辑封面"
      backAccessibilityLabel="返回"
      onBack={leave}
      rightAction={
        <IconButton label="完成编辑" onPress={() => void close.run(true)}>
          <Check size={26} color={colors.text} strokeWidth={2.2} />
        </IconButton>
      }
    >
      {(barHeight) => (
        <KeyboardAvoidingView behavior="padding" style={[styles.page, {paddingTop: barHeight + 4}]}>
          <View style={styles.preview}>
            <CoverCanvas
              draft={draft}
              selectedDecoration={tab === 'illustration' ? null : tab}
              onClearSelection={() => setTab('sticker')}
              onSelectDecoration={setTab}
              onEditDecoration={setTab}
              onMoveDecoration={(kind, left, top) =>
                change({...movedTo(kind, left, top), frontElement: kind})
              }
              onTransformDecoration={(kind, angle, scale) => change(turnedTo(draft, kind, angle, scale))}
            />
          </View>
          {/* Beside the keyboard there is only room for the cover and its words. */}
          {!isTyping && (
            <>
              <View style={styles.steps}>
                <StepButton label="撤销" icon={Undo2} disabled={!isEdited} onPress={undo} />
                <StepButton label="重做" icon={Redo2} disabled={!future.length} onPress={redo} />
                <StepButton
                  label="恢复默认"
                  accessibilityLabel="恢复默认封面"
                  icon={RefreshDouble}
                  onPress={() => change(bareCover)}
                />
              </View>
              <TabRow names={tabNames} selected={tabs[tab]} onSelect={(name) => setTab(tabOf(name))} />
            </>
          )}
          <ScrollView
            key={tab}
            keyboardShouldPersistTaps="handled"
            style={styles.panel}
            contentContainerStyle={[styles.panelContent, {paddingBottom: Math.max(16, bottom)}]}
          >
            {tab === 'illustration' ? (
              <Illustrations draft={draft} />
            ) : (
              <Decorations draft={draft} element={tab} />
            )}
          </ScrollView>
        </KeyboardAvoidingView>
      )}
    </GlassPage>
  )
}

/**
 * The icon is passed as a component instead of an element, so that StepButton can set its size and
 * colour.
 */
type StepButtonProps = Omit<Parameters<typeof Button>[0], 'icon'> & {icon: Glyph}

function StepButton({icon: Icon, ...button}: StepButtonProps) {
  const {colors} = useAppTheme()
  return (
    <Button
      {...button}
      fill="transparent"
      color={colors.text}
      icon={<Icon size={22} color={colors.text} />}
      style={styles.step}
      labelStyle={type(15, '600')}
    />
  )
}

/**
 * Controls for one sticker or text. A slider reports many values during one drag; startInteraction
 * and endInteraction enclose them so that a single undo takes the whole drag back. A new
 * continuous control needs the same pair.
 */
function Decorations({draft, element}: {draft: PublishDraft; element: DecorationKind}) {
  const {change, startInteraction, endInteraction} = useCoverEditorSession()
  const {card} = coverCard(draft)
  const isText = element === 'text'
  // Read from the same card data that the canvas draws, so slider and preview agree. The slider is
  // disabled when the card has no sticker or text of its own to turn.
  const {rotation} = storedTransform(card, element)
  return (
    <>
      <DecorationPanel
        embedded
        element={element}
        draft={draft}
        onChange={(field, value) => change({[field]: value})}
        onClose={() => {}}
        onInteractionStart={startInteraction}
        onInteractionEnd={endInteraction}
      />
      <SliderRow
        label="旋转"
        accessibilityLabel="元素旋转"
        shown={`${Math.round(rotation)}°`}
        disabled={!(isText ? ownEyebrow(card) : ownSticker(card))}
        minimumValue={-180}
        maximumValue={180}
        step={1}
        value={rotation}
        onValueChange={(angle) => change({[isText ? 'eyebrowRotation' : 'stickerRotation']: angle})}
        onSlidingStart={startInteraction}
        onSlidingComplete={endInteraction}
      />
    </>
  )
}

/**
 * The Record type demands a label for every illustration id, so a new id does not compile until it
 * is named here. The label is shown below the picture and is part of its spoken name.
 */
const illustrationLabels: Record<CoverIllustrationId, string> = {
  'farm-tractor': '机械农活',
  farmers: '农友协作',
  'delivery-garden': '园艺配送',
  'agri-farming': '农作物',
  'agri-agriculture-news': '幼苗盆栽',
  'agri-indoor-plant': '室内植物',
  'agri-outdoor-plant': '户外植物',
  'agri-tips': '种植提示',
}

function Illustrations({draft}: {draft: PublishDraft}) {
  const {colors} = useAppTheme()
  const change = useCoverEditorSession((session) => session.change)
  const chosen = draft.coverIllustration
  // coverCard sets an image only in photo mode and with an image among the media. Then the photo
  // covers up any illustration, and the hint below says so. In photo mode without an image there
  // is no hint.
  const hasPhoto = !!coverCard(draft).card.imageUrl
  // Removing sends null and not undefined, which marks the field as cleared on purpose.
  return (
    <>
      <View style={styles.heading}>
        <Text role="heading" style={[type(17, '700'), {color: colors.text}]}>
          封面插画
        </Text>
        <Button
          soft
          label="移除"
          disabled={!chosen}
          onPress={() => change({coverIllustration: null})}
          style={styles.remove}
          labelStyle={type(15, '600')}
        />
      </View>
      {hasPhoto && (
        <Text style={[type(15), {color: colors.secondaryText}]}>
          现在用的是照片封面。返回后选“图标封面”，就会显示插画。
        </Text>
      )}
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.wide}
        contentContainerStyle={styles.illustrations}
      >
        {coverIllustrationIds.map((id) => (
          <Pressable
            key={id}
            role="radio"
            accessibilityLabel={`选择${illustrationLabels[id]}插画`}
            aria-checked={id === chosen}
            onPress={() => change({coverIllustration: id})}
            style={({pressed}) => [styles.illustration, pressed && underFinger]}
          >
            <View
              style={[
                styles.picture,
                {borderColor: colors.separator, backgroundColor: colors.elevated},
                id === chosen && {borderWidth: 3, borderColor: colors.text},
              ]}
            >
              <Image source={coverIllustrationPictures[id]} contentFit="contain" style={styles.fill} />
            </View>
            <Text style={[type(15, id === chosen ? '700' : '400'), {color: colors.text}]}>
              {illustrationLabels[id]}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </>
  )
}

/**
 * Shared by three styles that must agree. The panel is padded by 16, the strip of illustrations
 * takes that back with a margin of -16 to scroll from edge to edge, and its own padding of 16
 * lines the first picture up with the heading.
 */
const SIDE = 16

/**
 * The panel asks for 264 and may shrink to 130 on a low screen, while the preview takes what is
 * left, at least 120.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  page: {...pageColumn, flex: 1},
  preview: {flex: 1, minHeight: 120, paddingHorizontal: 4},
  steps: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 4},
  step: {minHeight: 44, paddingHorizontal: 12},
  panel: {flexGrow: 0, flexShrink: 1, flexBasis: 264, minHeight: 130},
  panelContent: {gap: 10, paddingHorizontal: SIDE, paddingTop: 4},
  heading: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  remove: {minHeight: 44, paddingHorizontal: 16},
  wide: {marginHorizontal: -SIDE},
  illustrations: {gap: 12, paddingHorizontal: SIDE},
  illustration: {alignItems: 'center', gap: 6},
  picture: {width: 112, height: 112, padding: 8, borderWidth: 1, borderRadius: radii.card},
})
