/*
 * Shows one service offer with its photos, sections, comments and booking, or the bookings list
 * when the route asks for the publisher's. The page holds the queries and the state of the sheets,
 * and hands callbacks down to the content and the footer. One scroll hook links the parts:
 * sections report their layout to it, the pinned header asks it to scroll, and its collapse value
 * drives the header, the photos and the corners of the sheet. The header and footer lie beside the
 * scroll view and stay put while it moves.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, useWindowDimensions, View} from 'react-native'
import Animated, {Extrapolation, interpolate, useAnimatedStyle} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {abilityQuery} from '@/api/queries/abilities'
import type {Ability} from '@/api/schema/ability'
import {useAuth} from '@/api/session'
import {useOfferLike} from '@/features/cards/waterfall/use-offer-like'
import {AbilityBookingSheet, useHeldBooking} from '@/features/offers/booking/ability-booking-sheet'
import {OfferBookingsScreen} from '@/features/offers/booking/offer-bookings-screen'
import {AbilityComments} from '@/features/offers/comments/ability-comments'
import {HeldLine} from '@/features/offers/comments/held-line'
import {type CommentComposer, useCommentComposer} from '@/features/offers/comments/use-comment-composer'
import {SectionDivider} from '@/features/offers/section-divider'
import {AbilityServiceList} from '@/features/offers/services/ability-service-list'
import {Button} from '@/shell/controls/button'
import {Heart, HeartSolid, ShareIos} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {FittedText} from '@/shell/looks/fitted-text'
import {pageColumn} from '@/shell/pages/page-column'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {AbilityShareSheet} from './ability-share-sheet'
import {AbilityTeam} from './ability-team'
import {abilityGalleryPhotos} from './gallery-photos'
import {AboutSection, OfferHeading} from './offer-heading'
import {OtherInformation} from './other-information'
import {PHOTO_HEIGHT, PhotoHeader} from './photo-header'
import {PinnedHeader, pinnedHeaderBottom, RoundButton} from './pinned-header'
import {useAbilityRating} from './use-ability-rating'
import {SHEET_TOP, useAbilityScroll} from './use-ability-scroll'

type OfferAddress = {id: string; origin?: string; section?: string}

/**
 * Both route values must match before the bookings screen appears; a section of bookings alone
 * opens the ordinary page, which passes that section to its scroll hook. The bookings screen also
 * receives the page, as its elsewhere element.
 */
export function AbilityDetailScreen() {
  const address = useLocalSearchParams<OfferAddress>()
  const isOwnList = address.origin === 'mine' && address.section === 'bookings'
  const page = <OfferPage {...address} />
  return isOwnList ? <OfferBookingsScreen abilityId={address.id} elsewhere={page} /> : page
}

