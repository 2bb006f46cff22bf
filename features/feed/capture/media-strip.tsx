/*
 * Lays tiles out in one scrolling row and lets them be sorted by dragging. The order belongs to
 * the caller: a finished drag hands the new list to `onReorder`, and it has to come back as
 * `items`.
 */
import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import Animated, {useAnimatedRef} from 'react-native-reanimated'
import Sortable from 'react-native-sortables'
import {firmKnock, selectionTick} from '@/platform/screen/haptics'

/** Between two tiles. */
const GAP = 10

type MediaStripProps<Item> = {
  items: Item[]
  /**
   * Height of the row. With `lift` it also gives the padding, which leaves room for the enlarged
   * tile: 80 and 1.1 give 8 / 2 + 4 = 8 on each side.
   */
  size: number
  /** How much larger a tile is while it is carried. */
  lift: number
  renderItem: (item: Item, index: number) => ReactNode
  /**
   * Gets the whole list in its new order, not the move.
   */
  onReorder: (items: Item[]) => void
  canReorder?: boolean
  /** Stands behind the last one. */
  children?: ReactNode
}

/** Tiles in a row. One that is pressed long can be carried to another place. */
export function MediaStrip<Item extends {id: string}>({
  items,
  size,
  lift,
  renderItem,
  onReorder,
  canReorder = true,
  children,
}: MediaStripProps<Item>) {
  // Shared with the grid, which scrolls this view while a tile is carried towards its edge.
  const scroll = useAnimatedRef<Animated.ScrollView>()
  return (
    <Animated.ScrollView
      ref={scroll}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={{gap: GAP, padding: (size * (lift - 1)) / 2 + 4}}
    >
      <Sortable.Grid
        rows={1}
        rowHeight={size}
        columnGap={GAP}
        data={items}
        keyExtractor={({id}) => id}
        renderItem={({item, index}) => renderItem(item, index)}
        scrollableRef={scroll}
        autoScrollDirection="horizontal"
        overDrag="horizontal"
        activeItemScale={lift}
        dragActivationDelay={300}
        sortEnabled={canReorder}
        onDragStart={firmKnock}
        onDragEnd={({data, fromIndex, toIndex}) => {
          // A tile that was put back where it came from causes neither a tick nor a call.
          if (fromIndex === toIndex) return
          selectionTick()
          onReorder(data)
        }}
      />
      {children}
    </Animated.ScrollView>
  )
}

/**
 * A scroll view grows by default and would take the free height of a column.
 */
const styles = StyleSheet.create({strip: {flexGrow: 0}})
