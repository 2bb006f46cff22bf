/*
 * Lists the services that a category doesn't hold yet, lets the user tick some and passes their
 * ids to `onSave`. The ticks are stored as ids and narrowed on each render to services that are
 * still candidates; the count, the marks and the saved ids all come from that narrowed list. With
 * no candidates left, the list gives way to a sentence and the footer offers `onCreate` instead of
 * saving.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {type AbilityService, serviceCategoriesOf} from '@/api/schema/ability'
import {MAX_SERVICES_MOVED_AT_ONCE} from '@/api/schema/service-category'
import {failureText} from '@/api/wire/failure-text'
import {Button} from '@/shell/controls/button'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {CheckCircleSolid} from '@/shell/icons/glyphs'
import {ErrorLine} from '@/shell/lists/error-line'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import {AbilityFullScreenEditor} from './ability-full-screen-editor'
import {CategoryIcon, useEditorColors} from './editor-look'

type AbilityServiceCategorySheetProps = {
  services: AbilityService[]
  category: string
  onSave: (serviceIds: string[], category: string) => Promise<void>
  /** Leads to a new service of this category. */
  onCreate?: () => void
  close: () => void
}

/** Chooses which services a category gets. */
export function AbilityServiceCategorySheet(props: AbilityServiceCategorySheetProps) {
  const {services, category, onSave, onCreate, close} = props
  const {colors} = useAppTheme()
  const {accent, panel} = useEditorColors()
  // Kept as ids, not as services, so that ticks survive when `services` is replaced by a newer
  // list. Read `chosen` and not this, as it may still hold ids that have dropped out.
  const [picked, setPicked] = useState<string[]>([])
  const [error, setError] = useState<string>()
  // A service may belong to several categories. One that is in others but not in this one is still
  // offered.
  const candidates = services.filter((service) => !serviceCategoriesOf(service).includes(category))
  // If a, b and c were picked and b has since joined the category elsewhere, this leaves a and c,
  // and b is neither counted nor sent.
  const chosen = picked.filter((id) => candidates.some((service) => service.id === id))
  // Stays false while there are more candidates than the limit, since `chosen` can't outgrow it.
  // The button then goes on offering the first ones instead of clearing them.
  const areAllChosen = chosen.length === candidates.length
  const {busy, run} = useAction(
    (failure) => setError(failureText(failure, '移入失败，请重试')),
    async () => {
      setError(undefined)
      // `close` waits for this, so a failed save keeps the sheet open with its ticks.
      await onSave(chosen, category)
      close()
    },
  )

  // Builds the new selection from `chosen`, which also drops outdated ids from `picked`; they
  // would otherwise linger there. At the limit a further tick changes nothing and only sets the
  // message, while unticking still works.
  function toggle(id: string) {
    setError(undefined)
    if (chosen.includes(id)) setPicked(chosen.filter((other) => other !== id))
    else if (chosen.length < MAX_SERVICES_MOVED_AT_ONCE) setPicked([...chosen, id])
    else setError(`每次最多移入 ${MAX_SERVICES_MOVED_AT_ONCE} 项服务`)
  }
  // Replaces the selection instead of adding to it. With a limit of 3 and candidates a to e, ticks
  // on d and e give way to a, b and c, so the limit holds without another check.
  const toggleAll = () =>
    setPicked(areAllChosen ? [] : candidates.slice(0, MAX_SERVICES_MOVED_AT_ONCE).map(({id}) => id))

  // Shown only while there are candidates. It stays disabled without a tick, so `onSave` isn't
  // called with an empty list.
  const save = (
    <Button
      label={chosen.length ? `确认添加 · ${chosen.length} 项` : '请选择服务'}
      fill={accent}
      color="#FFFFFF"
      busy={busy}
      disabled={!chosen.length}
      onPress={run}
    />
  )
  // Undefined when the caller gives no `onCreate`, which leaves the footer without a button once
  // there are no candidates.
  const create = onCreate && <Button label="新增服务" fill={accent} color="#FFFFFF" onPress={onCreate} />

  return (
    <AbilityFullScreenEditor
      modal
      title="添加服务"
      subtitle={`选择服务，添加到“${category}”。`}
      icon={<CategoryIcon />}
      busy={busy}
      close={close}
      footer={
        <>
          {!!error && <ErrorLine>{error}</ErrorLine>}
          {candidates.length ? save : create}
        </>
      }
    >
      {candidates.length ? (
        <View style={[styles.panel, {backgroundColor: panel}]}>
          <View style={styles.head}>
            <Text style={[type(16), {color: colors.secondaryText}]}>已选 {chosen.length} 项</Text>
            <Pressable
              accessibilityRole="button"
              disabled={busy}
              hitSlop={8}
              onPress={onceATap(toggleAll)}
              style={styles.all}
            >
              <Text style={[type(16, '600'), {color: accent}]}>
                {areAllChosen
                  ? '取消全选'
                  : candidates.length > MAX_SERVICES_MOVED_AT_ONCE
                    ? `选择前 ${MAX_SERVICES_MOVED_AT_ONCE} 项`
                    : '全选'}
              </Text>
            </Pressable>
          </View>
          {candidates.map(({id, title, duration}) => {
            // Taken from `chosen`, so the mark on a row agrees with the number in the head and on
            // the button.
            const isChosen = chosen.includes(id)
            return (
              <Pressable
                key={id}
                accessibilityRole="checkbox"
                accessibilityLabel={`选择${title}`}
                aria-checked={isChosen}
                disabled={busy}
                onPress={onceATap(() => toggle(id))}
                style={({pressed}) => [
                  styles.row,
                  {borderTopColor: colors.separator},
                  pressed && underFinger,
                ]}
              >
                {isChosen ? (
                  <CheckCircleSolid size={26} color={accent} />
                ) : (
                  <View style={[styles.empty, {borderColor: colors.tertiaryText}]} />
                )}
                <View style={styles.words}>
                  <Text numberOfLines={2} style={[type(17, '600'), {color: colors.text}]}>
                    {title}
                  </Text>
                  <Text numberOfLines={1} style={[type(15), {color: colors.secondaryText}]}>
                    {duration}
                  </Text>
                </View>
              </Pressable>
            )
          })}
        </View>
      ) : (
        <Text style={[typography.bodyLarge, {color: colors.text}]}>
          所有服务均已加入此分类。新建的服务将直接加入“{category}”。
        </Text>
      )}
    </AbilityFullScreenEditor>
  )
}

/**
 * The empty circle is 24 wide with a margin of 1, which adds up to the 26 of the solid check mark,
 * so the words don't shift when a row is ticked.
 */
const styles = StyleSheet.create({
  panel: {borderRadius: radii.card, overflow: 'hidden'},
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 16,
    paddingRight: 8,
  },
  all: {minHeight: 48, justifyContent: 'center', paddingHorizontal: 8},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    minHeight: 64,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  empty: {width: 24, height: 24, margin: 1, borderRadius: 12, borderWidth: 1.5},
  words: {flex: 1, gap: 2},
})
