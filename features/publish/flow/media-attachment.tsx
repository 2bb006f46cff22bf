/*
 * Shows the pictures and films chosen for a publication as a row of small tiles that wraps, with
 * two buttons under it for the album and the camera. The list belongs to the owner: presses here
 * ask it to add or remove, and the tiles change when a new list comes in. Once the list has
 * reached MOST_MEDIA, the ways to add are closed, while removing stays possible.
 */
import {Image} from 'expo-image'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {MOST_MEDIA, type PublishMediaEntry} from '@/features/publish/draft/publish-draft'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

type MediaAttachmentProps = {
  /**
   * Left out, it counts as an empty list: no tiles are drawn, and the two buttons below remain.
   */
  media?: PublishMediaEntry[]
  /** With the camera or from the album. */
  pickMedia: (camera: boolean) => void
  /**
   * Gets the place in the list as it was last drawn, and not the address, since the same file may
   * be in the list twice. The owner has to apply it to that same list.
   */
  removeMedia: (index: number) => void
}

/** The pictures and films of a publication. */
export function MediaAttachment({media = [], pickMedia, removeMedia}: MediaAttachmentProps) {
  const {colors} = useAppTheme()
  const ownLine = useOwnLine()
  // Also true for a list that is already longer than allowed, such as one that came from
  // elsewhere. The tile for adding more then disappears, and the two buttons stay in view but
  // disabled.
  const isFull = media.length >= MOST_MEDIA
  // Builds one of the two buttons. The short label is what is seen, the longer name is what a
  // screen reader says, and the last argument goes on to pickMedia: true for the camera, false for
  // the album. ownLine, when there is one, changes the styles of the buttons and of their row
  // together.
  const choice = (label: string, name: string, icon: string, camera: boolean) => (
    <Button
      soft
      label={label}
      accessibilityLabel={name}
      icon={<SymbolView name={icon} size={20} tintColor={colors.primaryButtonSoftText} />}
      disabled={isFull}
      onPress={() => pickMedia(camera)}
      style={[styles.choice, ownLine?.alone]}
      labelStyle={type(15, '600')}
    />
  )
  // A picture fills its tile, while a film gets a camera glyph and a play badge, as no frame of it
  // is loaded. The key of a tile includes the index, so that one file chosen twice still gives two
  // different keys. The dashed tile comes after the last one and opens the album, never the
  // camera.
  return (
    <View style={styles.field}>
      <Text style={[type(15, '600'), {color: colors.text}]}>图片 / 视频</Text>
      {media.length > 0 && (
        <View style={styles.tiles}>
          {media.map(({type: kind, uri}, index) => (
            <View
              key={`${kind} ${uri} ${index}`}
              style={[styles.tile, {backgroundColor: colors.primaryButtonSoft}]}
            >
              {kind === 'image' ? (
                <Image
                  source={{uri}}
                  accessibilityLabel={`第${index + 1}张图片`}
                  contentFit="cover"
                  transition={150}
                  style={StyleSheet.absoluteFill}
                />
              ) : (
                <>
                  <SymbolView name="video.fill" size={28} tintColor={colors.secondaryText} />
                  <View style={styles.film}>
                    <SymbolView name="play.fill" size={12} tintColor="#FFFFFF" />
                  </View>
                </>
              )}
              <IconButton
                label="移除这张图片或视频"
                onPress={onceATap(() => removeMedia(index))}
                style={styles.remove}
              >
                <View style={styles.cross}>
                  <SymbolView name="xmark" size={16} tintColor="#FFFFFF" />
                </View>
              </IconButton>
            </View>
          ))}
          {!isFull && (
            <Pressable
              accessibilityRole="button"
              accessibilityLabel="继续添加图片或视频"
              onPress={() => pickMedia(false)}
              style={({pressed}) => [
                styles.tile,
                styles.more,
                {borderColor: colors.tertiaryText},
                pressed && underFinger,
              ]}
            >
              <SymbolView name="plus" size={22} tintColor={colors.secondaryText} />
              <CappedText largest={1.3} style={[type(13), {color: colors.secondaryText}]}>
                继续添加
              </CappedText>
            </Pressable>
          )}
        </View>
      )}
      <View style={[styles.choices, ownLine?.row]}>
        {choice('从相册选', '从相册选择图片或视频', 'photo.on.rectangle.angled', false)}
        {choice('拍照片/视频', '拍摄照片或视频', 'camera.fill', true)}
      </View>
      <Text style={[type(13), {color: colors.secondaryText}]}>
        最多 {MOST_MEDIA} 个，支持图片和视频，发布后会展示在详情页。
      </Text>
    </View>
  )
}

/**
 * The tile cuts off what goes beyond its rounded corners, which the picture needs as it covers the
 * whole square. The round shapes come from half the size: the cross is 28 wide with a radius of
 * 14, and the play badge is 12 + 2 × 5 = 22 with a radius of 11.
 */
const styles = StyleSheet.create({
  field: {gap: 10},
  tiles: {flexDirection: 'row', flexWrap: 'wrap', gap: 9},
  tile: {
    width: 86,
    height: 86,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderRadius: 12,
    overflow: 'hidden',
  },
  more: {borderWidth: 1, borderStyle: 'dashed'},
  film: {
    position: 'absolute',
    right: 6,
    bottom: 6,
    padding: 5,
    borderRadius: 11,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  remove: {position: 'absolute', top: -4, right: -4},
  cross: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  choices: {flexDirection: 'row', gap: 10},
  choice: {flex: 1, minHeight: 48},
})
