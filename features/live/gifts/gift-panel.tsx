/*
 * Shows the gifts on sale as tiles beside the viewer's balance, and sends the chosen one to the
 * room. A press on a tile only sets the choice; the button below hands it to useGiving, which
 * sends it and has the gift data refreshed whether that succeeds or fails. The name under which a
 * gift is sent ties a repeated press to an earlier one that got no answer.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {sendGift} from '@/api/gifts'
import {changed} from '@/api/queries/changed'
import {giftsQuery} from '@/api/queries/live'
import {korviBeansQuery} from '@/api/queries/money'
import type {LiveGift} from '@/api/schema/gift'
import {isHeld, sendOnce} from '@/api/send-once'
import {OpenEndError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {StageSheet} from '@/features/live/stage-sheet'
import {Lottie} from '@/platform/screen/lottie'
import {Button} from '@/shell/controls/button'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {knownFigure} from '@/shell/looks/known-figure'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, type} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {giftLoops} from './gift-animations'

type GiftPanelProps = {sessionId: string; onBuyBeans: () => void; onClose: () => void}

/** Where a viewer chooses and gives a gift. */
export function GiftPanel({sessionId, onBuyBeans, onClose}: GiftPanelProps) {
  const {bottom} = useSafeAreaInsets()
  const gifts = useQuery(giftsQuery)
  const {data: beans} = useQuery(korviBeansQuery)
  // The whole gift is kept, but tiles compare ids, so the mark survives a refetch that delivers
  // new objects. Until something is chosen the button is disabled.
  const [chosen, setChosen] = useState<LiveGift>()
  const giving = useGiving(sessionId, onBuyBeans, onClose)
  // The failure and its retry button appear only with no data and no request under way, so tiles
  // already loaded stay when a later refetch fails.
  return (
    <StageSheet
      title="选择礼物"
      closeLabel="关闭礼物"
      onClose={onClose}
      bottomInset={bottom}
      beside={<Balance beans={knownFigure(beans?.balance)} onPress={onBuyBeans} />}
      style={styles.sheet}
    >
      <ScrollView style={styles.scroll} contentContainerStyle={styles.gifts}>
        {gifts.isPending && <Text style={styles.muted}>加载中...</Text>}
        {gifts.data?.map((gift) => (
          <GiftTile
            key={gift.id}
            gift={gift}
            isChosen={gift.id === chosen?.id}
            onPress={() => setChosen(gift)}
          />
        ))}
        {!gifts.data && gifts.isError && !gifts.isFetching && (
          <View style={styles.failed}>
            <Text style={styles.muted}>{failureText(gifts.error)}</Text>
            <Button soft label="重试" onPress={() => void gifts.refetch()} style={styles.retry} />
          </View>
        )}
      </ScrollView>
      <Button
        label={giving.busy ? '发送中...' : '送出礼物'}
        disabled={!chosen || giving.busy}
        fill="#FFD60A"
        color="#1C1C1E"
        onPress={() => chosen && void giving.run(chosen)}
        style={styles.give}
      />
    </StageSheet>
  )
}

/** One press gives one gift, and each gift counts once until there is a clear answer. */
function useGiving(sessionId: string, onBuyBeans: () => void, onClose: () => void) {
  return useAction(
    (error) => {
      // It may have been paid for all the same.
      void changed('gift')
      // This failure is told without an offer to buy beans, since the gift may already be paid
      // for. Every other failure goes on to the dialog with that offer.
      if (error instanceof OpenEndError) return tellFailure('送礼失败', error)
      showDialog('送礼失败', failureText(error, '请稍后重试'), [
        {text: '取消', style: 'cancel'},
        {text: '购买Korvi豆', onPress: onBuyBeans},
      ])
    },
    async (gift: LiveGift) => {
      // Room and gift make the name, without a time or a count. Pressing the same gift again in
      // the same room therefore meets the same name, while another gift gets its own.
      const name = `gift ${sessionId} ${gift.id}`
      // This must be asked before sending, because sendOnce may change what is held.
      const wasHeld = isHeld(name)
      // The request is built from the arguments that sendOnce passes back, together with its key,
      // and not from the gift in the closure. Keep it so, or the key and the content it stands for
      // could come apart.
      await sendOnce(name, {giftId: gift.id, quantity: 1}, ({giftId, quantity}, key) =>
        sendGift(sessionId, giftId, quantity, key),
      )
      // Here the refresh is awaited, so the action is not finished before it; after a failure it
      // runs on its own and the message does not wait.
      await changed('gift')
      // A press that found the name held completed the earlier gift and did not add a second, so
      // the viewer is told why only one counts.
      if (wasHeld)
        showDialog('礼物已经送到', '这就是刚才没有收到答复的那一个，只计一次。想再送一个，请再点“礼物”。')
    },
    onClose,
  )
}

