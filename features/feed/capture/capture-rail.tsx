/*
 * Draws the row of chosen photos and films under the preview. MediaStrip arranges the tiles and
 * reports a new order, while the owner hears only ids: the tapped one through onSelect, the
 * complete new order through onReorder. Nothing is stored here, so the highlight moves only when
 * the owner passes another currentId.
 */
import {Image} from 'expo-image'
import {Pressable, StyleSheet} from 'react-native'
import type {ComposeMediaItem} from '@/features/feed/draft/compose-draft'
import {chosen} from '@/shell/controls/chosen'
import {useStill} from './capture-preview'
import {MediaStrip} from './media-strip'

const SIZE = 56

type CaptureRailProps = {
  items: ComposeMediaItem[]
  currentId: string
  onSelect: (id: string) => void
  onReorder: (ids: string[]) => void
}

/** The chosen photos in their order. */
export const CaptureRail = ({items, currentId, onSelect, onReorder}: CaptureRailProps) => (
  <MediaStrip
    items={items}
    size={SIZE}
    lift={1.22}
    onReorder={(ordered) => onReorder(ordered.map(({id}) => id))}
    renderItem={(item, index) => (
      <Thumb
        item={item}
        label={`第 ${index + 1} 张`}
        isCurrent={item.id === currentId}
        onPress={() => onSelect(item.id)}
      />
    )}
  />
)

type ThumbProps = {item: ComposeMediaItem; label: string; isCurrent: boolean; onPress: () => void}

function Thumb({item: {type, uri}, label, isCurrent, onPress}: ThumbProps) {
  // A hook has to run on each render, so a photo passes undefined instead of skipping the call.
  // Until a film has its still, the tile is an empty frame.
  const still = useStill(type === 'video' ? uri : undefined)
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      {...chosen(isCurrent)}
      onPress={onPress}
      style={[styles.thumb, isCurrent && styles.current]}
    >
      <Image source={type === 'video' ? still : uri} contentFit="cover" style={styles.picture} />
    </Pressable>
  )
}

/**
 * Borders count inside the width, so the current tile stays 56 wide and its picture shrinks from
 * 52 to 50.
 */
const styles = StyleSheet.create({
  thumb: {
    width: SIZE,
    height: SIZE,
    borderRadius: 8,
    borderWidth: 2,
    borderColor: 'rgba(255, 255, 255, 0.55)',
    overflow: 'hidden',
  },
  current: {borderWidth: 3, borderColor: '#FFFFFF'},
  picture: {flex: 1, borderRadius: 6},
})
