/*
 * Loads the offer whose id is in the route and shows its place, with the publisher's other places
 * below. The tab row is a way out and not a switch: a tab other than the one for places pushes the
 * offer's own page, and so does the footer button, which appears once the offer is there.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {StyleSheet, Text} from 'react-native'
import {abilityQuery} from '@/api/queries/abilities'
import {Button} from '@/shell/controls/button'
import {TabRow} from '@/shell/controls/tab-row'
import {ListState} from '@/shell/lists/list-state'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {typography, useAppTheme} from '@/shell/theme'
import {OfferPlace, OtherPlaces} from './other-information'
import {type AbilitySection, abilitySections} from './use-ability-scroll'

/**
 * TabRow works with the labels, while the route wants the keys, so a picked label has to be turned
 * back below.
 */
const names = Object.values(abilitySections)

/** Where a service is offered, for those who got a link to its place. The rest is on the offer's own page. */
export function AbilityOtherScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  const {colors} = useAppTheme()
  const router = useRouter()
  const ability = useQuery(abilityQuery(id))
  // Spreading undefined adds nothing, so the footer's call sends the id alone, while a tab's call
  // sends the id and the section.
  const openOffer = (section?: AbilitySection) =>
    router.push({pathname: '/abilities/[id]', params: {id, ...(section && {section})}})
  return (
    <GlassScreen
      title={ability.data?.title ?? '服务详情'}
      contentContainerStyle={styles.content}
      footer={ability.data && <Button label="查看服务并预订" onPress={() => openOffer()} />}
    >
      <ListState query={ability}>
        {(offer) => (
          <>
            <TabRow
              names={names}
              selected={abilitySections.other}
              onSelect={(name) => {
                // The first label that matches wins, so two sections must not share one. An
                // unknown label gives an undefined section, which opens the offer without one.
                const [section] = Object.entries(abilitySections).find(([, label]) => label === name) ?? []
                if (section !== 'other') openOffer(section as AbilitySection)
              }}
            />
            <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
              服务地点
            </Text>
            <OfferPlace ability={offer} />
            <OtherPlaces ability={offer} />
          </>
        )}
      </ListState>
    </GlassScreen>
  )
}

const styles = StyleSheet.create({content: {...pageColumn, paddingHorizontal: 24, gap: 18}})
