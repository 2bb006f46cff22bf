/*
 * Shows a column of small tiles, one for each upload job in the feed store. UploadStrip subscribes
 * to the jobs and UploadTile turns one job into a cover, a percentage and a bar.
 */
import {Image} from 'expo-image'
import {StyleSheet, Text, View} from 'react-native'
import {type ActivityUploadJob, useActivityFeed} from '@/features/feed/activity-feed-store'
import {SymbolView} from '@/shell/icons/symbol-view'
import {type, useAppTheme} from '@/shell/theme'

/** How far the posts have come that are being published. It floats over the list. */
export function UploadStrip() {
  // Selects the job list alone, so the tiles follow that part of the store. An empty list leaves
  // an empty strip.
  const jobs = useActivityFeed(({uploadJobs}) => uploadJobs)
  return (
    <View style={styles.strip}>
      {jobs.map((job) => (
        <UploadTile key={job.id} job={job} />
      ))}
    </View>
  )
}

function UploadTile({job}: {job: ActivityUploadJob}) {
  const {colors} = useAppTheme()
  const {coverUri, progress, label = '发布中'} = job
  // Progress is a fraction: 0.426 becomes "43%". One string serves as spoken label, visible text
  // and bar width; the const assertion keeps its percent form in the type, which width requires.
  const percent = `${Math.round(progress * 100)}%` as const
  // The whole tile is read out as one element. Without a cover an arrow stands in its place, and
  // the shade over either keeps the white figures readable.
  return (
    <View accessible accessibilityLabel={`${label}，${percent}`} style={styles.job}>
      <View style={styles.tile}>
        {coverUri ? (
          <Image source={coverUri} contentFit="cover" style={StyleSheet.absoluteFill} />
        ) : (
          <SymbolView name="arrow.up" size={24} tintColor="#FFFFFF" />
        )}
        <View style={styles.shade} />
        <Text style={styles.percent}>{percent}</Text>
        <View style={styles.track}>
          <View style={[styles.done, {width: percent}]} />
        </View>
      </View>
      <Text style={[type(11, '700'), {color: colors.secondaryText}]}>{label}</Text>
    </View>
  )
}

/**
 * The strip takes no touches, so the list under it can still be scrolled and pressed there.
 */
const styles = StyleSheet.create({
  strip: {position: 'absolute', top: 116, right: 12, gap: 10, pointerEvents: 'none'},
  job: {alignItems: 'center', gap: 3},
  tile: {
    width: 62,
    height: 78,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    borderCurve: 'continuous',
    overflow: 'hidden',
    backgroundColor: '#202124',
  },
  shade: {...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.38)'},
  percent: {position: 'absolute', ...type(15, '700'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
  track: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 4,
    backgroundColor: 'rgba(255, 255, 255, 0.34)',
  },
  done: {height: 4, backgroundColor: '#34C759'},
})
