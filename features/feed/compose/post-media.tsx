/*
 * Shows the media of a post as a strip of tiles that can be selected, removed and put in another
 * order, with a dashed tile at the end for adding more. It holds no state: items and selection
 * come in as props, and each gesture goes out through a callback, so nothing changes on screen
 * until the owner passes new props.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {MediaStrip} from '@/features/feed/capture/media-strip'
import type {ComposeMediaItem} from '@/features/feed/draft/compose-draft'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {MediaPreview} from './media-views'

/**
 * Shared by the strip, the previews and the add tile, which must stay equal in size to line up.
 */
const SIZE = 88
const LIFT = 1.16

type PostMediaProps = {
  items: ComposeMediaItem[]
  /** How many the post may have. */
  most: number
  selectedId?: string
  onSelect: (id: string) => void
  onRemove: (id: string) => void
  /**
   * Takes the whole list in its new order, not a pair of positions.
   */
  onReorder: (items: ComposeMediaItem[]) => void
  onAdd: () => void
}

/** The photos of a post in their order, of which the first one is the cover, and the way to more. */
export function PostMedia({items, most, selectedId, onSelect, onRemove, onReorder, onAdd}: PostMediaProps) {
  const {colors} = useAppTheme()
  // Cover and selection are found by id, so ids must be unique. With `most` at 9 the add tile
  // still shows beside eight items and goes at nine; with 1 there is nothing to reorder.
  return (
    <View style={styles.strip}>
      <MediaStrip
        items={items}
        size={SIZE}
        lift={LIFT}
        canReorder={most > 1}
        onReorder={onReorder}
        renderItem={(item) => (
          <MediaPreview
            item={item}
            size={SIZE}
            isCover={item.id === items[0]?.id}
            selected={item.id === selectedId}
            onPress={() => onSelect(item.id)}
            onRemove={() => onRemove(item.id)}
          />
        )}
      >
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
      </MediaStrip>
    </View>
  )
}

const styles = StyleSheet.create({
  // The strip keeps room around it for the tile that is carried.
  strip: {marginHorizontal: -10},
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
