/*
 * Fetches an offer's services, keeps the published ones and shows those of the selected category,
 * for its publisher with the means to manage them and for others with a button to book. Services
 * and the publisher's other offers are turned into one kind of entry, from which the tabs and a
 * visitor's cards are made. The selected tab lives here and is shared by both views. A visitor's
 * press either opens another offer or goes to `onBook`.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {type ReactNode, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {abilityServicesQuery} from '@/api/queries/abilities'
import {publicFulfillmentQuery} from '@/api/queries/people'
import type {Ability} from '@/api/schema/ability'
import {FEATURED_CATEGORY} from '@/api/schema/service-category'
import {Chip, Chips} from '@/shell/controls/chips'
import {ListState} from '@/shell/lists/list-state'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {OwnServices} from './own-services'
import {ServiceCard} from './service-card'
import {
  type AbilityServiceEntry,
  categoryTabs,
  isInCategory,
  offerEntry,
  otherOffers,
  priceText,
  scheduleText,
  serviceEntry,
} from './service-entries'

type AbilityServiceListProps = {
  ability: Ability
  /** Its publisher manages the services here. */
  owner: boolean
  onBook: (serviceId: string) => void
}

/** The priced services of an offer under the tabs of their categories. */
export function AbilityServiceList({ability, owner, onBook}: AbilityServiceListProps) {
  const {colors} = useAppTheme()
  // What was last pressed, which may name a category that no longer exists. Use `category` for
  // anything shown.
  const [picked, setPicked] = useState(FEATURED_CATEGORY)
  const query = useQuery(abilityServicesQuery(ability.id))
  // Other offers are shown to visitors only, so no publisher is passed for the owner. Missing data
  // counts as none, and the page doesn't wait for it or report its failure.
  const records = useQuery(publicFulfillmentQuery(owner ? undefined : ability.publisherId)).data ?? []
  // Applied before the split between owner and visitor, so unpublished services appear in neither
  // view nor in the tabs.
  const services = (query.data ?? []).filter(({status}) => status === 'published')
  const entries = [...services.map(serviceEntry), ...otherOffers(records, ability.id).map(offerEntry)]
  const ownCategories = ability.publication.serviceCategories ?? []
  const tabs = categoryTabs(ownCategories, entries)
  // Worked out while rendering, so there is no moment with a missing tab selected. If B is picked
  // and then deleted, the featured tab is shown at once; should B come back, it is selected again.
  const category = tabs.includes(picked) ? picked : FEATURED_CATEGORY
  // A function, so that the owner's view can put its own button at the end of the same row while
  // visitors get the row without one.
  const categoryRow = (end?: ReactNode) => (
    <Chips
      tabs
      outlined
      layout="scroll"
      names={tabs}
      selected={category}
      onSelect={setPicked}
      style={styles.tabs}
      chipStyle={styles.tab}
    >
      {end}
    </Chips>
  )

  return (
    <View style={[styles.section, {backgroundColor: colors.elevated}]}>
      {owner ? (
        <OwnServices
          ability={ability}
          query={query}
          services={services}
          category={category}
          onCategory={setPicked}
          categoryRow={categoryRow}
        />
      ) : (
        <>
          <Text role="heading" style={[styles.heading, typography.sectionTitle, {color: colors.text}]}>
            服务
          </Text>
          {categoryRow()}
          {/* Other offers may be there while this one's services are still to come. */}
          <ListState query={query}>
            {() => (
              <Entries entries={entries.filter((entry) => isInCategory(entry, category))} onBook={onBook} />
            )}
          </ListState>
        </>
      )}
    </View>
  )
}

type EntriesProps = {entries: AbilityServiceEntry[]; onBook: (serviceId: string) => void}

/**
 * Expects entries already filtered by category, and its closing count is the number of those.
 * `isOffer` decides what an id means: an offer's id goes into a route, a service's id to `onBook`.
 */
function Entries({entries, onBook}: EntriesProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  return (
    <View style={styles.cards}>
      {entries.map((entry) => (
        <ServiceCard
          key={entry.id}
          title={entry.title}
          time={scheduleText(entry.schedule)}
          price={priceText(entry)}
        >
          <Chip
            outlined
            label="预约"
            accessibilityLabel={`预约${entry.title}`}
            onPress={() =>
              entry.isOffer
                ? router.push({pathname: '/abilities/[id]', params: {id: entry.id}})
                : onBook(entry.id)
            }
            style={[styles.book, {borderColor: colors.text}]}
          />
        </ServiceCard>
      ))}
      <Text style={[type(15), styles.count, {color: colors.secondaryText}]}>{entries.length}项服务可用</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  section: {paddingVertical: 26, gap: 16},
  heading: {paddingHorizontal: 24},
  tabs: {paddingHorizontal: 24, gap: 8},
  tab: {paddingHorizontal: 18, borderRadius: radii.round},
  cards: {paddingHorizontal: 24, gap: 12},
  book: {minWidth: 72, borderRadius: radii.round},
  count: {textAlign: 'center', paddingTop: 4},
})
