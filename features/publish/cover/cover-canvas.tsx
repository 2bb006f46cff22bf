import {StyleSheet, useWindowDimensions, View} from 'react-native'
import {PublicationCard} from '@/features/cards/cover/publication-card'
import {useMeasuredSize} from '@/features/cards/cover/use-measured-size'
import {slideSize} from '@/features/media/view/gallery-slides'
import type {PublishDraft} from '@/features/publish/draft/publish-draft'
import {PAGE_WIDTH} from '@/shell/pages/page-column'
import {coverCard} from './cover-draft'

type CoverCanvasProps = Omit<
  Parameters<typeof PublicationCard>[0],
  'title' | 'amount' | 'location' | 'card' | 'zoom'
> & {draft: PublishDraft}

/**
 * The card to decorate by hand. It has the size in which the page of the publication will show it, and is scaled
 * as a whole to the room there is, so that nothing on it wraps or lies otherwise than others will see it.
 */
export function CoverCanvas({draft, ...editing}: CoverCanvasProps) {
  const window = useWindowDimensions()
  const {size: room, ref, onLayout} = useMeasuredSize()
  const {width, height} = slideSize(Math.min(window.width, PAGE_WIDTH), true)
  const zoom = Math.min(room.width / width, room.height / height)
  return (
    <View ref={ref} onLayout={onLayout} style={styles.room}>
      {zoom > 0 && (
        <View style={{width: width * zoom, height: height * zoom}}>
          <View style={[styles.card, {width, height, transform: [{scale: zoom}]}]}>
            <PublicationCard {...coverCard(draft)} {...editing} zoom={zoom} />
          </View>
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  room: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  card: {transformOrigin: 'top left'},
})
