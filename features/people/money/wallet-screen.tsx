/*
 * Shows the wallet's balance, takes orders to recharge or withdraw, and lists past movements.
 * `Balance` and `OrderForm` use the same `walletQuery`, so the sum shown at the top is also the
 * one that limits a withdrawal. An order goes from the form through `orderAmount`, which decides
 * whether it may be sent, to `useOrder`, which sends it, reports 'wallet' as changed and shows the
 * outcome. The ledger's refresh button reports the same change instead of reading its own list
 * alone.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import {walletQuery, walletRecordsQuery} from '@/api/queries/money'
import {dateAndTime} from '@/api/schema/values/times'
import type {WalletRecord} from '@/api/schema/wallet'
import {createWalletOrder, type WalletOrder} from '@/api/wallet'
import {Button} from '@/shell/controls/button'
import {Chips} from '@/shell/controls/chips'
import {IconButton} from '@/shell/controls/icon-button'
import {typedNumber} from '@/shell/controls/typed-number'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState, RefreshFailed} from '@/shell/lists/list-state'
import {Section} from '@/shell/lists/rows'
import {knownFigure} from '@/shell/looks/known-figure'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useFresh} from '@/shell/pages/use-fresh'
import {numeralFont, radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {orderAmount} from './order-amount'
import {useOrder} from './use-order'

/**
 * Asks for both the wallet and its records to be fresh, since the parts below show them side by
 * side.
 */
export function WalletScreen() {
  useFresh(['wallet', 'wallet-records'])
  return (
    <GlassScreen
      title="钱包与收入"
      backAccessibilityLabel="返回"
      topSpacing={12}
      contentContainerStyle={styles.content}
    >
      <Balance />
      <OrderForm />
      <Ledger />
    </GlassScreen>
  )
}

/**
 * After a failed refresh the earlier sums stay on screen, and the line beneath says that they were
 * not updated. With nothing read yet it says that they could not be read.
 */
function Balance() {
  const {colors} = useAppTheme()
  const wallet = useQuery(walletQuery)
  return (
    <View style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <Text style={[type(16), {color: colors.secondaryText}]}>可用余额</Text>
      <Text selectable style={[styles.available, {color: colors.text}]}>
        ¥ {knownFigure(wallet.data?.availableAmount)}
      </Text>
      <View style={styles.details}>
        <BalanceDetail label="账户余额" value={wallet.data?.balanceAmount} />
        <BalanceDetail label="冻结金额" value={wallet.data?.frozenAmount} />
      </View>
      <RefreshFailed
        query={wallet}
        line={`余额没有${wallet.data ? '更新' : '读到'}`}
        retry="重试"
        accessibilityLabel="重新读取余额"
      />
    </View>
  )
}

/**
 * `value` is undefined until the wallet has been read, and `knownFigure` decides what stands in
 * its place.
 */
function BalanceDetail({label, value}: {label: string; value?: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.detail}>
      <Text style={[type(15), {color: colors.secondaryText}]}>{label}</Text>
      <Text selectable style={[styles.detailAmount, {color: colors.text}]}>
        ¥{knownFigure(value)}
      </Text>
    </View>
  )
}

/**
 * The words for each kind of order, looked up by the `kind` that is also sent. A further kind
 * needs an entry here and a place in the `names` of the chips, which are listed separately.
 * `placed` speaks only of a request that was made, because an answer to the order does not mean
 * that the money has moved.
 */
const kinds = {
  recharge: {
    tab: '充值',
    label: '充值金额',
    button: '确认充值',
    placed: {title: '充值申请已创建', message: '到账状态请以钱包流水为准。'},
  },
  withdraw: {
    tab: '提现',
    label: '提现金额',
    button: '申请提现',
    placed: {title: '提现申请已提交', message: '平台处理完成后会更新余额。'},
  },
}

/**
 * The typed text is the only source of the amount: it is worked out anew at each render, and the
 * button stays disabled while it is undefined. Changing the kind empties the box, so a sum meant
 * for a recharge can't slip into a withdrawal.
 */
