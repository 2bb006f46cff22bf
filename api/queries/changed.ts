import type {InferDataFromTag, QueryKey, Updater} from '@tanstack/react-query'
import {queryClient} from '@/api/wire/query-client'

/**
 * Where a record of each kind shows. Whoever changes one names its kind, and need not know the screens: the
 * entries are the first words of the queries' keys.
 */
const shownIn = {
  task: [
    'home',
    'my-tasks',
    'explore-detail',
    'ai-review',
    'work-checkins',
    'public-fulfillment',
    'conversations',
    'notifications',
  ],
  contract: [
    'public-contracts',
    'my-contracts',
    'explore-detail',
    'work-checkins',
    'public-fulfillment',
    'conversations',
    'notifications',
  ],
  hometownCampaign: ['hometown-campaigns', 'hometown', 'my-hometown-campaigns'],
  hometownTask: ['hometown-campaigns', 'hometown', 'my-hometown-campaigns', 'my-hometown-tasks'],
  liveTask: [
    'live-assist-campaigns',
    'live-assist-campaign',
    'live-assist-tasks',
    'live-room-tasks',
    'my-live-tasks',
  ],
  // Its end releases what is left of its tasks.
  liveSession: [
    'live-session',
    'live-sessions',
    'live-metrics',
    'live-assist-campaigns',
    'live-assist-campaign',
    'live-assist-tasks',
    'live-room-tasks',
  ],
  gift: ['gift-leaderboard', 'korvi-beans'],
  favorite: ['favorites'],
  ability: [
    'abilities',
    'my-abilities',
    'ability',
    'ability-services',
    'ability-team',
    'chat-consultation-abilities',
    'public-fulfillment',
  ],
  abilityComment: ['ability-comments', 'ability-review-summary', 'public-profile'],
  booking: [
    'ability-booking',
    'ability-bookings',
    'my-ability-bookings',
    'ability-booking-list',
    'booking-management',
    'ability-refund',
    'public-fulfillment',
    'chat-related-orders',
    'conversations',
    'notifications',
  ],
  conversation: ['conversations'],
  notification: ['notifications'],
  post: ['activities', 'activity', 'public-profile'],
  /** After `setFollowing`, which knows whose profiles count it. */
  follow: ['activities', 'ability-share-friends'],
  /** Somebody's name and portrait stand beside all that they do. */
  profile: [
    'public-profile',
    'activities',
    'activity',
    'conversations',
    'ability-team',
    'ability-comments',
    'my-teams',
    'public-teams',
    'work-checkins',
    'live-sessions',
    'hometown-campaigns',
    'hometown',
  ],
  /** A machine that has gone from its owner's profile has gone from the teams too. */
  machinery: [
    'my-machinery-profile',
    'public-machinery-profile',
    'team-machinery-access',
    'team-machinery-requests',
  ],
  team: [
    'my-teams',
    'team-collaboration',
    'team-checkins',
    'team-schedules',
    'team-logs',
    'team-assignments',
    'team-machinery-access',
    'team-machinery-requests',
    'ability-team',
    'public-teams',
    'notifications',
  ],
  teamCheckin: ['team-collaboration', 'team-checkins'],
  teamSchedule: ['team-schedules'],
  teamLog: ['team-logs'],
  teamMachinery: ['team-machinery-access', 'team-machinery-requests'],
  wallet: ['wallet', 'wallet-records'],
  beans: ['korvi-beans'],
} as const

/** What no change of the user's touches. */
type Lasting =
  | 'app-icon-config'
  | 'own-profile'
  | 'search-history'
  | 'recent-emojis'
  | 'ability-like'
  | 'my-bubble-style'
  | 'ability-payment-mode'
  | 'offer-place'
  | 'locations'
  | 'county-regions'
  | 'village-at'
  | 'explore-position'
  | 'explore-place'
  | 'refund-evidence'
  | 'music-tracks'
  | 'korvi-bean-packages'
  | 'live-gifts'
  | 'live-task-packages'

type RecordKind = keyof typeof shownIn
export type QueryName = (typeof shownIn)[RecordKind][number] | Lasting

declare module '@tanstack/react-query' {
  interface Register {
    queryKey: readonly [QueryName, ...unknown[]]
  }
}

/** Loads anew what is on the screen of these names, and the rest when it is next shown. */
export const refresh = (names: readonly QueryName[]) =>
  Promise.all(names.map((name) => queryClient.invalidateQueries({queryKey: [name]})))

/** Call it after a change. Ends when every list on the screen that shows such a record has heard of it. */
export const changed = (...kinds: RecordKind[]) =>
  refresh([...new Set(kinds.flatMap((kind): readonly QueryName[] => shownIn[kind]))])

/**
 * Writes a change into all that is kept under a name. Each answer stays as old as it was: a heart says nothing about what
 * neighbours have written since.
 */
export function amend<Data>(name: QueryName, change: (data: Data) => Data) {
  for (const query of queryClient.getQueryCache().findAll({queryKey: [name]})) {
    const {dataUpdatedAt: updatedAt, isInvalidated} = query.state
    queryClient.setQueryData<Data>(query.queryKey, (data) => data && change(data), {updatedAt})
    if (isInvalidated) query.invalidate()
  }
}

type Kept<Key extends QueryKey> = InferDataFromTag<unknown, Key> | undefined

/** Shows the answer of a change: at once where the record is kept, then in everything else that shows its kind. */
export async function keep<Key extends QueryKey>(
  {queryKey}: {queryKey: Key},
  data: Updater<Kept<Key>, Kept<Key>>,
  kind: RecordKind,
) {
  // An answer that is still on its way would bring the old state back.
  await queryClient.cancelQueries({queryKey})
  queryClient.setQueryData<unknown, Key>(queryKey, data)
  await changed(kind)
}
