/*
 * Draws the card with the map of where a service is offered. With a known place, the map gets its
 * centre, service radius and location text, and carries a marker with the rating; without one it
 * shows a default point, unmarked and with no radius.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {Ability} from '@/api/schema/ability'
import {numeralFont, type} from '@/shell/theme'
import {useOfferPlace} from './offer-place'
import {DEFAULT_ABILITY_MAP_POINT} from './service-area'
import {ServiceAreaMap} from './service-area-map'
import {useAbilityRating} from './use-ability-rating'

/** Where a service is offered, how far it goes, and what neighbours give it. */
export function AbilityLocationMap({ability}: {ability: Ability}) {
  const place = useOfferPlace(ability)
  const {score} = useAbilityRating(ability.id)
  // A missing score shows as a dash, while a score of 0 still reads 0.0.
  return (
    <View style={styles.card}>
      {place ? (
        <ServiceAreaMap
          center={place}
          radius={ability.publication.serviceRadiusMeters}
          location={ability.location}
        >
          <View style={styles.marker}>
            <View style={styles.pointer} />
            <View style={styles.pill}>
              <Text style={styles.score}>★ {score?.toFixed(1) ?? '—'}</Text>
            </View>
          </View>
        </ServiceAreaMap>
      ) : (
        // Nothing marks a place that nobody knows.
        <ServiceAreaMap center={DEFAULT_ABILITY_MAP_POINT} location="" />
      )}
    </View>
  )
}

const DARK = '#111111'

/**
 * The marker's lower edge sits at half its parent's height. The pointer, a square of 6 turned by
 * 45 degrees, is centred 4 above that edge, so its tip just reaches the middle.
 */
const styles = StyleSheet.create({
  card: {aspectRatio: 2.05, borderRadius: 16, overflow: 'hidden'},
  marker: {position: 'absolute', bottom: '50%', alignSelf: 'center', alignItems: 'center', paddingBottom: 4},
  pill: {
    minWidth: 56,
    minHeight: 28,
    paddingHorizontal: 8,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: DARK,
  },
  pointer: {
    position: 'absolute',
    bottom: 1,
    width: 6,
    height: 6,
    backgroundColor: DARK,
    transform: [{rotate: '45deg'}],
  },
  score: {...type(14), ...numeralFont.semibold, color: '#FFFFFF', fontVariant: ['tabular-nums']},
})
