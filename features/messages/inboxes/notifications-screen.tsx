/*
 * Draws one channel's notifications as a list with day headings, where a row can be opened or
 * swiped to delete. Both channels read the same query and are told apart by a filter on the
 * notification's type, so they share one cached answer. Each row takes its words from
 * notificationCopy and runs its own marking and removal. Neither edits the list here: a row
 * changes or goes when the query's data does. A service notification with a target also shows that
 * booking's cover and leads to its page.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {Redirect, useRouter} from 'expo-router'
import {StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {changed} from '@/api/queries/changed'
import {markNotificationRead, notificationsQuery, removeNotifications} from '@/api/queries/notifications'
import type {UserNotification} from '@/api/schema/notification'
import {OfferCover, useBookedOffer, useBooking} from '@/features/cards/cover/booked-offer'
import {cardPressed, CardShell} from '@/features/messages/conversations/message-list-card'
import {type NoticeChannel, noticeChannels} from '@/features/messages/conversations/notices'
import {notificationCopy, notificationDate} from '@/features/messages/conversations/notification-copy'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState, RefreshFailed} from '@/shell/lists/list-state'
import {SwipeRow} from '@/shell/lists/message-swipeable'
import {useRefresh} from '@/shell/lists/use-refresh'
import {GlassPage} from '@/shell/pages/glass-page'
import {useFresh} from '@/shell/pages/use-fresh'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'

/**
 * The channel is fixed by the component and not read from the route, so NotificationInbox needs no
 * answer to an unknown one.
 */
export const ServiceNotificationsScreen = () => <NotificationInbox channel="service" />
export const SystemNotificationsScreen = () => <NotificationInbox channel="system" />
/** Older links lead here. */
export const BookingNotifications = () => <Redirect href={noticeChannels.service.route} />

/** All notifications of one channel, under their days. */
function NotificationInbox({channel}: {channel: NoticeChannel}) {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  // Renamed because `type` is already the theme's text style helper in this module.
  const {title, type: channelType} = noticeChannels[channel]
  const query = useQuery(notificationsQuery)
  const {refreshing, refresh} = useRefresh(['notifications'])
  useFresh(['notifications'])
  // Before the first answer this is an empty list, so FlashList draws ListEmptyComponent, which
  // tells loading, failure and emptiness apart by the query. An answer with notifications of the
  // other channel only ends there as well.
  const notifications = query.data?.filter((notification) => notification.type === channelType) ?? []
  // Takes the first ten characters of the timestamp, so days are compared as they are written
  // there, without conversion to the phone's time zone. Without a notification it answers
  // undefined, which differs from every real day: that gives the row at index 0 its heading.
  const dayOf = (notification?: UserNotification) => notification?.createdAt.slice(0, 10)
  // A heading appears wherever a row's day differs from the row before it. Only neighbours are
  // compared, so the entries of one day must lie together, or its heading shows up twice. A failed
  // query is told in one of two places: above the rows when there are some, otherwise by the empty
  // state, never in both. The bar's height moves the refresh spinner as well as the first row,
  // which starts 8 points below the bar.
  return (
    <GlassPage title={title} backAccessibilityLabel="返回" backgroundColor={colors.chatBackground}>
      {(barHeight) => (
        <FlashList
          data={notifications}
          keyExtractor={({id}) => id}
          refreshControl={
            <RefreshControl refreshing={refreshing} onRefresh={refresh} progressViewOffset={barHeight} />
          }
          ListHeaderComponent={
            notifications.length ? <RefreshFailed query={query} title="通知加载失败，点击重试" /> : null
          }
          renderItem={({item, index}) => (
            <View style={styles.entry}>
              {dayOf(item) !== dayOf(notifications[index - 1]) && (
                <Text role="heading" style={[styles.day, {color: colors.secondaryText}]}>
                  {notificationDate(item.createdAt)}
                </Text>
              )}
              {/* A list draws another entry with the same parts, which must not stand open for the last one. */}
              <NotificationCard key={item.id} notification={item} channel={channel} />
            </View>
          )}
          ListEmptyComponent={
            <ListState
              query={query}
              loading={{title: '加载中...'}}
              failed={{title: '通知加载失败', retry: '点击重试'}}
              empty={{
                icon: <SymbolView name="tray" size={48} tintColor={colors.tertiaryText} />,
                title: `暂无${title}`,
              }}
            />
          }
          contentContainerStyle={{
            paddingTop: barHeight + 8,
            paddingHorizontal: 16,
            paddingBottom: bottom + 32,
          }}
        />
      )}
    </GlassPage>
  )
}

type NotificationCardProps = {notification: UserNotification; channel: NoticeChannel}

/**
 * Works out the row's words once and uses them twice, for the eye and for the screen reader. Both
 * leave out the body when notificationCopy gives a serviceTitle, so a change to one has to be made
 * to the other.
 */
