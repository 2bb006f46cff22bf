/*
 * Shows the photos and films of a machine in one sideways strip, with buttons to take a picture or
 * choose from the album. The component keeps no media itself: new items go up through onAdd and
 * come back in the added list, where they are drawn after those already stored. The strip, with
 * its own button for adding more, appears only once there is something in it.
 */
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import type {MachineItem} from '@/api/schema/machinery'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {readyToSend} from '@/features/media/take/ready-to-send'
import {takeOrTell} from '@/features/media/take/take-or-tell'
import type {Media} from '@/platform/camera/media'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {PatientImage} from '@/shell/looks/patient-image'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {LiquidButton} from './liquid-button'

/**
 * This limits one visit to the album, not the machine: the added list may grow beyond nine over
 * several visits.
 */
const MOST_AT_ONCE = 9

type MachineMediaProps = {
  /** What the server has of it. */
  kept?: Pick<MachineItem, 'imageUrls' | 'videoUrls'>
  /** What goes along with the next save. */
  added: Media[]
  /**
   * Receives only the new items, so the owner has to append them to what it already holds. The
   * list may be empty.
   */
  onAdd: (media: Media[]) => void
  disabled: boolean
}

/** The photos and films of a machine, and the ways to more of them. */
export function MachineMedia({kept, added, onAdd, disabled}: MachineMediaProps) {
  const {colors} = useAppTheme()
  // Both sources share this one action, so its busy flag covers the camera as well as the album.
  const adding = useAction('照片没有添加', async (source: 'camera' | 'album') => {
    // The camera gives a single item and the album a list, so the next step brings both to a list.
    // A picture that was not taken becomes an empty list, and for the album this line is simply
    // false.
    const taken = source === 'camera' && (await takeOrTell('image', {messages: {camera: '请允许使用相机。'}}))
    const chosen =
      source === 'album' ? await chooseOrTell(['image', 'video'], MOST_AT_ONCE) : taken ? [taken] : []
    // If readyToSend fails, onAdd is not reached and the added list stays as it was.
    onAdd(await readyToSend(chosen))
  })
  // Inside the filter, type is the field of the media item and hides the imported text style
  // function of the same name.
  const addedOf = (kind: Media['type']) => added.filter(({type}) => type === kind).map(({uri}) => uri)
  // Stored addresses come first and local ones after them, so a new photo joins the end of the
  // photos. The strip draws the films after all photos, whatever order they were added in.
  const photos = [...(kept?.imageUrls ?? []), ...addedOf('image')]
  const films = [...(kept?.videoUrls ?? []), ...addedOf('video')]
  // Adding stops while the owner is busy and also while an earlier choice is still being prepared,
  // so two choices do not overlap.
  const isOff = disabled || adding.busy
  return (
    <View style={styles.media}>
      <Text style={[type(15, '600'), {color: colors.text}]}>设备照片 / 视频</Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>
        上传真实设备照片或短视频，方便别人了解设备情况
      </Text>
      <View style={styles.row}>
        <LiquidButton
          icon="camera.fill"
          label="拍摄"
          disabled={isOff}
          onPress={() => void adding.run('camera')}
        />
        <LiquidButton
          icon="photo.on.rectangle"
          label="从相册选"
          disabled={isOff}
          onPress={() => void adding.run('album')}
        />
      </View>
      {photos.length + films.length > 0 && (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
          {photos.map((photo) => (
            <PatientImage
              key={photo}
              accessibilityLabel="设备照片"
              source={photo}
              contentFit="cover"
              style={[styles.tile, {backgroundColor: colors.primaryButtonSoft}]}
            />
          ))}
          {films.map((film) => (
            <View
              key={film}
              accessible
              accessibilityLabel="设备视频"
              style={[styles.tile, {backgroundColor: colors.primaryButtonSoft}]}
            >
              <SymbolView name="play.fill" size={24} tintColor={colors.text} />
            </View>
          ))}
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="继续添加照片或视频"
            disabled={isOff}
            onPress={() => void adding.run('album')}
            style={({pressed}) => [
              styles.tile,
              styles.more,
              {borderColor: colors.tertiaryText},
              (pressed || isOff) && underFinger,
            ]}
          >
            <SymbolView name="plus" size={20} tintColor={colors.text} />
            <CappedText largest={1.3} style={[type(12), {color: colors.secondaryText}]}>
              继续添加
            </CappedText>
          </Pressable>
        </ScrollView>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  media: {gap: 8},
  row: {flexDirection: 'row', gap: 10},
  tile: {width: 76, height: 76, borderRadius: radii.control, alignItems: 'center', justifyContent: 'center'},
  more: {borderWidth: 1, borderStyle: 'dashed', gap: 2},
})
