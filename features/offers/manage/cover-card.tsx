/*
 * Shows the cover of a service above a strip of its media, where pictures can be added, removed or
 * made the cover. The card keeps no copy of the list: each change goes to the owner as a function
 * of the current pictures, so a removal during an upload is not undone when the upload arrives.
 * New pictures are uploaded one after another and reported as they finish. Files made or picked on
 * the way are discarded whether or not the uploads succeed.
 */
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {uploadMedia} from '@/api/media'
import {smallCopy} from '@/api/schema/media'
import type {Publication} from '@/api/schema/publication'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {discardMedia, type Media} from '@/platform/camera/media'
import {forSending} from '@/platform/pictures/for-sending'
import {chosen} from '@/shell/controls/chosen'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {MediaImage, Plus, VideoCamera, Xmark} from '@/shell/icons/glyphs'
import {PatientImage} from '@/shell/looks/patient-image'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

/**
 * Films count toward this too, since the length of the whole list is compared with it.
 */
const MOST_PICTURES = 6

type MediaItem = NonNullable<Publication['mediaItems']>[number]
/**
 * `cover` repeats the url of one of the pictures, and is empty when there is none to show.
 */
export type ServicePictures = {cover: string; items: MediaItem[]}

/**
 * Skips films, which cannot be a cover. For a film followed by a picture it gives the picture's
 * url; for films alone or an empty list, an empty string.
 */
const firstPicture = (items: MediaItem[]) =>
  items.find(({mediaType}) => mediaType === 'image')?.mediaUrl ?? ''

/**
 * Uploads the prepared file and discards it in `finally`, so a failed upload leaves none behind.
 * `forSending` runs before the `try` because there is no uri to discard until it returns. The
 * picked original is left to the caller.
 */
async function upload(chosen: Media): Promise<MediaItem> {
  const {uri, name, mimeType} = await forSending(chosen)
  try {
    const {url} = await uploadMedia(uri, 'image', undefined, {fileName: name, mimeType})
    return {mediaType: 'image', mediaUrl: url}
  } finally {
    discardMedia(uri)
  }
}

type CoverCardProps = {
  pictures: ServicePictures
  /** Pictures may be taken out while others are on their way. */
  onChange: (change: (pictures: ServicePictures) => ServicePictures) => void
  /**
   * Told true once the choice has been made, not when the album opens, and false when the uploads
   * end or fail. An empty choice sends both.
   */
  onUploading: (isUploading: boolean) => void
}