/**
 * The label reads the amount and the purpose as one phrase. The slop widens the touch area from a
 * height of 40 to 52.
 */
function Balance({beans, onPress}: {beans: string | number; onPress: () => void}) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`Korvi豆余额 ${beans}，点击购买`}
      hitSlop={6}
      onPress={onPress}
      style={({pressed}) => [styles.balance, pressed && underFinger]}
    >
      <SymbolView name="gift.fill" size={22} tintColor="#30D158" />
      <Text style={styles.beans}>{beans}</Text>
      <SymbolView name="chevron.right" size={11} tintColor="#FFFFFF" />
    </Pressable>
  )
}

function GiftTile({gift, isChosen, onPress}: {gift: LiveGift; isChosen: boolean; onPress: () => void}) {
  // A code without a loop yields undefined, and the tile falls back to the emoji. That text
  // ignores font scaling and has the line height of the picture, so both kinds of tile keep the
  // same height.
  const animation = giftLoops.get(gift.code)
  const isLarge = useLargeType()
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={isChosen}
      accessibilityLabel={`${gift.name}，${gift.beanPrice} Korvi豆`}
      onPress={onPress}
      style={({pressed}) => [
        styles.tile,
        isLarge && styles.wide,
        isChosen && styles.chosen,
        pressed && underFinger,
      ]}
    >
      {animation ? (
        <Lottie animation={animation} size={PICTURE} loop />
      ) : (
        <Text allowFontScaling={false} style={styles.emoji}>
          🎁
        </Text>
      )}
      <Text style={styles.name}>{gift.name}</Text>
      <Text style={styles.price}>{gift.beanPrice} Korvi豆</Text>
    </Pressable>
  )
}

/**
 * Must stand before the styles, which read it as soon as the module loads.
 */
const PICTURE = 46

/**
 * The list takes no more height than it needs and shrinks once the sheet reaches its limit, which
 * keeps the button in view. Tiles carry a transparent border from the start, so choosing one only
 * changes its colour and moves nothing. At 47% two wide tiles fit in a row with the gap between
 * them.
 */
const styles = StyleSheet.create({
  sheet: {maxHeight: '78%'},
  scroll: {flexGrow: 0, flexShrink: 1},
  gifts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 10,
    paddingHorizontal: 8,
    paddingVertical: 14,
  },
  muted: {...type(14), color: '#B0B0B6', textAlign: 'center', paddingVertical: 24},
  failed: {alignItems: 'center'},
  retry: {minWidth: 120},
  tile: {
    width: 76,
    alignItems: 'center',
    paddingVertical: 8,
    borderRadius: radii.control,
    borderWidth: 2,
    borderColor: 'transparent',
    backgroundColor: 'rgba(255, 255, 255, 0.08)',
  },
  wide: {width: '47%'},
  chosen: {borderColor: '#FFD60A'},
  emoji: {fontSize: 34, lineHeight: PICTURE},
  name: {...type(13, '600'), color: '#FFFFFF', textAlign: 'center', marginTop: 4},
  price: {...type(11), color: '#C7C7CC', textAlign: 'center'},
  balance: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: radii.round,
    backgroundColor: 'rgba(255, 255, 255, 0.12)',
  },
  beans: {...type(16, '700'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
  give: {marginHorizontal: 16},
})