/** A service offer, as its visitors see it and as its publisher keeps its services. */
function OfferPage({id, origin, section}: OfferAddress) {
  const {colors} = useAppTheme()
  const {height} = useWindowDimensions()
  const {top} = useSafeAreaInsets()
  const userId = useAuth(({user}) => user?.id)
  const ability = useQuery(abilityQuery(id))
  const composer = useCommentComposer(id)
  const like = useOfferLike(id)
  const [isSharing, setIsSharing] = useState(false)
  // Undefined means the sheet is closed. An object without a serviceId means it is open with no
  // service chosen, so visibility has to be tested on the object and not on the id.
  const [booking, setBooking] = useState<{serviceId?: string}>()
  const held = useHeldBooking(id)
  // The hook gets the lower edge of the pinned header, which depends on the top inset, and the
  // section named in the route.
  const {scroll, onScroll, active, scrollTo, placeSection, collapse} = useAbilityScroll(
    pinnedHeaderBottom(top),
    section,
  )
  const offer = ability.data
  // Until the like state is known, the offer shows as not liked.
  const isLiked = like.state?.liked ?? false

  // Opens the booking sheet, except for the publisher, who gets a dialog instead. A held booking
  // overrides the service that was tapped: with one held for service A, tapping B opens the sheet
  // with A, and a held booking without a service opens it with none.
  function book(serviceId?: string) {
    // The offer is tested first because a missing publisher and a signed-out user would both be
    // undefined and compare as equal.
    if (offer && offer.publisherId === userId)
      return showDialog('不能预约自己的服务', '可以分享给别人，让他们来预约。')
    // The sheet begins with the booking that has no answer yet, and stays with what that was about.
    setBooking({serviceId: held ? held.serviceId : serviceId})
  }

  // An offer that has not loaded counts as unpublished here, so it gets the dialog too. Otherwise
  // the page moves to the comments and the composer opens there.
  function writeComment() {
    if (offer?.status !== 'published') return showDialog('服务已下架', '暂时不能新增评论')
    scrollTo('comments')
    composer.open()
  }

  // The owner's view needs both a route from the publisher's own list and a matching user, so
  // publishers who arrive another way see what visitors see. The booking sheet stays mounted with
  // the offer and is switched by visible, while the share sheet is mounted only while open. The
  // footer's booking callback is wrapped so that no argument from a press can land in serviceId.
  return (
    <View style={[styles.page, {backgroundColor: colors.background}]}>
      <Animated.ScrollView
        ref={scroll}
        onScroll={onScroll}
        scrollEventThrottle={16}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.content, offer && {minHeight: height + 260}]}
      >
        {offer ? (
          <OfferContent
            ability={offer}
            owner={origin === 'mine' && offer.publisherId === userId}
            composer={composer}
            onBook={book}
            placeSection={placeSection}
            collapse={collapse}
          />
        ) : (
          <View style={{paddingTop: pinnedHeaderBottom(top)}}>
            <ListState query={ability} />
          </View>
        )}
      </Animated.ScrollView>
      <PinnedHeader title={offer?.title ?? ''} active={active} onChoose={scrollTo} collapse={collapse}>
        <RoundButton label="分享服务" collapse={collapse} onPress={() => setIsSharing(true)}>
          <ShareIos size={21} color={colors.text} />
        </RoundButton>
        <RoundButton
          label={isLiked ? '取消点赞' : '点赞'}
          disabled={like.busy}
          collapse={collapse}
          onPress={like.toggle}
        >
          {isLiked ? <HeartSolid size={22} color="#D81B4E" /> : <Heart size={22} color={colors.text} />}
        </RoundButton>
      </PinnedHeader>
      {offer && (
        <>
          <OfferFooter ability={offer} onWrite={writeComment} onBook={() => book()} />
          <AbilityBookingSheet
            ability={offer}
            serviceId={booking?.serviceId}
            visible={booking !== undefined}
            close={() => setBooking(undefined)}
          />
        </>
      )}
      {offer && isSharing && <AbilityShareSheet ability={offer} close={() => setIsSharing(false)} />}
    </View>
  )
}

type OfferContentProps = Pick<ReturnType<typeof useAbilityScroll>, 'placeSection' | 'collapse'> & {
  ability: Ability
  owner: boolean
  composer: CommentComposer
  /**
   * Called from the service list with the service that was chosen; the footer's callback of the
   * same name takes none.
   */
  onBook: (serviceId: string) => void
}

