/*
 * Lets somebody pick a booking or an offer and hands its text to onSend. ChatConsultationPicker
 * owns the sheet, the orders query and the order being refunded; Orders and Abilities fill the
 * sheet, depending on the tab. Choosing a refund in an order card puts the refund page in place of
 * the list, and closing that page brings back the list and loads it anew. Offers are queried by
 * Abilities itself, for one of the two people at a time.
 */
import {useQuery} from '@tanstack/react-query'
import {useRef, useState} from 'react'
import {FlatList, ScrollView, StyleSheet, Text, View} from 'react-native'
import {relatedOrdersQuery} from '@/api/queries/bookings'
import {consultationAbilitiesQuery} from '@/api/queries/people'
import type {AbilityBooking} from '@/api/schema/booking'
import {hasEnded} from '@/api/schema/booking-steps'
import {FulfillmentServiceCard, offerIdOf} from '@/features/cards/waterfall/fulfillment-service-card'
import {abilityShareText} from '@/features/messages/conversations/share-texts'
import {BookingRefundPage} from '@/features/offers/refund/booking-refund-panel'
import {Chips} from '@/shell/controls/chips'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {radii, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'
import {OrderCard} from './order-card'

export type ConsultationTab = 'orders' | 'abilities'

type PickerProps = {
  userId: string
  partnerId: string
  tab: ConsultationTab
  onClose: () => void
  /** Gets the text of a card. */
  onSend: (text: string) => void
}

/** What two people can point at in their chat: a booking between them, or an offer of one of them. */
export function ChatConsultationPicker({open, ...props}: PickerProps & {open: boolean}) {
  const {colors} = useAppTheme()
  const {userId, tab, onClose} = props
  // While this is set, the refund page shows whatever the tab is. It is a copy from the moment of
  // the press, so the page prefers the order of the same id from the query and uses this one only
  // when the query has none.
  const [refunded, setRefunded] = useState<AbilityBooking>()
  // Gives the sheet a way to step back inside the refund page.
  const refund = useRef<{goBack: () => void}>(null)
  const isOrders = tab === 'orders'
  const title = isOrders ? '选择订单' : '能力集'
  // The query lives here and not in Orders, because the refund page replaces Orders yet still
  // needs the current data and the refetch. It is only enabled while the sheet is open on the
  // orders tab.
  const orders = useQuery({...relatedOrdersQuery(userId, props.partnerId), enabled: open && isOrders})

  // The sheet's own closing first goes back within the refund page, if that is open; the button in
  // the head calls onClose directly. The sheet has no title during a refund. The key gives each
  // order a refund page with fresh state.
  return (
    <Sheet
      open={open}
      onClose={() => (refunded ? refund.current?.goBack() : onClose())}
      label={title}
      title={refunded ? undefined : title}
      head={{
        right: (
          <IconButton
            label="关闭列表"
            onPress={onClose}
            style={[styles.close, {backgroundColor: colors.primaryButtonSoft}]}
          >
            <SymbolView name="xmark" size={20} tintColor={colors.text} />
          </IconButton>
        ),
        style: styles.head,
        titleStyle: type(20, '700'),
      }}
      height="92%"
      style={{backgroundColor: isOrders ? colors.chatBackground : colors.background, paddingBottom: 0}}
    >
      {refunded ? (
        <BookingRefundPage
          key={refunded.id}
          ref={refund}
          booking={orders.data?.find(({id}) => id === refunded.id) ?? refunded}
          owner={refunded.publisherId === userId}
          onClose={() => {
            setRefunded(undefined)
            // The other side may have moved it on.
            void orders.refetch()
          }}
        />
      ) : isOrders ? (
        <Orders {...props} query={orders} onRefund={setRefunded} />
      ) : (
        <Abilities {...props} />
      )}
    </Sheet>
  )
}

const failed = {title: '加载失败', retry: '点击重试'}

/**
 * Each entry pairs a label with its test, and the order of the keys is the order of the chips. The
 * last two are opposites, so an order is in exactly one of them.
 */
const filters = {
  all: ['全部', () => true],
  active: ['进行中', (order: AbilityBooking) => !hasEnded(order)],
  ended: ['已结束', hasEnded],
} as const
type Filter = keyof typeof filters

type OrdersProps = PickerProps & {
  query: ReturnType<typeof useQuery<AbilityBooking[]>>
  onRefund: (order: AbilityBooking) => void
}

function Orders({userId, query, onSend, onRefund}: OrdersProps) {
  const {colors} = useAppTheme()
  const [filter, setFilter] = useState<Filter>('all')
  // Serves both the counts and the rows, so a chip's number agrees with its list: of 5 orders with
  // 2 ended, the chips say 5, 3 and 2. Empty while there is no data.
  const of = (name: Filter) => query.data?.filter(filters[name][1]) ?? []
  // The empty text looks at all orders, not the filtered ones, to tell an empty filter from two
  // people who have no orders at all.
  return (
    <>
      <Text style={[type(14), styles.hint, {color: colors.secondaryText}]}>
        仅显示你们之间的订单，点击即可发送咨询
      </Text>
      <ListState query={query} failed={failed}>
        {(orders) => (
          <>
            <Choices
              names={Object.keys(filters) as Filter[]}
              labelOf={(name) => `${filters[name][0]} ${of(name).length}`}
              selected={filter}
              onSelect={setFilter}
            />
            <FlatList
              data={of(filter)}
              keyExtractor={({id}) => id}
              renderItem={({item}) => (
                <OrderCard order={item} userId={userId} onSend={onSend} onRefund={onRefund} />
              )}
              ListEmptyComponent={
                <View style={styles.empty}>
                  <SymbolView name="checklist" size={40} tintColor={colors.tertiaryText} />
                  <Text style={[type(17, '600'), {color: colors.text}]}>
                    {orders.length ? '暂无这类订单' : '你们之间还没有订单'}
                  </Text>
                  <Text style={[type(15), styles.centred, {color: colors.secondaryText}]}>
                    预约后，可以在这里发送订单卡片咨询
                  </Text>
                </View>
              }
              contentContainerStyle={styles.list}
            />
          </>
        )}
      </ListState>
    </>
  )
}

const owners = {self: '我的能力', partner: '对方的能力'}
type Owner = keyof typeof owners

function Abilities({userId, partnerId, onSend}: PickerProps) {
  const {colors} = useAppTheme()
  const [owner, setOwner] = useState<Owner>('self')
  const isOwn = owner === 'self'
  // Asks for one person's offers only; the other's are requested once their chip is selected.
  const query = useQuery(consultationAbilitiesQuery(isOwn ? userId : partnerId))
  // The hint goes only when the list is known to be empty; while loading, the length is undefined
  // and it stays. The key on the ScrollView makes a new one for each owner, so the second list
  // doesn't open at the scroll position of the first. A missing location is sent as an empty
  // string.
  return (
    <>
      <Choices
        names={Object.keys(owners) as Owner[]}
        labelOf={(name) => owners[name]}
        selected={owner}
        onSelect={setOwner}
      />
      {query.data?.length !== 0 && (
        <Text style={[type(14), styles.hint, {color: colors.secondaryText}]}>点击卡片，分享到当前聊天</Text>
      )}
      <ListState query={query} failed={failed}>
        {(offers) =>
          offers.length ? (
            <ScrollView key={owner} contentContainerStyle={[styles.list, styles.offers]}>
              {offers.map((record) => (
                <View key={record.id} style={styles.offer}>
                  <FulfillmentServiceCard
                    sharing
                    record={record}
                    mine={isOwn}
                    accessibilityLabel={`发送能力卡片：${record.title}`}
                    onPress={() =>
                      onSend(
                        abilityShareText({
                          title: record.title,
                          location: record.location ?? '',
                          id: offerIdOf(record),
                        }),
                      )
                    }
                  />
                </View>
              ))}
            </ScrollView>
          ) : (
            <AbilityCollectionEmpty />
          )
        }
      </ListState>
    </>
  )
}

/**
 * Taken from the props of Chips for the same Name, so onSelect gets the caller's own names instead
 * of plain strings. The four picked props are the only ones a caller can set, which keeps the look
 * the same in both lists.
 */
type ChoicesProps<Name extends string> = Pick<
  Parameters<typeof Chips<Name>>[0],
  'names' | 'labelOf' | 'selected' | 'onSelect'
>

function Choices<Name extends string>(props: ChoicesProps<Name>) {
  const {colors} = useAppTheme()
  return (
    <Chips
      tabs
      outlined
      layout="even"
      style={styles.choices}
      chipStyle={{backgroundColor: colors.surface}}
      labelStyle={[type(15), styles.choiceLabel, {color: colors.secondaryText}]}
      {...props}
    />
  )
}

/** Two cards that nobody has filled in yet. */
function AbilityCollectionEmpty() {
  const {colors} = useAppTheme()
  const card = [styles.emptyCard, {backgroundColor: colors.surface, borderColor: colors.separator}]
  const bar = [styles.bar, {backgroundColor: colors.separator}]
  // The card drawn second lies on top. Each is 78 wide and set 10 from its side of a box of 130,
  // so before rotation they span 10 to 88 and 42 to 120 and overlap by 46.
  return (
    <View style={styles.empty}>
      <View style={styles.emptyCards}>
        <View style={[card, styles.behind]} />
        <View style={[card, styles.before]}>
          <SymbolView name="sparkles" size={24} tintColor={colors.secondaryText} />
          <View style={bar} />
          <View style={[bar, styles.shortBar]} />
        </View>
      </View>
      <Text style={[type(16), {color: colors.secondaryText}]}>暂时没有可分享的能力</Text>
    </View>
  )
}

/**
 * Two offers of 49% leave 2% between them. The columnGap of 0 has to override the gap of 14 from
 * list: in 343 of width, two cards of about 168 and 14 more come to 350, and the second would
 * wrap. The flexGrow in list lets its empty text stand in the middle of the free height.
 */
const styles = StyleSheet.create({
  head: {paddingRight: 14, paddingTop: 14},
  close: {borderRadius: radii.round},
  hint: {paddingHorizontal: 20, paddingTop: 8},
  choices: {gap: 8, paddingHorizontal: 16, paddingTop: 12},
  choiceLabel: {fontVariant: ['tabular-nums']},
  list: {flexGrow: 1, gap: 14, padding: 16, paddingBottom: 48},
  offers: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 10, columnGap: 0},
  offer: {width: '49%'},
  empty: {flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 10, padding: 32},
  centred: {textAlign: 'center'},
  emptyCards: {width: 130, height: 120, marginBottom: 8},
  emptyCard: {
    position: 'absolute',
    width: 78,
    height: 100,
    borderWidth: 1,
    borderRadius: radii.control,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  behind: {left: 10, top: 8, transform: [{rotate: '-9deg'}]},
  before: {right: 10, top: 8, transform: [{rotate: '7deg'}]},
  bar: {width: 42, height: 5, borderRadius: 3},
  shortBar: {width: 28},
})
