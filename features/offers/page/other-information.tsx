/*
 * Shows where a service is offered: a map, the address with a link for navigation, and cards for
 * the publisher's other offers. OtherInformation wraps these in a section with a heading, while
 * OfferPlace and OtherPlaces can also stand alone on another screen. Those two return fragments,
 * so their parts become children of whatever holds them and take their spacing from its gap.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {publicFulfillmentQuery} from '@/api/queries/people'
import type {Ability} from '@/api/schema/ability'
import {SectionDivider} from '@/features/offers/section-divider'
import {otherOffers} from '@/features/offers/services/service-entries'
import {useAction} from '@/shell/controls/use-action'
import {CheckCircle} from '@/shell/icons/glyphs'
import {PatientImage} from '@/shell/looks/patient-image'
import {pressed as underFinger, type, typography, useAppTheme} from '@/shell/theme'
import {AbilityLocationMap} from './ability-location-map'
import {abilityGalleryPhotos} from './gallery-photos'
import {openNavigation, UNKNOWN_PLACE} from './offer-place'

/** Where the service is offered. */
export function OtherInformation({ability}: {ability: Ability}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.section}>
      <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
        其他信息
      </Text>
      <View style={styles.confirmed}>
        <CheckCircle size={22} color={colors.text} />
        <Text style={[type(17), {color: colors.text}]}>即时确认</Text>
      </View>
      <SectionDivider />
      <OfferPlace ability={ability} />
      <OtherPlaces ability={ability} />
    </View>
  )
}

/**
 * Needs a parent that sets padding and gap, since it brings neither.
 */
export function OfferPlace({ability}: {ability: Ability}) {
  const {colors, isDark} = useAppTheme()
  // openNavigation deals with a missing place or map app through its own dialogs. The title here
  // is for useAction, in which the call is wrapped.
  const navigation = useAction('导航未打开', () => openNavigation(ability))
  return (
    <>
      <AbilityLocationMap ability={ability} />
      <Text selectable style={[typography.bodyLarge, {color: colors.text}]}>
        {ability.location || UNKNOWN_PLACE}{' '}
        <Text
          role="link"
          onPress={() => void navigation.run()}
          style={[styles.link, {color: isDark ? '#B7A9FF' : '#7658C9'}]}
        >
          导航到店
        </Text>
      </Text>
    </>
  )
}

/** Where else the same person offers something. */
export function OtherPlaces({ability}: {ability: Ability}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  // The list of services asks with the same query and publisher, so React Query can serve both
  // from one cache entry. Loading and failure look the same as having no records: the whole part
  // is absent, with no spinner or error.
  const records = useQuery(publicFulfillmentQuery(ability.publisherId)).data ?? []
  const others = otherOffers(records, ability.id)
  // This return has to stay below the hooks, as React needs them to run in the same order on each
  // render.
  if (!others.length) return null
  // The first photo of each offer is its cover if it has one. There is a picture in any case,
  // because abilityGalleryPhotos falls back to its own pictures when an offer has none.
  return (
    <>
      <SectionDivider />
      <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
        其他地点
      </Text>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.wide}
        contentContainerStyle={styles.places}
      >
        {others.map(({id, title, publication, location}) => (
          <Pressable
            key={id}
            accessibilityRole="button"
            accessibilityLabel={`查看${title}`}
            onPress={() => router.push({pathname: '/abilities/[id]', params: {id}})}
            style={({pressed}) => [styles.place, pressed && underFinger]}
          >
            <PatientImage
              source={abilityGalleryPhotos(publication)[0]}
              contentFit="cover"
              style={styles.picture}
            />
            <Text numberOfLines={1} style={[type(16, '600'), {color: colors.text}]}>
              {title}
            </Text>
            <Text numberOfLines={1} style={[type(14), {color: colors.secondaryText}]}>
              {location || UNKNOWN_PLACE}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </>
  )
}

/**
 * The margin of -24 in wide cancels the side padding of the parent, and the 24 in places puts it
 * back inside the scrolled content. So the cards can slide to the edges of the page while the
 * first still lines up with the heading. A parent with another padding than 24 would break this.
 */
const styles = StyleSheet.create({
  section: {paddingHorizontal: 24, paddingVertical: 26, gap: 18},
  confirmed: {flexDirection: 'row', alignItems: 'center', gap: 10},
  // A browser lets a finger hit the padding, too. It moves nothing within a line.
  link: {fontWeight: '600', paddingVertical: 12},
  wide: {marginHorizontal: -24},
  places: {paddingHorizontal: 24, gap: 12},
  place: {width: 190, gap: 2},
  picture: {width: 190, height: 120, borderRadius: 16, marginBottom: 6},
})
