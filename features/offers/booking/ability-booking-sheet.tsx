/*
 * Collects quantity, days, day, part of the day and a note, prices them and sends one booking for
 * an offer or for one of its services. What is drawn comes from the typed choice, or from a held
 * booking when an earlier sending had no clear answer. A held booking takes over the fields, the
 * service and the request, locks the form and can only be retried or given up. After a success the
 * choice is emptied, the sheet closes and the new booking is opened. A failure leaves the sheet
 * open with the choice kept.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, TextInput, View} from 'react-native'
import {reserveAbility, reserveAbilityService} from '@/api/bookings'
import {abilityServicesQuery} from '@/api/queries/abilities'
import {bookingChanged} from '@/api/queries/bookings'
import {refresh} from '@/api/queries/changed'
import type {Ability} from '@/api/schema/ability'
import {type BookingRequest, type DayPart, isOver} from '@/api/schema/booking'
import {type AmountUnit, amountUnitLabel} from '@/api/schema/publication'
import {calculateSettlement, hundredthsOf} from '@/api/schema/settlement'
import {monthAndDay} from '@/api/schema/values/times'
import {discardHeld, sendOnce, useHeld} from '@/api/send-once'
import {mayHaveArrived, toApiError} from '@/api/wire/error'
import {AbilitySheet} from '@/features/offers/ability-sheet'
import {useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {WaitingLine} from '@/shell/controls/waiting-line'
import {ErrorLine} from '@/shell/lists/error-line'
import {ListState} from '@/shell/lists/list-state'
import {useThisMinute} from '@/shell/pages/use-today'
import {numeralFont, pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {QuantityStepper} from './quantity-stepper'
import {SchedulePicker} from './schedule-picker'

type AbilityBookingSheetProps = {
  ability: Ability
  /** The service that is booked; without one it is the whole offer. */
  serviceId?: string
  visible: boolean
  close: () => void
}

/**
 * Quantity and days stay the text that was typed, so they may be empty or unfinished.
 * calculateSettlement decides whether they make a price.
 */
type Choice = {quantity: string; days: string; day: string; part?: DayPart; note: string}
/**
 * The request key is left out because sendOnce supplies it at the moment of sending. The service
 * is kept beside the request, since it decides which call is made.
 */
type Booking = {serviceId?: string; request: Omit<BookingRequest, 'requestKey'>}

/**
 * Holding, sending and discarding must use the same name, or a held booking would not be found
 * again. It names the offer without the service, so a booking held for one service also shows when
 * the sheet is opened for another.
 */
const nameOf = (abilityId: string) => `booking ${abilityId}`
/** Whether a booking of this offer was sent without a clear answer. */
export const useHeldBooking = (abilityId: string) => useHeld<Booking>(nameOf(abilityId))

const nothingChosen: Choice = {quantity: '1', days: '1', day: '', note: ''}

/** What a request says, as it was chosen. */
function choiceOf({request: {schedule, ...rest}}: Booking): Choice {
  // Undoes the joining of day and part in the action below, so neither of them may contain a
  // space. The total comes along in rest, but the form does not read it.
  const [day = '', part] = schedule.split(' ')
  return {...rest, day, part: part as DayPart}
}