function NotificationCard({notification, channel}: NotificationCardProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const {id, title, targetId, read} = notification
  const {heading, serviceTitle, body, refundAmount, hint, schedule} = notificationCopy(notification)
  // An amount of 35 reads 退款金额 ¥35. A missing one stays falsy, which filter(Boolean) drops from
  // the label and `!!` keeps off the screen. The `!!` matters: a bare 0 or empty string would be
  // rendered outside a Text.
  const refund = refundAmount && `退款金额 ¥${refundAmount}`
  // Only the service channel's targets are treated as bookings. For the system channel this stays
  // undefined even when there is a targetId, so the card shows the channel's badge and opening it
  // leads nowhere.
  const bookingId = channel === 'service' ? targetId : undefined
  // Takes a function where the removal below takes a title, because a failure here has more to do
  // than to be told.
  const reading = useAction(
    (error) => {
      tellFailure('未能标记已读', error)
      // Another phone may have deleted it.
      void changed('notification')
    },
    () => markNotificationRead(notification),
  )
  const removal = useAction('删除失败', () => removeNotifications([id]))

  // Marking isn't awaited, so a slow or failing request doesn't hold up the way to the booking.
  // Without a booking, marking is all that opening does.
  function open() {
    void reading.run()
    if (bookingId) router.push({pathname: '/ability-bookings/[id]', params: {id: bookingId}})
  }

  // The label joins what is there with '，'. A part that already ends in a full stop would then
  // read '。，', which is shortened to '。': '未读', '已取消。' and '退款金额 ¥35' become '未读，已取消。退款金额 ¥35'. A
  // read notification contributes an empty first part, which the filter removes.
  return (
    <CardShell>
      <SwipeRow
        accessibilityLabel={[
          read ? '' : '未读',
          heading ?? title,
          serviceTitle ? '' : body,
          refund,
          hint,
          schedule,
        ]
          .filter(Boolean)
          .join('，')
          .replaceAll('。，', '。')}
        actions={[
          {
            label: '删除',
            accessibilityLabel: `删除${title}`,
            icon: 'trash.fill',
            backgroundColor: '#D94A4A',
            onPress: removal.run,
          },
        ]}
        onOpen={open}
        busy={removal.busy}
        style={[styles.card, {backgroundColor: colors.surface}]}
        pressedStyle={cardPressed}
      >
        <View>
          {bookingId ? <NotificationServiceCover bookingId={bookingId} /> : <Badge channel={channel} />}
          {!read && (
            <View accessibilityLabel="未读通知" style={[styles.unread, {borderColor: colors.surface}]} />
          )}
        </View>
        <View style={styles.words}>
          <Text style={[styles.title, {color: colors.text}]}>{heading ?? title}</Text>
          {!serviceTitle && !!body && (
            <Text style={[styles.text, {color: colors.secondaryText}]}>{body}</Text>
          )}
          {!!refund && <Text style={[styles.text, {color: colors.secondaryText}]}>{refund}</Text>}
          {!!hint && <Text style={[styles.text, {color: colors.secondaryText}]}>{hint}</Text>}
          {!!schedule && (
            <View accessible accessibilityLabel={`预约时间：${schedule}`} style={styles.schedule}>
              <SymbolView name="calendar" size={15} tintColor={colors.tertiaryText} />
              <Text style={[styles.scheduleText, {color: colors.secondaryText}]}>{schedule}</Text>
            </View>
          )}
        </View>
      </SwipeRow>
    </CardShell>
  )
}

function Badge({channel}: {channel: NoticeChannel}) {
  const {colors, isDark} = useAppTheme()
  const {icon, color, soft} = noticeChannels[channel]
  // The channel's soft tint is for the light theme only; in the dark one the elevated surface
  // takes its place.
  return (
    <View style={[styles.badge, {backgroundColor: isDark ? colors.elevated : soft}]}>
      <SymbolView name={icon} size={19} tintColor={color} />
    </View>
  )
}

/** The booked offer's card. */
function NotificationServiceCover({bookingId}: {bookingId: string}) {
  const {colors} = useAppTheme()
  // The booking is looked up first and its offer from that, so the offer is undefined for a while.
  // The label then falls back to 服务封面 without a title.
  const {data: offer} = useBookedOffer(useBooking(bookingId))
  return (
    <OfferCover offer={offer} width={88} accessibilityLabel={`${offer?.title ?? ''}服务封面`}>
      <View style={[styles.noCover, {backgroundColor: colors.elevated}]}>
        <SymbolView name="calendar" size={26} tintColor={noticeChannels.service.color} />
      </View>
    </OfferCover>
  )
}

/**
 * Entries fill the width up to 620 points and are centred beyond that. The unread dot sticks out 4
 * points over the corner of the cover or badge, and its border has the card's colour, so that it
 * looks cut out of what lies beneath.
 */
const styles = StyleSheet.create({
  entry: {width: '100%', maxWidth: 620, alignSelf: 'center', paddingBottom: 12, gap: 10},
  day: {...type(14, '600'), textAlign: 'center', paddingTop: 8},
  card: {padding: 14},
  words: {flex: 1, gap: 5},
  title: {...typography.cardTitle},
  text: type(15),
  schedule: {flexDirection: 'row', alignItems: 'center', gap: 6},
  scheduleText: {...type(14), flex: 1},
  badge: {width: 38, height: 38, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  unread: {
    position: 'absolute',
    top: -4,
    right: -4,
    width: 13,
    height: 13,
    borderRadius: 7,
    borderWidth: 2,
    backgroundColor: '#E5484D',
  },
  noCover: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center'},
})
