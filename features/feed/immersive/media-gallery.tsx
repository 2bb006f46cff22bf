import {FlatList, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import type {ActivityMedia} from '@/api/activity-post'
import {smallCopy} from '@/api/schema/media'
import {PatientImage} from '@/shell/looks/patient-image'
import {PublishedLivePhoto} from './live-photo'

type Page = {active: boolean; width: number; height: number; replayRequest: number; muted: boolean}

/** A photo over the whole page. Only one that is in front may move: a phone has few players. */
export function SingleMedia({
  item,
  front = true,
  width,
  height,
  ...live
}: Page & {item: ActivityMedia; front?: boolean}) {
  const size = {width, height}
  if (front && item.type === 'live' && item.pairedVideoUrl)
    return (
      <PublishedLivePhoto
        imageUri={item.url}
        videoUri={item.pairedVideoUrl}
        showBadge={false}
        style={size}
        {...live}
      />
    )
  return (
    <PatientImage
      source={item.url}
      // The list that led here has it already.
      placeholder={smallCopy(item.url)}
      placeholderContentFit="cover"
      recyclingKey={item.url}
      cachePolicy="memory-disk"
      contentFit="cover"
      style={size}
    />
  )
}

type MediaGalleryProps = Page & {
  items: ActivityMedia[]
  index: number
  onIndexChange: (index: number) => void
}

/** Photos side by side, one a page. */
export function MediaGallery({
  items,
  index,
  onIndexChange,
  active,
  replayRequest,
  ...page
}: MediaGalleryProps) {
  const {width, height} = page
  return (
    <FlatList
      horizontal
      pagingEnabled
      directionalLockEnabled
      data={items}
      keyExtractor={({url}, position) => `${url}-${position}`}
      getItemLayout={(_, position) => ({length: width, offset: width * position, index: position})}
      initialNumToRender={2}
      windowSize={3}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={100}
      // A browser never says that a swipe has come to rest.
      onScroll={({nativeEvent: {contentOffset}}) => {
        const position = Math.round(contentOffset.x / Math.max(1, width))
        if (position !== index && items[position]) onIndexChange(position)
      }}
      renderItem={({item, index: position}) => (
        <View style={stopHere}>
          <SingleMedia
            item={item}
            front={position === index}
            active={active}
            replayRequest={replayRequest}
            {...page}
          />
        </View>
      )}
      style={{width, height}}
    />
  )
}

/** A browser lets a quick swipe pass over pages that don't say this. */
export const stopHere = {scrollSnapAlign: 'start', scrollSnapStop: 'always'} as object

type MediaPaginationProps = {count: number; index: number; style?: StyleProp<ViewStyle>}

/** Which of several photos is seen. */
export function MediaPagination({count, index, style}: MediaPaginationProps) {
  if (count < 2) return null
  return (
    <View style={[styles.marks, style]}>
      {Array.from({length: count}, (_, position) => (
        <View key={position} style={[styles.mark, position === index && styles.current]} />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  marks: {flexDirection: 'row', alignItems: 'center', height: 5, gap: 4, pointerEvents: 'none'},
  mark: {flex: 1, height: 4, borderRadius: 2, backgroundColor: 'rgba(255, 255, 255, 0.42)'},
  current: {backgroundColor: '#FFFFFF'},
})