/** The pictures and films of a service. One of the pictures is its cover. */
export function CoverCard({pictures: {cover, items}, onChange, onUploading}: CoverCardProps) {
  const {colors} = useAppTheme()
  const adding = useAction('封面上传失败', async () => {
    // With 4 items already there, 2 more may be chosen. Inside this action `chosen` is the list of
    // picked files and hides the imported helper of that name, which the tiles use.
    const chosen = await chooseOrTell(['image'], MOST_PICTURES - items.length)
    onUploading(true)
    try {
      // Cut again to the same limit: if 3 came back for 2 free places, only the first 2 would be
      // uploaded. Going one at a time keeps the order in which they were picked.
      for (const picture of chosen.slice(0, MOST_PICTURES - items.length)) {
        // A failure here ends the loop, so later pictures are not tried. A picture that arrives
        // becomes the cover only if there is none at that moment.
        const added = await upload(picture)
        // At once: what has arrived stays when a later one fails.
        onChange(({cover, items}) => ({cover: cover || firstPicture([added]), items: [...items, added]}))
      }
    } finally {
      onUploading(false)
      // Covers every picked file, including those cut off by the limit or not reached after a
      // failure.
      for (const {uri} of chosen) discardMedia(uri)
    }
  })
  // Items are identified by their url, which is also their key in the strip.
  const remove = (url: string) =>
    onChange(({cover, items}) => {
      const left = items.filter(({mediaUrl}) => mediaUrl !== url)
      // If the cover itself goes, the first remaining picture takes its place. With picture A as
      // cover, then a film and picture B, removing A makes B the cover. Removing anything else
      // leaves the cover alone.
      return {cover: cover === url ? firstPicture(left) : cover, items: left}
    })

  // The cover is shown from its full url, while the tiles load small copies. The add tile
  // disappears at the limit and is disabled during an upload, so a second batch cannot start from
  // it.
  return (
    <View style={[styles.card, {backgroundColor: colors.surface}]}>
      <View style={[styles.cover, {backgroundColor: colors.elevated}]}>
        {cover ? (
          <PatientImage source={cover} contentFit="cover" style={StyleSheet.absoluteFill} />
        ) : (
          <>
            <MediaImage size={32} color={colors.tertiaryText} />
            <Text style={[type(15), {color: colors.secondaryText}]}>还没有设置封面</Text>
          </>
        )}
      </View>
      {items.length > 0 && (
        <Text style={[type(14), styles.hint, {color: colors.secondaryText}]}>选择图片设为能力集封面</Text>
      )}
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {items.map(({mediaType, mediaUrl}) => {
          // Compared by the stored url, not by that of the small copy shown in the tile.
          const isCover = mediaUrl === cover
          // Only a picture gets a pressable tile; a film is a plain view that can be removed but
          // not made the cover.
          const isPicture = mediaType === 'image'
          return (
            <View key={mediaUrl}>
              {isPicture ? (
                <Pressable
                  accessibilityRole="button"
                  accessibilityLabel="将图片设为封面"
                  {...chosen(isCover)}
                  onPress={() => onChange((pictures) => ({...pictures, cover: mediaUrl}))}
                  style={({pressed}) => [
                    styles.tile,
                    {borderColor: isCover ? colors.text : colors.separator},
                    pressed && underFinger,
                  ]}
                >
                  <PatientImage
                    source={smallCopy(mediaUrl)}
                    contentFit="cover"
                    style={StyleSheet.absoluteFill}
                  />
                  {isCover && <Text style={styles.badge}>封面</Text>}
                </Pressable>
              ) : (
                <View
                  accessible
                  accessibilityLabel="视频"
                  style={[styles.tile, styles.film, {borderColor: colors.separator}]}
                >
                  <VideoCamera size={24} color="#FFFFFF" />
                </View>
              )}
              <IconButton
                label={isPicture ? '删除图片' : '删除视频'}
                onPress={onceATap(() => remove(mediaUrl))}
                style={styles.remove}
              >
                <View style={styles.cross}>
                  <Xmark size={14} color="#FFFFFF" strokeWidth={2.5} />
                </View>
              </IconButton>
            </View>
          )
        })}
        {items.length < MOST_PICTURES && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={adding.busy ? '正在上传图片' : '添加图片'}
            accessibilityHint="打开相册，为能力集添加图片"
            disabled={adding.busy}
            onPress={() => void adding.run()}
            style={({pressed}) => [
              styles.tile,
              styles.add,
              {borderColor: colors.tertiaryText},
              pressed && underFinger,
            ]}
          >
            {adding.busy ? (
              <ActivityIndicator color={colors.secondaryText} />
            ) : (
              <Plus size={24} color={colors.text} />
            )}
          </Pressable>
        )}
      </ScrollView>
    </View>
  )
}

/**
 * A tile clips its content, which keeps the badge inside the rounded corner. The remove button
 * reaches beyond the tile, so it is placed beside it in the wrapper and not within it.
 */
const styles = StyleSheet.create({
  card: {borderRadius: radii.panel, overflow: 'hidden'},
  cover: {height: 196, alignItems: 'center', justifyContent: 'center', gap: 8},
  hint: {paddingHorizontal: 16, paddingTop: 12},
  strip: {gap: 12, paddingHorizontal: 16, paddingTop: 12, paddingBottom: 16},
  tile: {
    width: 74,
    height: 58,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 12,
    overflow: 'hidden',
  },
  film: {backgroundColor: '#3A3A3C'},
  add: {borderWidth: 1.5, borderStyle: 'dashed'},
  badge: {
    ...type(11, '600'),
    position: 'absolute',
    left: 0,
    bottom: 0,
    paddingHorizontal: 6,
    borderTopRightRadius: 8,
    color: '#FFFFFF',
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
  },
  remove: {position: 'absolute', top: -15, right: -15},
  cross: {
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
  },
})