function OfferContent({ability, owner, composer, onBook, placeSection, collapse}: OfferContentProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const rating = useAbilityRating(ability.id)
  const {id} = ability
  const {progress} = collapse
  // The upper corners flatten as the header collapses: the radius is 28 at progress 0, 14 at 0.15,
  // 7 at 0.25 and 0 from 0.35 on. Without the clamp it would run below zero past the last stop.
  // Reading the progress inside the animated style lets the corners follow without rendering the
  // page again.
  const corners = useAnimatedStyle(() => {
    const radius = interpolate(progress.get(), [0, 0.15, 0.35], [28, 14, 0], Extrapolation.CLAMP)
    return {borderTopLeftRadius: radius, borderTopRightRadius: radius}
  })
  // The keys given to placeSection are the names that scrolling goes by; writeComment relies on
  // comments, so renaming one here means renaming it there. A layout event gives a position
  // relative to the parent, so wrapping a section in another view changes the number it reports.
  return (
    <>
      <PhotoHeader
        photos={abilityGalleryPhotos(ability.publication)}
        collapse={collapse}
        onOpen={() => router.push({pathname: '/abilities/[id]/gallery', params: {id}})}
      />
      <Animated.View style={[styles.sheet, {backgroundColor: colors.background}, corners]}>
        <OfferHeading ability={ability} rating={rating} collapse={collapse} />
        <AboutSection text={ability.content} onLayout={placeSection('detail')} />
        <View onLayout={placeSection('bookings')}>
          <AbilityServiceList ability={ability} owner={owner} onBook={onBook} />
        </View>
        <View onLayout={placeSection('team')}>
          <AbilityTeam ability={ability} />
        </View>
        <View onLayout={placeSection('comments')}>
          <AbilityComments
            abilityId={id}
            canComment={ability.status === 'published'}
            composer={composer}
            onViewAll={() => router.push({pathname: '/abilities/[id]/comments', params: {id}})}
          />
        </View>
        <SectionDivider />
        <View onLayout={placeSection('other')}>
          <OtherInformation ability={ability} />
        </View>
      </Animated.View>
    </>
  )
}

type OfferFooterProps = {ability: Ability; onWrite: () => void; onBook: () => void}

/**
 * Bar at the bottom with the comment field and the booking button. An unpublished offer disables
 * the button only: the comment field still responds, and its callback explains the refusal. The
 * line for a held booking appears whatever the status and calls the same booking callback, which
 * leads back to that booking.
 */
function OfferFooter({ability, onWrite, onBook}: OfferFooterProps) {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const isPublished = ability.status === 'published'
  const isHeld = useHeldBooking(ability.id) !== undefined
  // The bottom padding is the larger of 18 and the safe area: an inset of 34 gives 34, none gives
  // 18.
  return (
    <View
      style={[
        styles.footer,
        {
          backgroundColor: colors.background,
          borderTopColor: colors.separator,
          paddingBottom: Math.max(18, bottom),
        },
      ]}
    >
      {isHeld && (
        <View style={styles.held}>
          <HeldLine what="一次预约" onPress={onBook} />
        </View>
      )}
      <View style={styles.footerRow}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="写评论"
          onPress={onWrite}
          style={({pressed}) => [
            styles.write,
            {backgroundColor: colors.primaryButtonSoft},
            pressed && underFinger,
          ]}
        >
          <FittedText smallest={0.6} style={[type(16), {color: colors.secondaryText}]}>
            说点什么…
          </FittedText>
        </Pressable>
        <Button
          label={isPublished ? '立即预订' : '已下架'}
          disabled={!isPublished}
          onPress={onBook}
          style={[styles.book, !isPublished && styles.closed]}
        />
      </View>
    </View>
  )
}

/**
 * The sheet's top margin is the difference between its resting place and the photo height, so it
 * begins at SHEET_TOP when the header above is PHOTO_HEIGHT tall. The footer floats over the page,
 * which is why the content ends with padding; the button row alone takes 10 + 58 + 18 = 86 of
 * those 118.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  content: {paddingBottom: 118},
  sheet: {...pageColumn, marginTop: SHEET_TOP - PHOTO_HEIGHT, paddingTop: 24},
  footer: {position: 'absolute', left: 0, right: 0, bottom: 0, borderTopWidth: StyleSheet.hairlineWidth},
  held: {...pageColumn, paddingTop: 10, paddingHorizontal: 18},
  footerRow: {
    ...pageColumn,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingTop: 10,
    paddingHorizontal: 18,
  },
  write: {flex: 1, minHeight: 50, justifyContent: 'center', paddingHorizontal: 18, borderRadius: radii.round},
  book: {minWidth: 132, minHeight: 58, paddingHorizontal: 20, borderRadius: radii.round},
  closed: {opacity: 0.45},
})
