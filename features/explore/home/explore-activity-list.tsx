/*
 * Lists the campaigns in one column beneath the spacer and the section's header. Behaviour shared
 * with other feeds comes from useFeed, and a footer tells of campaigns still loading, failed or
 * absent.
 */
import {FlashList} from '@shopify/flash-list'
import {ExploreActivitiesHeader, ExploreActivitiesStatus, ExploreActivityRow} from './explore-activities'
import {type FeedProps, useFeed} from './use-feed'

/** The section of campaigns: one column of rows. */
export function ExploreActivityList(props: FeedProps) {
  // Rows already at hand stay visible while another campaign query loads or fails; the footer
  // reports it, and its retry refetches every campaign.
  const {activities, campaigns} = props.lists
  const loading = campaigns.some(({isLoading}) => isLoading)
  const error = campaigns.some(({isError}) => isError)
  return (
    <FlashList
      {...useFeed(props)}
      data={activities}
      keyExtractor={({entityType, id}) => `${entityType}-${id}`}
      renderItem={({item}) => <ExploreActivityRow task={item} />}
      ListHeaderComponent={
        <>
          {props.spacer}
          <ExploreActivitiesHeader />
        </>
      }
      ListFooterComponent={
        loading || error || !activities.length ? (
          <ExploreActivitiesStatus
            loading={loading}
            error={error}
            onRetry={() => campaigns.forEach(({refetch}) => void refetch())}
          />
        ) : null
      }
    />
  )
}
