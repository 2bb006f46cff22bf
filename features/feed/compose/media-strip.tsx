/*
 * Shows the media of a post as a sideways scrolling row of square tiles that can be dragged into
 * another order, followed by an add tile while there is room. It keeps no list of its own: taps,
 * removals and the new order go out through callbacks, and the items that come back are what is
 * drawn.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import Animated, {useAnimatedRef} from 'react-native-reanimated'
import Sortable from 'react-native-sortables'
import {firmKnock} from '@/platform/haptics'
import {SymbolView} from '@/shell/icons/symbol-view'
import {selectionHaptic} from '@/shell/selection-haptic'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import type {ComposeMediaItem} from './compose-draft'
import {MediaPreview} from './media-views'

/**
 * Shared by the tiles, the grid's row height and the add tile, so they stay in line.
 */
const SIZE = 88
const GAP = 10

type MediaStripProps = {
  /**
   * Order carries meaning, as the item at index 0 gets the cover mark. The ids serve as grid keys
   * and must be unique.
   */
  items: ComposeMediaItem[]
  /** How many the post may have. */
  most: number
  selectedId?: string
  onSelect: (id: string) => void
  onRemove: (id: string) => void
  /**
   * Receives the complete list in its new order. The cover mark moves only when the owner passes
   * that list back as items.
   */
  onReorder: (items: ComposeMediaItem[]) => void
  onAdd: () => void
}

/** The photos of a post in their order. Whoever holds one can move it; the first one is the cover. */
export function MediaStrip({items, most, selectedId, onSelect, onRemove, onReorder, onAdd}: MediaStripProps) {
  const {colors} = useAppTheme()
  // Given to both the scroll view and the grid, so that a drag towards the edge can scroll the
  // strip along.
  const strip = useAnimatedRef<Animated.ScrollView>()
  // With most at 9, eight items still leave the add tile and nine remove it; with no items only
  // the add tile is drawn. With most at 1 there is nothing to reorder, so sorting is off.
  return (
    <Animated.ScrollView
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.strip}
    >
      {items.length > 0 && (
        <Sortable.Grid
          data={items}
          keyExtractor={({id}) => id}
          rows={1}
          rowHeight={SIZE}
          columnGap={GAP}
          sortEnabled={most > 1}
          scrollableRef={strip}
          autoScrollDirection="horizontal"
          activeItemScale={1.16}
          inactiveItemOpacity={1}
          onDragStart={firmKnock}
          onDragEnd={({data}) => {
            selectionHaptic()
            onReorder(data)
          }}
          renderItem={({item}) => (
            <MediaPreview
              item={item}
              size={SIZE}
              isCover={item.id === items[0]?.id}
              selected={item.id === selectedId}
              onPress={() => onSelect(item.id)}
              onRemove={() => onRemove(item.id)}
            />
          )}
        />
      )}
      {items.length < most && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${items.length ? '继续添加' : '添加媒体'}，已添加 ${items.length} 个`}
          onPress={onAdd}
          style={({pressed}) => [styles.add, {borderColor: colors.tertiaryText}, pressed && underFinger]}
        >
          <SymbolView name="plus" size={24} tintColor={colors.text} />
          <Text style={[type(13, '600'), {color: colors.text}]}>媒体库</Text>
        </Pressable>
      )}
    </Animated.ScrollView>
  )
}

const styles = StyleSheet.create({
  strip: {gap: GAP, paddingVertical: 8},
  add: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: 8,
  },
})
