/*
 * Offers tracks to choose from in a sheet, and lets each be heard before it is chosen. The sheet
 * and the list inside it read the same query, so they share one cached answer and agree on whether
 * it failed. What is being heard is kept in the list, apart from what is selected, which belongs
 * to the caller: listening never changes the choice.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {ActivityIndicator, FlatList, Pressable, StyleSheet, Text, View} from 'react-native'
import {musicTracksQuery} from '@/api/queries/music'
import {FALLBACK_MUSIC_TRACKS, listedTrack, type MusicTrack} from '@/features/feed/draft/music-tracks'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type, type ThemePalette, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'
import {useTrackPlayer} from './use-track-player'

type MusicLibraryProps = TrackListProps & {visible: boolean; onClose: () => void}

export function MusicLibrary({visible, onClose, ...list}: MusicLibraryProps) {
  // This observer asks for tracks while the sheet is visible. The subtitle speaks of a failure
  // just when there is no data at all, as tracks from an earlier answer stay listed if a later
  // request fails.
  const {data, isError} = useQuery({...musicTracksQuery, enabled: visible})
  return (
    <Sheet
      open={visible}
      draggable
      title="选择配乐"
      subtitle={isError && !data ? '曲库暂时不可用，显示开放试听曲目' : '已授权曲目，可随时更换'}
      closeLabel="关闭配乐库"
      height="78%"
      onClose={onClose}
    >
      <TrackList {...list} />
    </Sheet>
  )
}

type TrackListProps = {
  /**
   * Nothing here ticks the row for no music.
   */
  selected?: MusicTrack
  /** What a film has without music. One that was published with some has lost its own sound. */
  keepsSound?: boolean
  /** Nothing stands for no music. The caller closes the sheet. */
  onSelect: (track?: MusicTrack) => void
}

function TrackList({selected, keepsSound = true, onSelect}: TrackListProps) {
  const {colors} = useAppTheme()
  const {data, isFetching, isError} = useQuery(musicTracksQuery)
  // A refetch over tracks that are already there shows no spinner.
  const isLoading = isFetching && !data
  // Three cases: the answer's tracks if there are any data, the fallback ones after a failure
  // without data, and an empty list while the first request runs. An answer with no tracks stays
  // empty and does not bring the fallback.
  const tracks = data?.map(listedTrack) ?? (isError ? FALLBACK_MUSIC_TRACKS : [])
  const [heard, setHeard] = useState<MusicTrack>()
  // Kept apart from `heard`, so that a paused track stays the one in the player.
  const [isPaused, setPaused] = useState(false)
  const {isPlaying} = useTrackPlayer(heard, !isPaused)

  // One button both starts and pauses. A first tap on A sets `heard` to A, unpaused. A tap on A
  // while it sounds pauses it, and the next finds `isPlaying` false and resumes. A tap on B while
  // A sounds has another id, so B starts at once.
  function listen(track: MusicTrack) {
    setPaused(track.id === heard?.id && isPlaying)
    setHeard(track)
  }

  // The row for no music is part of the header, so it can be chosen while tracks load or when none
  // came. Both its taps choose, as it has nothing to play.
  return (
    <FlatList
      data={tracks}
      keyExtractor={({id}) => id}
      extraData={[selected, heard, isPlaying]}
      ListHeaderComponent={
        <>
          <MusicRow
            selected={!selected}
            keepsSound={keepsSound}
            playing={false}
            onPress={() => onSelect()}
            onPreview={() => onSelect()}
            colors={colors}
          />
          {isLoading && <ActivityIndicator color={colors.secondaryText} style={styles.spinner} />}
        </>
      }
      renderItem={({item}) => (
        <MusicRow
          track={item}
          selected={item.id === selected?.id}
          playing={item.id === heard?.id && isPlaying}
          onPress={() => onSelect(item)}
          onPreview={onceATap(() => listen(item))}
          colors={colors}
        />
      )}
      contentContainerStyle={styles.list}
    />
  )
}

type MusicRowProps = {
  /** Without one the row stands for no music. */
  track?: MusicTrack
  /**
   * Read just by the row without a track, so the others leave it out.
   */
  keepsSound?: boolean
  selected: boolean
  /**
   * Whether it sounds at this moment, as the player reports it, not whether it was asked to.
   */
  playing: boolean
  onPress: () => void
  onPreview: () => void
  colors: ThemePalette
}

/**
 * Two targets side by side: the round button listens, the rest of the row chooses. They are
 * siblings, so that a screen reader finds each with its own label and role.
 */
function MusicRow({track, keepsSound, selected, playing, onPress, onPreview, colors}: MusicRowProps) {
  const title = track?.title ?? '不添加配乐'
  // May be empty, for no music on a film that has lost its sound. The label then drops it along
  // with its comma, and `!!` keeps the empty string from being rendered outside a `Text`.
  const details = track
    ? `${track.artist} · ${track.duration} · ${track.license}`
    : keepsSound
      ? '保留原视频声音'
      : ''
  return (
    <View style={[styles.row, {borderBottomColor: colors.separator}]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={track ? `${title}，${playing ? '暂停试听' : '试听'}` : title}
        hitSlop={8}
        onPress={onPreview}
        style={({pressed}) => [
          styles.listen,
          {backgroundColor: selected ? colors.tint : colors.primaryButtonSoft},
          pressed && underFinger,
        ]}
      >
        <SymbolView
          name={track ? (playing ? 'pause.fill' : 'play.fill') : 'speaker.slash.fill'}
          size={18}
          tintColor={selected ? colors.primaryButtonText : colors.text}
        />
      </Pressable>
      <Pressable
        role="radio"
        aria-checked={selected}
        accessibilityLabel={[title, details].filter(Boolean).join('，')}
        onPress={onPress}
        style={({pressed}) => [styles.choice, pressed && underFinger]}
      >
        <View style={styles.words}>
          <Text style={[type(17, '700'), {color: colors.text}]}>{title}</Text>
          {!!details && <Text style={[type(13), {color: colors.secondaryText}]}>{details}</Text>}
        </View>
        {selected && <SymbolView name="checkmark.circle.fill" size={22} tintColor={colors.tint} />}
      </Pressable>
    </View>
  )
}

/**
 * The `listen` circle is 38 wide, and the `hitSlop` of 8 on each side makes its target 54. `words`
 * takes the free width, which holds the checkmark at the right edge.
 */
const styles = StyleSheet.create({
  list: {paddingTop: 8, paddingBottom: 24},
  spinner: {marginTop: 32},
  row: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    marginHorizontal: 20,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  listen: {width: 38, height: 38, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  choice: {flex: 1, minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 10},
  words: {flex: 1, gap: 2, paddingVertical: 10},
})
