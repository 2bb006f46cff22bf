import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {Publication} from '@/api/schema/publication'
import {ListPicture} from '@/features/cards/cover/list-picture'
import {PublicationCard} from '@/features/cards/cover/publication-card'
import {semanticColors, useAppTheme} from '@/shell/theme'
import {type ExploreCardItem, formatExploreLocation} from './explore-card-item'
import {BELOW_HEART} from './explore-publisher-footer'

type ExploreCardPictureProps = {
  task: ExploreCardItem
  width: number
  imageHeight: number
  onOpen: (task: ExploreCardItem) => void
  proportionalPublication?: boolean
  fulfillment?: boolean
}

/** The upper part of a card, which opens it: its publication's cover, or a picture with a badge. */
export function ExploreCardPicture({
  task,
  width,
  imageHeight,
  onOpen,
  proportionalPublication = false,
  fulfillment = false,
}: ExploreCardPictureProps) {
  const {isDark} = useAppTheme()
  const {publication, title, place, reward} = task
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}，${place}${reward ? `，金额${reward}` : ''}`}
      onPress={() => onOpen(task)}
      style={({pressed}) => pressed && styles.pressed}
    >
      {publication ? (
        <PublicationCover
          task={task}
          publication={publication}
          scale={proportionalPublication ? coverScale(width) : undefined}
          clearTop={fulfillment ? 0 : BELOW_HEART}
          height={Math.min(280, Math.max(240, imageHeight))}
        />
      ) : (
        <>
          <View style={{height: imageHeight, backgroundColor: isDark ? '#24272A' : '#ECEDEC'}}>
            <ListPicture fadesIn source={task.image} />
          </View>
          {!fulfillment && <Badge task={task} />}
        </>
      )}
    </Pressable>
  )
}

/** The size at which publication covers are made. */
const COVER = {width: 220, height: 320}
const coverScale = (width: number) => Math.max(0, width - 2 * StyleSheet.hairlineWidth) / COVER.width

type PublicationCoverProps = {
  task: ExploreCardItem
  publication: Publication
  height: number
  clearTop: number
  /** Draws the cover at its own size and scales it as a whole. */
  scale?: number
}

function PublicationCover({task, publication, height, clearTop, scale}: PublicationCoverProps) {
  const card = (
    <PublicationCard
      compact
      card={publication}
      title={task.title}
      amount={task.reward?.replace(/[¥,]/g, '') ?? ''}
      location={formatExploreLocation(task)}
      clearTop={clearTop / (scale || 1)}
    />
  )
  if (scale === undefined) return <View style={{height}}>{card}</View>
  return (
    <View style={{height: COVER.height * scale}}>
      <View style={{...COVER, transformOrigin: 'top left', transform: [{scale}]}}>{card}</View>
    </View>
  )
}

function Badge({task: {badge, entityType, route}}: {task: ExploreCardItem}) {
  const {scheme} = useAppTheme()
  const kind =
    badge === '已完成案例'
      ? 'completed'
      : entityType === 'contract'
        ? 'contract'
        : route === '/activity'
          ? 'content'
          : 'task'
  return (
    <View style={[styles.badge, {backgroundColor: semanticColors[kind][scheme]}]}>
      <Text style={styles.badgeText}>{badge}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  pressed: {opacity: 0.78},
  badge: {position: 'absolute', top: 8, left: 8, borderRadius: 10, paddingHorizontal: 8, paddingVertical: 3},
  badgeText: {color: '#FFFFFF', fontSize: 11, fontWeight: '700'},
})
