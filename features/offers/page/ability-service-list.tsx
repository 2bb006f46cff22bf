/*
 * Puts the published services of an offer and the publisher's other offers into one list of
 * entries and shows those of the picked category. The category is kept in AbilityServiceList and
 * handed down, both to the tabs and to OwnServices, so that visitors and the owner share one
 * choice. A visitor's card either books through onBook or opens the page of another offer. The
 * owner gets OwnServices instead, fed from the same query.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {type ReactNode, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {abilityServicesQuery} from '@/api/queries/abilities'
import {publicFulfillmentQuery} from '@/api/queries/people'
import type {Ability} from '@/api/schema/ability'
import {FEATURED_CATEGORY} from '@/api/schema/service-category'
import {ListState} from '@/shell/list-state'
import {pressed as underFinger, type, typography, useAppTheme} from '@/shell/theme'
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
  /**
   * Gets the id of a service of this offer. An entry marked isOffer carries the id of an offer
   * instead, so it goes to the router and not here.
   */
  onBook: (serviceId: string) => void
}

/** The priced services of an offer under the tabs of their categories. */
export function AbilityServiceList({ability, owner, onBook}: AbilityServiceListProps) {
  const {colors} = useAppTheme()
  // Holds what was last tapped, which may have lost its tab since. Read category below instead.
  const [picked, setPicked] = useState(FEATURED_CATEGORY)
  const query = useQuery(abilityServicesQuery(ability.id))
  // Hooks must run on each render whoever looks, so the owner's case is told by passing undefined
  // for the publisher. Until the records arrive, or if they fail, the empty array leaves the
  // services to stand alone.
  const records = useQuery(publicFulfillmentQuery(owner ? undefined : ability.publisherId)).data ?? []
  // Services in another status are dropped here, before entries, tabs and OwnServices get to see
  // them. While the query is loading this is an empty list.
  const services = (query.data ?? []).filter(({status}) => status === 'published')
  // The offer's own services come first and the other offers after them. Both are brought to the
  // same shape, so that tabs, filter and cards need not tell them apart. Just the press on a card
  // does, by isOffer.
  const entries = [...services.map(serviceEntry), ...otherOffers(records, ability.id).map(offerEntry)]
  const ownCategories = ability.publication.serviceCategories ?? []
  // Built from the entries before they are filtered by category. Were the filtered ones used,
  // picking a tab could make others vanish.
  const tabs = categoryTabs(ownCategories, entries)
  // A choice without a tab falls back while rendering and is not written to the state. If a picked
  // tab goes away, the featured one is shown; if it comes back, it is selected again without a
  // tap.
  const category = tabs.includes(picked) ? picked : FEATURED_CATEGORY
  // A function and not an element, so that OwnServices can put something of its own behind the
  // last tab. Visitors get the row with nothing at its end.
  const categoryRow = (end?: ReactNode) => (
    <CategoryTabs tabs={tabs} selected={category} onSelect={setPicked}>
      {end}
    </CategoryTabs>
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
 * Expects entries that are already filtered, since the line at the bottom counts what it is given.
 * With none in the category there are no cards and the line reads 0.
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
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={`预约${entry.title}`}
            onPress={() =>
              entry.isOffer
                ? router.push({pathname: '/abilities/[id]', params: {id: entry.id}})
                : onBook(entry.id)
            }
            style={({pressed}) => [styles.book, {borderColor: colors.text}, pressed && underFinger]}
          >
            <Text style={[type(16, '600'), {color: colors.text}]}>预约</Text>
          </Pressable>
        </ServiceCard>
      ))}
      <Text style={[type(15), styles.count, {color: colors.secondaryText}]}>{entries.length}项服务可用</Text>
    </View>
  )
}

type CategoryTabsProps = {
  tabs: string[]
  selected: string
  onSelect: (category: string) => void
  children?: ReactNode
}

/**
 * Keeps no state of its own: a tap reports the name and the parent passes the selection back. The
 * names serve as keys, so each must occur once. Children sit inside the scrolled row and move
 * along with the tabs.
 */
function CategoryTabs({tabs, selected, onSelect, children}: CategoryTabsProps) {
  const {colors} = useAppTheme()
  return (
    <ScrollView
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.tabs}
    >
      {tabs.map((category) => {
        const isSelected = category === selected
        return (
          <Pressable
            key={category}
            accessibilityRole="tab"
            aria-selected={isSelected}
            onPress={() => onSelect(category)}
            style={({pressed}) => [
              styles.tab,
              {borderColor: isSelected ? colors.text : colors.separator},
              isSelected && {backgroundColor: colors.text},
              pressed && underFinger,
            ]}
          >
            <Text style={[type(16, '600'), {color: isSelected ? colors.background : colors.text}]}>
              {category}
            </Text>
          </Pressable>
        )
      })}
      {children}
    </ScrollView>
  )
}

/**
 * The radius of 22 is half the least height of 44, so tabs and booking buttons of that height have
 * round ends. The side padding of the tabs is on the scrolled content, which lets them run to the
 * edges of the screen.
 */
const styles = StyleSheet.create({
  section: {paddingVertical: 26, gap: 16},
  heading: {paddingHorizontal: 24},
  tabs: {paddingHorizontal: 24, gap: 8},
  tab: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 18, borderRadius: 22, borderWidth: 1},
  cards: {paddingHorizontal: 24, gap: 12},
  book: {
    minHeight: 44,
    minWidth: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    borderWidth: 1,
  },
  count: {textAlign: 'center', paddingTop: 4},
})