/** Stays mounted while its page is open, so that what was typed outlives its closing. */
export function AbilityBookingSheet({ability, serviceId, visible, close}: AbilityBookingSheetProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  // It may have arrived, so it goes out again exactly as it was.
  const held = useHeldBooking(ability.id)
  // The initialiser runs at the first mount only. A booking that becomes held later reaches the
  // form through the line that picks between held and choice.
  const [choice, setChoice] = useState(() => (held ? choiceOf(held) : nothingChosen))
  // Builds on the previous state and not on the choice of this render, so two changes made in one
  // go do not undo each other.
  const change = (changes: Partial<Choice>) => setChoice((before) => ({...before, ...changes}))
  const now = useThisMinute()
  const [failure, setFailure] = useState('')
  // A wish for one service is none for another.
  const [notedFor, setNotedFor] = useState(serviceId)
  // Setting state while rendering makes React draw again at once, before the old note can be seen.
  // notedFor is set in the same step, which ends the repetition. A closed sheet is left alone:
  // opened for service A, closed, and opened for A again, it still has its note. Quantity and day
  // outlive a change of service.
  if (visible && notedFor !== serviceId) {
    setNotedFor(serviceId)
    change({note: ''})
  }

  // The held service wins over the one the page asks for now, so title, price and unit describe
  // what a retry will send.
  const bookedId = held ? held.serviceId : serviceId
  const services = useQuery({...abilityServicesQuery(ability.id), enabled: bookedId !== undefined})
  const service = services.data?.find(({id}) => id === bookedId)
  // A whole offer needs no list of services. For a single service the sheet shows the state of
  // that query until there is data, rather than calling the service withdrawn too early.
  const isKnown = bookedId === undefined || services.data !== undefined
  // Offer and service must both be published. A service missing from the loaded list has no status
  // and so counts as withdrawn.
  const isOffered =
    ability.status === 'published' && (bookedId === undefined || service?.status === 'published')
  // Falls back from the service to the offer and then to 'total'. While the services load this may
  // be the unit of the offer, but neither the form nor the total is drawn then.
  const unit = ((service ? service.unit : ability.publication.amountUnit) ?? 'total') as AmountUnit
  // Unlike the unit, the price does not fall back: a service that was not found leaves it
  // undefined instead of borrowing the amount of the whole offer.
  const price = bookedId === undefined ? ability.amount : service?.amount
  const {quantity, days, day, part, note} = held ? choiceOf(held) : choice
  const quote = calculateSettlement({
    amount: price,
    amountUnit: unit,
    billingQuantity: quantity,
    billingDays: days,
  })
  // The clock is part of the test, so a part of the day that was still open when it was picked can
  // lock the button again once it is over.
  const isReady = isOffered && !!quote && !!part && !!day && !isOver(day, part, now)

  const {busy, run} = useAction(
    tellFailure,
    async () => {
      // A held booking is sent untouched, with its old total, even if the price has changed since.
      // A new one sends only the numbers its unit uses. With quantity 3 and days 2 typed,
      // 'person_day' sends 3 and 2, 'total' sends 1 and 1, and another unit sends 3 and 1.
      const wanted: Booking = held ?? {
        serviceId,
        request: {
          quantity: unit === 'total' ? '1' : quantity,
          days: unit === 'person_day' ? days : '1',
          schedule: `${day} ${part}`,
          note: note.trim(),
          total: quote?.total,
        },
      }
      // Otherwise the message of the last attempt would stand there during this one.
      setFailure('')
      // After a refusal the sheet still says what was wanted.
      setChoice(choiceOf(wanted))
      // Service and request are taken from what sendOnce passes in, not from the props, which may
      // name another service by now. If this throws, the lines below do not run, so the sheet
      // stays open with what was chosen.
      const booking = await sendOnce(nameOf(ability.id), wanted, ({serviceId, request}, requestKey) =>
        serviceId === undefined
          ? reserveAbility(ability.id, {...request, requestKey})
          : reserveAbilityService(ability.id, serviceId, {...request, requestKey}),
      )
      // Left as it was, one more tap would book the same again.
      setChoice(nothingChosen)
      // Closed before the route is pushed, so the sheet does not lie over the booking. The news of
      // the change is not awaited and so does not hold up the way there. The returned booking
      // gives the route its id.
      close()
      void bookingChanged(booking)
      return booking
    },
    ({id}) => router.push({pathname: '/ability-bookings/[id]', params: {id}}),
  )

  // Two separate questions are asked of the error. Whether it may have arrived decides about
  // reloading the offer; the status decides between a dialog and the line above the button.
  function tellFailure(error: unknown) {
    const {message, status} = toApiError(error)
    // A refusal comes from an offer that has changed since it was loaded.
    if (!mayHaveArrived(error)) void refresh(['ability', 'ability-services'])
    // One more tap would book at a price that nobody has read yet.
    if (status === 409) showDialog('预约没有提交', message)
    else setFailure(message)
  }

  function giveUp() {
    showDialog('放弃这次预约？', '服务方可能已经收到。请先到“我的预约”里看一看，以免重复预约。', [
      {text: '返回', style: 'cancel'},
      {
        text: '放弃',
        style: 'destructive',
        onPress: () => {
          // Once discarded, the form reads the choice again. Copying the held values first keeps
          // the fields as they were, now open to change, even if the choice had lost its note in
          // the meantime.
          if (held) setChoice(choiceOf(held))
          discardHeld(nameOf(ability.id))
          setFailure('')
        },
      },
    ])
  }

  // A retry must repeat the held request unchanged, so the fields stay closed until it has gone
  // through or been given up.
  const isLocked = busy || held !== undefined
  // Above a keyboard there is room for one of the two only.
  const [isNoting, setIsNoting] = useState(false)
  // Focus alone would not do: a field can keep it after the keyboard has gone, and the button
  // would then stay hidden.
  const isKeyboardOpen = useIsKeyboardOpen()
  // The footer stands under each of the three bodies. A held booking enables its button whatever
  // isOffered says, so it can still be retried or given up after the offer was withdrawn.
  return (
    <AbilitySheet
      visible={visible}
      close={() => !busy && close()}
      title="预约服务"
      subtitle={service?.title ?? ability.title}
      footer={
        !(isNoting && isKeyboardOpen) && (
          <View style={styles.footer}>
            {isOffered && (
              <View style={styles.total}>
                <Text style={[type(15), styles.extent, {color: colors.secondaryText}]}>
                  {extentText(unit, quantity, days)}
                </Text>
                <Text style={[quote ? styles.amount : type(15, '600'), {color: colors.text}]}>
                  {quote ? `¥${quote.total}` : hundredthsOf(price) ? '请填写有效数量' : '价格待确认'}
                </Text>
              </View>
            )}
            {!!failure && (
              <ErrorLine>
                {held ? `${failure.replace(/。$/, '')}；重试将继续提交原预约信息。` : failure}
              </ErrorLine>
            )}
            {isOffered && !busy && <WaitingLine>{whenText(day, part, held ? '' : now)}</WaitingLine>}
            <Button
              label={busy ? '正在提交…' : held ? '重试预约' : '确认预约'}
              disabled={busy || !(held || isReady)}
              onPress={run}
            />
            {held && !busy && <Button soft label="放弃这次预约" onPress={giveUp} style={styles.giveUp} />}
          </View>
        )
      }
    >
      {!isKnown ? (
        <ListState query={services} />
      ) : !isOffered ? (
        <View style={styles.closed}>
          <Text style={[type(18, '600'), {color: colors.text}]}>已下架</Text>
          <Text style={[typography.bodyLarge, {color: colors.secondaryText}]}>可以看看其他服务</Text>
        </View>
      ) : (
        <View style={[styles.form, isLocked && styles.locked]}>
          {unit !== 'total' && (
            <QuantityStepper
              label={unit === 'person_day' ? '预约人数' : '预约数量'}
              suffix={unitWord(unit)}
              value={quantity}
              change={(text) => change({quantity: text})}
              disabled={isLocked}
            />
          )}
          {unit === 'person_day' && (
            <QuantityStepper
              label="预约天数"
              suffix="天"
              value={days}
              change={(text) => change({days: text})}
              disabled={isLocked}
            />
          )}
          <SchedulePicker now={now} day={day} part={part} change={change} disabled={isLocked} />
          <NoteField
            note={note}
            change={(text) => change({note: text})}
            onWriting={setIsNoting}
            disabled={isLocked}
          />
        </View>
      )}
    </AbilitySheet>
  )
}