function OrderForm() {
  const {colors} = useAppTheme()
  const {data: wallet} = useQuery(walletQuery)
  // Kind and text share one object, replaced as a whole at each edit. `placed` relies on that to
  // see by a single comparison whether anything was touched.
  const [form, setForm] = useState<{kind: WalletOrder['kind']; typed: string}>({kind: 'recharge', typed: ''})
  const {kind, typed} = form
  const {label, button} = kinds[kind]
  // With 188.68 available, a typed 188.69 gives undefined for a withdrawal and 188.69 for a
  // recharge. While the wallet is unread no withdrawal passes.
  const amount = orderAmount(kind, typed, wallet?.availableAmount)
  const {busy, run} = useOrder({
    kind: 'wallet',
    failure: '操作失败',
    // The key comes from `useOrder` and has to be passed on. The order's name there is made from
    // its content, so 50 to withdraw and 50 to recharge are different orders, while the same kind
    // and sum again have the same name.
    send: ({kind, amount}: WalletOrder, key) => createWalletOrder(kind, amount, key),
    // `form` is the object of the render that made this function. If the state still holds it, the
    // box is emptied and the kind kept; after a further keystroke the state is another object,
    // even with equal text, and is left alone.
    placed(_, {kind}) {
      // What was written meanwhile is meant for the next order.
      setForm((now) => (now === form ? {kind, typed: ''} : now))
      return kinds[kind].placed
    },
  })
  return (
    <View style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <Chips
        tabs
        layout="even"
        names={['recharge', 'withdraw'] as const}
        labelOf={(name) => kinds[name].tab}
        selected={kind}
        onSelect={(kind) => setForm({kind, typed: ''})}
      />
      <Text style={[type(16, '600'), {color: colors.text}]}>{label}</Text>
      <View style={[styles.amount, {borderBottomColor: colors.separator}]}>
        <Text style={[styles.yuan, {color: colors.text}]}>¥</Text>
        <TextInput
          accessibilityLabel={label}
          value={typed}
          onChangeText={(text) => setForm({kind, typed: typedNumber(text).replace(/[^\d.]/g, '')})}
          keyboardType="decimal-pad"
          maxLength={12}
          placeholder="0.00"
          placeholderTextColor={colors.tertiaryText}
          style={[styles.typed, {color: colors.text}]}
        />
      </View>
      {kind === 'withdraw' && (
        <Text style={[type(15), {color: colors.secondaryText}]}>
          最多可提现 ¥{knownFigure(wallet?.availableAmount)}
        </Text>
      )}
      <Button
        label={button}
        busy={busy}
        disabled={amount === undefined}
        onPress={() => amount !== undefined && run({kind, amount})}
      />
    </View>
  )
}

/**
 * `RefreshFailed` is put above the list only when there are rows from an earlier read; before
 * that, `ListState` alone gets to show how the query stands. The button is disabled while the
 * records are being fetched, so presses don't pile up.
 */
function Ledger() {
  const {colors} = useAppTheme()
  const records = useQuery(walletRecordsQuery)
  return (
    <View style={styles.ledger}>
      <View style={styles.ledgerHead}>
        <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
          钱包明细
        </Text>
        <IconButton
          label="刷新钱包明细"
          aria-busy={records.isFetching}
          disabled={records.isFetching}
          // The two would contradict each other if one were older.
          onPress={() => void changed('wallet')}
        >
          <SymbolView
            name="arrow.clockwise"
            size={22}
            tintColor={records.isFetching ? colors.tertiaryText : colors.text}
          />
        </IconButton>
      </View>
      {records.data && <RefreshFailed query={records} line="明细没有更新" retry="重试" />}
      <ListState query={records} empty={{line: '暂无钱包明细'}}>
        {(records) => (
          <Section>
            {records.map((record) => (
              <LedgerRow key={record.id} record={record} />
            ))}
          </Section>
        )}
      </ListState>
    </View>
  )
}

/**
 * `accessible` makes the row one element for a screen reader, so the arrow carries 收入 or 支出 as its
 * label rather than leaving the direction to colour and shape. `ownLine` may be undefined, and
 * then the row keeps its plain layout. The date is the first ten characters of the formatted time,
 * the length of a full year, month and day with two marks between them.
 */
function LedgerRow({record}: {record: WalletRecord}) {
  const {colors, scheme} = useAppTheme()
  const ownLine = useOwnLine()
  // Whatever is not 'in' is drawn as money going out.
  const isIn = record.direction === 'in'
  const green = semanticColors.contract[scheme]
  return (
    <View accessible style={[styles.record, ownLine?.row]}>
      <View
        role="img"
        aria-label={isIn ? '收入' : '支出'}
        style={[styles.way, {backgroundColor: colors.primaryButtonSoft}]}
      >
        <SymbolView
          name={isIn ? 'arrow.down.left' : 'arrow.up.right'}
          size={18}
          tintColor={isIn ? green : colors.text}
        />
      </View>
      <View style={[styles.words, ownLine?.rest]}>
        <Text style={[type(16), {color: colors.text}]}>{record.title}</Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>
          {dateAndTime(record.createdAt, '/').slice(0, 10)} · {record.statusText}
        </Text>
      </View>
      <Text selectable style={[styles.recordAmount, ownLine?.alone, {color: isIn ? green : colors.text}]}>
        {record.amount}
      </Text>
    </View>
  )
}

/**
 * Digits of equal width keep sums lined up. `as const` is needed because the object stands outside
 * `StyleSheet.create`, where the array would otherwise widen to plain strings and no longer fit
 * the style type.
 */
const numerals = {...numeralFont.bold, fontVariant: ['tabular-nums' as const]}

/**
 * `numerals` is spread after `type(...)`, so its font settings win where both give one. Turning
 * the two round could lose the bold figures.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 18},
  card: {padding: 18, gap: 14, borderRadius: radii.panel, borderWidth: StyleSheet.hairlineWidth},
  available: {...type(32), ...numerals},
  details: {flexDirection: 'row', flexWrap: 'wrap', gap: 12},
  detail: {flex: 1, minWidth: 120, gap: 2},
  detailAmount: {...type(18), ...numerals},
  amount: {flexDirection: 'row', alignItems: 'center', gap: 8, borderBottomWidth: 1},
  yuan: {...type(28), ...numerals},
  typed: {flex: 1, minWidth: 0, minHeight: 56, fontSize: 28, ...numerals},
  ledger: {gap: 8},
  ledgerHead: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingLeft: 4},
  record: {flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 14, paddingVertical: 12},
  way: {width: 38, height: 38, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  words: {flex: 1, gap: 2},
  recordAmount: {...type(18), ...numerals, textAlign: 'right'},
})
