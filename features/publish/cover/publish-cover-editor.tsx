/*
 * Lays out the publishing step for a card: a suggestion to decide about, the cover itself, its
 * theme, and the fields for title, price and contact. The draft is owned outside; edits leave
 * through `onChange` field by field, and `write` spreads a decoration with several fields over
 * such calls. Small edits of the cover happen in place or in a pop-up and reach the draft at once.
 * The full editor works on a copy instead: the session store is given the draft and `write`, and
 * calls `write` back when it finishes. Choosing a theme touches colours, template and sticker
 * together.
 */
import {useRouter} from 'expo-router'
import {type ReactNode, useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {type CoverTemplate, coverTemplates, type Decoration, type PaletteKey} from '@/api/schema/publication'
import {billedUnits} from '@/api/schema/settlement'
import type {DecorationKind} from '@/features/cards/cover/card-decorations'
import {ownSticker, templateStickers} from '@/features/cards/cover/card-face'
import type {ChangeDraft, PublishDraft} from '@/features/publish/draft/publish-draft'
import {Button} from '@/shell/controls/button'
import {Chips} from '@/shell/controls/chips'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {Check, SlidersHorizontal, Sparkles, WandSparkles} from '@/shell/icons/glyphs'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'
import {CoverCanvas} from './cover-canvas'
import {coverCard, movedTo, turnedTo} from './cover-draft'
import {useCoverEditorSession} from './cover-editor-session'
import {DecorationPanel} from './decoration-panel'
import {PricingUnitPicker} from './pricing-unit-picker'

type PublishCoverEditorProps = {
  draft: PublishDraft
  /** Writes one field. Several may be written at once, so each builds on the one before. */
  onChange: ChangeDraft
  /** What polishing made of the text, until somebody decides about it. */
  suggestion?: {title: string; content: string} | null
  /**
   * Neither this nor `onKeep` hides the suggestion by itself. It disappears when the owner passes
   * none.
   */
  onApply: () => void
  onKeep: () => void
  onPolish: () => void
  /**
   * Disables the button for polishing and nothing else, so the fields can be edited meanwhile.
   */
  busy: boolean
  /** A service offer has a price, and no work to settle yet. */
  isAbility?: boolean
}

/** The step of publishing in which the card gets its looks, title and price. */
export function PublishCoverEditor({
  draft,
  onChange,
  suggestion,
  onApply,
  onKeep,
  onPolish,
  busy,
  isAbility = false,
}: PublishCoverEditorProps) {
  const {colors} = useAppTheme()
  // Goes by the keys that are present: a field left out stays as it is, while one present with
  // undefined is written as undefined.
  const write = (decoration: Decoration) => {
    for (const field of Object.keys(decoration) as (keyof Decoration)[]) onChange(field, decoration[field])
  }
  return (
    <View style={styles.step}>
      {suggestion && (
        <View style={[styles.suggestion, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
          <View style={styles.row}>
            <Sparkles size={20} color={colors.text} />
            <Text style={[type(16, '700'), {color: colors.text}]}>整理结果待确认</Text>
          </View>
          <Text style={[typography.body, {color: colors.secondaryText}]}>原文：{draft.content}</Text>
          <Text style={[type(20, '700'), {color: colors.text}]}>{suggestion.title}</Text>
          <Text style={[typography.bodyLarge, {color: colors.text}]}>{suggestion.content}</Text>
          <Button label="采用整理结果" onPress={onApply} />
          <Button soft label="保留原文" onPress={onKeep} />
        </View>
      )}
      <Cover draft={draft} onChange={onChange} write={write} />
      <Looks draft={draft} onChange={onChange} write={write} />
      <Words {...{draft, onChange, isAbility, onPolish, busy}} />
    </View>
  )
}

const Heading = ({children}: {children: ReactNode}) => {
  const {colors} = useAppTheme()
  return (
    <Text role="heading" style={[type(17, '700'), {color: colors.text}]}>
      {children}
    </Text>
  )
}

type PartProps = Pick<PublishCoverEditorProps, 'draft' | 'onChange'>
type LooksProps = PartProps & {write: (decoration: Decoration) => void}

function Cover({draft, onChange, write}: LooksProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  // Selecting the function alone keeps this part from rendering again with each change made in the
  // full editor.
  const begin = useCoverEditorSession((session) => session.begin)
  // Which decoration the pop-up edits; undefined keeps it closed.
  const [edited, setEdited] = useState<DecorationKind>()
  const close = () => setEdited(undefined)
  // Two editors would share one session.
  const opening = useAction('封面编辑没有打开', async () => {
    // Has to come before the navigation, so that the editor finds a draft when it opens. The
    // session copies the draft but holds on to this `write` until it ends. That works because
    // `onChange` builds on the fields as they are when it is called, not on the draft of this
    // render.
    begin(draft, write)
    router.push('/cover-editor')
  })
  // Gestures on the canvas become decorations through `movedTo` and `turnedTo`, so one gesture can
  // write several fields. The pop-up writes straight to the draft too, so closing it in whatever
  // way keeps the changes.
  return (
    <>
      <View style={styles.card}>
        <CoverCanvas
          draft={draft}
          selectedDecoration={draft.frontElement ?? 'sticker'}
          onClearSelection={() => onChange('frontElement', null)}
          onSelectDecoration={(kind) => onChange('frontElement', kind)}
          onEditDecoration={setEdited}
          onMoveDecoration={(kind, left, top) => write(movedTo(kind, left, top))}
          onTransformDecoration={(kind, angle, scale) => write(turnedTo(draft, kind, angle, scale))}
        />
      </View>
      <Button
        soft
        label="编辑封面"
        icon={<SlidersHorizontal size={20} color={colors.primaryButtonSoftText} />}
        onPress={() => void opening.run()}
      />
      <Sheet
        open={!!edited}
        entrance="fade"
        onClose={close}
        label="编辑封面"
        contentContainerStyle={styles.popUp}
      >
        {edited && <DecorationPanel simple element={edited} {...{draft, onChange}} onClose={close} />}
        <Button label="完成" onPress={close} />
      </Sheet>
    </>
  )
}

const layouts = {classic: '经典', sidebar: '侧栏', compact: '紧凑'}
/**
 * The button steps through the layouts in a circle, classic to sidebar to compact and back. A new
 * layout needs a place in this circle and a label above.
 */
const nextLayout = {classic: 'sidebar', sidebar: 'compact', compact: 'classic'} as const
const coverModes = {illustration: '图标封面', photo: '照片封面'}

/**
 * There may be palettes that are colours only. Those with a sticker in `templateStickers` count as
 * templates, and the check narrows the type for the writes in `choose`.
 */
const isTemplate = (key: PaletteKey): key is CoverTemplate => key in templateStickers

function Looks({draft, onChange, write}: LooksProps) {
  const {colors} = useAppTheme()
  // Without a stored mode the photo is preferred. The choice of mode is offered only when the
  // media include an image.
  const {media = [], coverMode = 'photo'} = draft
  const {card} = coverCard(draft)
  const layout = draft.cardLayout ?? 'classic'

  // Applies a theme. The spreads keep other parts of both styles, such as the scale, and replace
  // the colours, even ones picked by hand. The undefined opacity has to be spelled out: left out,
  // a stored 0.4 would survive the spread.
  function choose(key: PaletteKey) {
    const {ink, sticker} = coverTemplates[key]
    write({
      palette: key,
      stickerStyle: {...draft.stickerStyle, color: ink, background: sticker, backgroundOpacity: 1},
      // The plate behind the words then comes and goes with the photo.
      textStyle: {...draft.textStyle, color: ink, background: '#FFFFFF', backgroundOpacity: undefined},
    })
    // A palette that is no template stops here: the card gets its colours but keeps its template
    // and sticker.
    if (!isTemplate(key)) return
    onChange('template', key)
    // Judged by the card before this change. A sticker of the card's own stays; otherwise the
    // field follows the new template, so that the former one's sticker does not linger.
    if (!ownSticker(card)) onChange('sticker', templateStickers[key])
  }

  return (
    <>
      <View style={styles.titleRow}>
        <Heading>封面主题</Heading>
        <Button
          soft
          label={layouts[layout]}
          accessibilityLabel="切换卡片排版"
          icon={<WandSparkles size={18} color={colors.primaryButtonSoftText} />}
          onPress={() => onChange('cardLayout', nextLayout[layout])}
          style={styles.smallButton}
          labelStyle={type(15, '600')}
        />
      </View>
      <View role="radiogroup" style={styles.palettes}>
        {(Object.keys(coverTemplates) as PaletteKey[]).map((key) => {
          const {label, background, ink} = coverTemplates[key]
          // Without a palette in the draft, the theme of the card's template counts as chosen.
          const selected = key === (draft.palette ?? card.template)
          // The border has the same width whether selected or not and changes only its colour, so
          // choosing a theme moves nothing.
          return (
            <Pressable
              key={key}
              role="radio"
              accessibilityLabel={label}
              aria-checked={selected}
              onPress={() => choose(key)}
              style={({pressed}) => [styles.palette, pressed && underFinger]}
            >
              <View
                style={[
                  styles.swatch,
                  {backgroundColor: background, borderColor: selected ? ink : colors.separator},
                ]}
              >
                {selected && <Check size={24} color={ink} strokeWidth={2.5} />}
              </View>
              <CappedText
                largest={1.3}
                numberOfLines={1}
                style={[type(14, selected ? '700' : '400'), {color: colors.text}]}
              >
                {label}
              </CappedText>
            </Pressable>
          )
        })}
      </View>
      {media.some((item) => item.type === 'image') && (
        <Chips
          outlined
          layout="even"
          names={['illustration', 'photo']}
          labelOf={(mode) => coverModes[mode]}
          selected={coverMode}
          onSelect={(mode) => onChange('coverMode', mode)}
          chipStyle={styles.mode}
        />
      )}
    </>
  )
}

/** What can be typed as an amount or a quantity. */
const isNumberSoFar = (text: string) => /^\d{0,8}(\.\d{0,2})?$/.test(text)

type WordsProps = PartProps & Pick<PublishCoverEditorProps, 'isAbility' | 'onPolish' | 'busy'>

/**
 * The fields below the cover. They hold no state: values come from the draft, with an empty string
 * for what is missing.
 */
function Words({draft, onChange, isAbility, onPolish, busy}: WordsProps) {
  const {colors} = useAppTheme()
  const {amountUnit = 'total'} = draft
  // Shown as placeholders only. A quantity found this way is not written to the draft, so the
  // field stays empty until somebody types.
  const found = billedUnits(draft)
  // Props for a field that takes a number. The value stays a string, so an unfinished "12." is not
  // rewritten while typing.
  const number = (field: 'amount' | 'billingQuantity' | 'billingDays') => ({
    numeric: true,
    value: draft[field] ?? '',
    // Text that does not fit is dropped and the draft keeps its value: "12.5" and an empty field
    // pass, "12.345" and "123456789" do not.
    change: (text: string) => isNumberSoFar(text) && onChange(field, text),
  })
  // The same for plain text, without a check. Limits on length are set at the fields.
  const text = (field: 'title' | 'location' | 'schedule' | 'people' | 'phone') => ({
    value: draft[field] ?? '',
    change: (written: string) => onChange(field, written),
  })
  // A total needs no quantity, a unit such as an hour needs one, and `person_day` needs two, the
  // people and the days. A service offer shows none of them, nor the schedule and the number of
  // people.
  return (
    <>
      <Field
        label="封面标题"
        placeholder="写一个简洁的需求标题"
        maxLength={30}
        action={
          <Button
            soft
            label="重新整理"
            disabled={busy}
            onPress={onPolish}
            icon={<Sparkles size={18} color={colors.primaryButtonSoftText} />}
            style={styles.smallButton}
            labelStyle={type(15, '600')}
          />
        }
        {...text('title')}
      />
      <Heading>{isAbility ? '服务价格与计价方式' : '报酬与计价方式'}</Heading>
      <Field label={isAbility ? '服务价格' : '报酬金额'} placeholder="填写金额" {...number('amount')} />
      <PricingUnitPicker
        value={amountUnit}
        amount={draft.amount}
        onChange={(unit) => {
          onChange('amountUnit', unit)
          // A quantity counts the former unit: 3 entered for hours must not become 3 days. Both
          // numbers go, and the picker reports only a unit that differs, so choosing the same one
          // again keeps them.
          onChange('billingQuantity', '')
          onChange('billingDays', '')
        }}
      />
      {!isAbility && amountUnit !== 'total' && (
        <Field
          label={amountUnit === 'person_day' ? '计费数量（人数）' : '计费数量'}
          accessibilityLabel="计费数量"
          placeholder={found.quantity ? `按 ${found.quantity} 计算，可修改` : '填写约定数量，用于计算总额'}
          {...number('billingQuantity')}
        />
      )}
      {!isAbility && amountUnit === 'person_day' && (
        <Field
          label="计费天数"
          placeholder={found.days ? `按 ${found.days} 天计算，可修改` : '填写约定天数'}
          {...number('billingDays')}
        />
      )}
      <Field label="地点" placeholder="填写服务地点" maxLength={200} {...text('location')} />
      {!isAbility && (
        <>
          <Field label="时间安排" placeholder="待双方确认" {...text('schedule')} />
          <Field
            label="人数 / 工作规模"
            accessibilityLabel="人数或规模"
            placeholder="例如：2 人，3 亩"
            maxLength={60}
            {...text('people')}
          />
        </>
      )}
      <Field label="联系电话" placeholder="填写联系电话" keyboardType="phone-pad" {...text('phone')} />
    </>
  )
}

/**
 * A palette takes a quarter of the width, which puts four in a row. They have a gap between rows
 * only, as one between columns would push the fourth to the next row.
 */
const styles = StyleSheet.create({
  step: {gap: 16},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10},
  suggestion: {gap: 12, padding: 16, borderWidth: 1, borderRadius: radii.card},
  // The card takes some of the page's margins, too.
  card: {height: 360, marginHorizontal: -10},
  popUp: {gap: 16, paddingHorizontal: 16, paddingTop: 12},
  titleRow: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12},
  smallButton: {minHeight: 44, paddingHorizontal: 14},
  palettes: {flexDirection: 'row', flexWrap: 'wrap', rowGap: 14},
  palette: {width: '25%', alignItems: 'center', gap: 6},
  swatch: {
    width: 64,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: radii.control,
  },
  mode: {minHeight: 48},
})