/**
 * For 'person_day' the quantity counts people, while the days have a stepper and a word of their
 * own.
 */
const unitWord = (unit: AmountUnit) => (unit === 'person_day' ? '人' : amountUnitLabel(unit))

/**
 * With quantity 2 and days 3, 'person_day' reads “2 人 × 3 天”. An emptied field shows a dash in
 * place of its number.
 */
function extentText(unit: AmountUnit, quantity: string, days: string) {
  if (unit === 'total') return '整项服务'
  const units = `${quantity || '—'} ${unitWord(unit)}`
  return unit === 'person_day' ? `${units} × ${days || '—'} 天` : units
}

/** The calendar may show another month than that of the chosen day. */
function whenText(day: string, part: DayPart | undefined, now: string) {
  // Both are year, month and day in that order, so comparing them as text compares the dates.
  // Today still counts; an earlier day is treated as not chosen.
  const hasDay = day !== '' && day >= now.slice(0, 10)
  // A part that is over for the chosen day is reported as missing. Without a valid day there is
  // nothing to measure it against, so it stands.
  const hasPart = part && !(hasDay && isOver(day, part, now))
  const missing = [hasDay ? '' : '日期', hasPart ? '' : '时段'].filter(Boolean)
  const chosen = [hasDay ? monthAndDay(Date.parse(day)) : '', hasPart ? part : ''].filter(Boolean).join(' ')
  // With nothing chosen this reads “还需选择：日期、时段”. With only the day chosen, the day comes first and
  // “还需选择：时段” follows. With both, the second half drops out.
  return [chosen, missing.length ? `还需选择：${missing.join('、')}` : ''].filter(Boolean).join('，')
}

