/*
 * Shows how many beans the person has and sells packages of them. `Purse` reads the account and
 * `Packages` reads the offers, each with its own query, so one can fail while the other still
 * shows. A press on a tile sends the id of its offer through `useOrder`, which reports 'beans' as
 * changed after success and failure alike and then tells the person how it went. The tiles keep no
 * state and are drawn from what `useOrder` says is under way.
 */
import {useQuery} from '@tanstack/react-query'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {purchaseKorviBeans} from '@/api/korvi-beans'
import {korviBeanPackagesQuery, korviBeansQuery} from '@/api/queries/money'
import type {KorviBeanPackage} from '@/api/schema/korvi-bean'
import {yuanText} from '@/api/schema/settlement'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState, RefreshFailed} from '@/shell/lists/list-state'
import {CappedText} from '@/shell/looks/capped-text'
import {knownFigure} from '@/shell/looks/known-figure'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useFresh} from '@/shell/pages/use-fresh'
import {numeralFont, pressed as underFinger, radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {useOrder} from './use-order'

const GREEN = '#16A36A'

/**
 * Refreshing is asked for here once, for the whole screen, while the queries themselves sit in the
 * parts below.
 */
export function KorviBeansScreen() {
  const {colors} = useAppTheme()
  useFresh(['korvi-beans'])
  return (
    <GlassScreen
      title="Korvi豆中心"
      backAccessibilityLabel="返回"
      topSpacing={18}
      contentContainerStyle={styles.content}
    >
      <Purse />
      <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
        购买Korvi豆
      </Text>
      <Packages />
      <View style={styles.notice}>
        <SymbolView name="info.circle.fill" size={20} tintColor={colors.secondaryText} />
        <Text style={[type(15), styles.fill, {color: colors.secondaryText}]}>
          Korvi豆用于直播间赠送虚拟礼物，不可提现或转让。当前环境使用测试支付，正式上线需接入应用商店内购。
        </Text>
      </View>
    </GlassScreen>
  )
}

/**
 * Until the account has been read, `account.data` is undefined and `knownFigure` gets undefined
 * for the three figures. A failed refresh keeps the earlier data, so old figures stay visible, and
 * the line below then says 没有更新 (not updated) instead of 没有读到 (not read).
 */
function Purse() {
  const {colors, isDark} = useAppTheme()
  const account = useQuery(korviBeansQuery)
  const {lightSoft, darkSoft} = semanticColors.contract
  return (
    <View style={[styles.purse, {backgroundColor: isDark ? darkSoft : lightSoft}]}>
      <View style={styles.gift}>
        <SymbolView name="gift.fill" size={28} tintColor={GREEN} />
      </View>
      <Text style={[type(16), {color: colors.secondaryText}]}>我的Korvi豆</Text>
      <Text selectable style={[styles.balance, {color: colors.text}]}>
        {knownFigure(account.data?.balance)}
      </Text>
      <Text style={[type(15), styles.total, {color: colors.secondaryText}]}>
        已购买 {knownFigure(account.data?.totalPurchased)} · 已使用 {knownFigure(account.data?.totalSpent)}
      </Text>
      <RefreshFailed query={account} line={`Korvi豆余额没有${account.data ? '更新' : '读到'}`} retry="重试" />
    </View>
  )
}

/**
 * One `useOrder` serves the whole grid, so `busy` disables all the tiles during a purchase, while
 * `row` is compared with the offer ids to find the tile that shows it. Only the id is sent; the
 * price on the tile takes no part in the order.
 */
function Packages() {
  const packages = useQuery(korviBeanPackagesQuery)
  const {row, busy, run} = useOrder({
    kind: 'beans',
    failure: '购买失败',
    send: purchaseKorviBeans,
    // The number told comes from the answer to the purchase, not from the tile that was pressed.
    placed: ({beans}) => ({title: '购买成功', message: `${beans} Korvi豆已到账`}),
  })
  return (
    <ListState query={packages}>
      {(packages) => (
        <View style={styles.grid}>
          {packages.map((offer) => (
            <PackageTile
              key={offer.id}
              offer={offer}
              isBuying={offer.id === row}
              disabled={busy}
              onPress={() => run(offer.id)}
            />
          ))}
        </View>
      )}
    </ListState>
  )
}

/**
 * `isBuying` marks the one tile whose order is under way, `disabled` blocks presses on whichever
 * tile gets it.
 */
type PackageTileProps = {offer: KorviBeanPackage; isBuying: boolean; disabled: boolean; onPress: () => void}

/**
 * The tile being bought swaps its gift for a spinner and is not dimmed for being disabled, so it
 * stands out from the others, which take on the pressed look while they wait. A recommended offer
 * gets a green border and a badge, and the spoken label says so too.
 */
function PackageTile({offer, isBuying, disabled, onPress}: PackageTileProps) {
  const {colors} = useAppTheme()
  const {beans, recommended} = offer
  // `yuanText` is handed the price times 100: a price of 6 goes in as 600. The text is made once
  // so that the visible price and the spoken one agree.
  const price = `¥${yuanText(offer.price * 100)}`
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`购买 ${beans} Korvi豆，${price}${recommended ? '，推荐' : ''}`}
      aria-busy={isBuying}
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [
        styles.tile,
        {backgroundColor: colors.surface, borderColor: recommended ? GREEN : colors.separator},
        (pressed || (disabled && !isBuying)) && underFinger,
      ]}
    >
      {recommended && (
        <CappedText largest={1.15} style={styles.badge}>
          推荐
        </CappedText>
      )}
      <View style={styles.beans}>
        {isBuying ? (
          <ActivityIndicator color={GREEN} />
        ) : (
          <SymbolView name="gift.fill" size={20} tintColor={GREEN} />
        )}
        <Text style={[styles.count, {color: colors.text}]}>{beans}</Text>
      </View>
      <Text style={[styles.price, {color: colors.secondaryText}]}>{price}</Text>
    </Pressable>
  )
}

/**
 * With a basis of 40% two tiles fit in a line and a third does not, and growing lets them fill it;
 * a last odd tile takes the whole width. The badge lies in the very corner of its tile, so
 * `overflow: 'hidden'` is needed to cut it to the rounded edge.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 16},
  purse: {alignItems: 'center', gap: 6, padding: 22, borderRadius: radii.panel},
  gift: {
    width: 56,
    height: 56,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFF',
  },
  balance: {...type(32), ...numeralFont.bold, fontVariant: ['tabular-nums']},
  total: {textAlign: 'center'},
  grid: {flexDirection: 'row', flexWrap: 'wrap', gap: 12},
  tile: {
    flexGrow: 1,
    flexBasis: '40%',
    minHeight: 96,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    padding: 14,
    borderWidth: 1.5,
    borderRadius: radii.card,
    overflow: 'hidden',
  },
  badge: {
    ...type(13, '700'),
    position: 'absolute',
    top: 0,
    right: 0,
    paddingHorizontal: 10,
    paddingVertical: 2,
    borderBottomLeftRadius: radii.badge,
    color: '#FFFFFF',
    backgroundColor: '#0E7C4F',
  },
  beans: {flexDirection: 'row', alignItems: 'center', gap: 6},
  count: {...type(22), ...numeralFont.bold},
  price: {...type(17), ...numeralFont.semibold},
  notice: {flexDirection: 'row', gap: 10},
  fill: {flex: 1},
})