/**
 * The field accepts no more than this, and the count appears only on reaching it, to explain why
 * typing has stopped.
 */
const LONGEST_NOTE = 500

type NoteFieldProps = {
  note: string
  change: (text: string) => void
  /**
   * Tells the sheet when the field gains and loses focus, which it needs for hiding its footer
   * above a keyboard.
   */
  onWriting: (isWriting: boolean) => void
  disabled: boolean
}

/** Folded away it keeps its text, which is sent all the same. */
function NoteField({note, change, onWriting, disabled}: NoteFieldProps) {
  const {colors} = useAppTheme()
  // Read at mount only: a note that is already there, as in a held booking, starts unfolded. Later
  // changes of the text neither open nor close the field.
  const [isOpen, setIsOpen] = useState(note !== '')
  return (
    <View>
      <Pressable
        accessibilityRole="button"
        aria-expanded={isOpen}
        onPress={onceATap(() => setIsOpen(!isOpen))}
        style={({pressed}) => [styles.toggle, pressed && underFinger]}
      >
        <Text style={[type(16, '600'), {color: colors.text}]}>
          {isOpen ? '收起备注' : '添加备注（选填）'}
        </Text>
      </Pressable>
      {isOpen && (
        <TextInput
          accessibilityLabel="预约备注"
          placeholder="告诉服务方你的需求"
          placeholderTextColor={colors.tertiaryText}
          multiline
          // Opened below the edge of a small phone it would look as if nothing had happened.
          autoFocus={note === ''}
          maxLength={LONGEST_NOTE}
          editable={!disabled}
          value={note}
          onChangeText={change}
          onFocus={() => onWriting(true)}
          onBlur={() => onWriting(false)}
          textAlignVertical="top"
          style={[styles.note, {color: colors.text, backgroundColor: colors.primaryButtonSoft}]}
        />
      )}
      {isOpen && note.length >= LONGEST_NOTE && (
        <Text style={[type(13), styles.count, {color: colors.secondaryText}]}>
          {note.length}/{LONGEST_NOTE}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  form: {gap: 24},
  locked: {opacity: 0.5},
  closed: {alignItems: 'center', gap: 6, paddingVertical: 56},
  footer: {gap: 12},
  total: {flexDirection: 'row', alignItems: 'center', gap: 12},
  extent: {flex: 1},
  amount: {...numeralFont.bold, fontSize: 26, lineHeight: 32},
  giveUp: {minHeight: 46},
  toggle: {minHeight: 44, justifyContent: 'center', alignSelf: 'flex-start'},
  note: {minHeight: 96, borderRadius: radii.control, padding: 14, fontSize: 17, lineHeight: 24},
  count: {textAlign: 'right'},
})
