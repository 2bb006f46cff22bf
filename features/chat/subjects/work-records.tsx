/*
 * Lists the check-ins of a job, with a title, the words, the files and the time for each.
 * `WorkRecords` fetches them with the same query that `useJobWork` consults, and leaves the
 * loading and empty states to `ListState`. Each `Checkin` hands its files to a `ProofFiles` of its
 * own, which remembers the opened photo and the playing film. Rows therefore don't affect each
 * other, and a film can stand open in two of them at once.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {type JobKind, workCheckinsQuery} from '@/api/queries/jobs'
import type {WorkCheckin} from '@/api/schema/checkin'
import {smallCopy} from '@/api/schema/media'
import {dateAndTime} from '@/api/schema/values/times'
import {TaskImagePreview} from '@/features/media/view/task-image-preview'
import {RefundMediaPreview} from '@/features/offers/refund/refund-media-preview'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {PatientImage} from '@/shell/looks/patient-image'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

/**
 * Typed as partial over any string, so a lookup may find nothing; the row then falls back to
 * '阶段记录' and a type without a title still shows.
 */
const titles: Partial<Record<string, string>> = {
  pickup: '取件打卡',
  start: '开始/开工打卡',
  progress: '进度打卡',
  finish: '完成打卡',
  deliver: '送达打卡',
  exception: '异常/异议',
}

/** What both sides have put on record about a job. */
export function WorkRecords({kind, id}: {kind: JobKind; id: string}) {
  const {colors} = useAppTheme()
  const query = useQuery(workCheckinsQuery(kind, id))
  return (
    <ListState
      query={query}
      empty={{
        icon: <SymbolView name="clock" size={30} tintColor={colors.tertiaryText} />,
        title: '还没有阶段记录',
      }}
    >
      {(checkins) => (
        <View>
          {checkins.map((checkin) => (
            <Checkin key={checkin.id} checkin={checkin} />
          ))}
        </View>
      )}
    </ListState>
  )
}

/**
 * The title depends on the check-in's type, and an empty description leaves no gap because its
 * text isn't rendered at all.
 */
function Checkin({checkin}: {checkin: WorkCheckin}) {
  const {colors} = useAppTheme()
  const {checkinType, description, createdAt} = checkin
  // `useJobWork` records an objection to a task under this type. It is set apart by a warning
  // symbol in the destructive colour.
  const isObjection = checkinType === 'exception'
  return (
    <View style={[styles.checkin, {borderBottomColor: colors.separator}]}>
      <View style={[styles.badge, {backgroundColor: colors.primaryButtonSoft}]}>
        <SymbolView
          name={isObjection ? 'exclamationmark.triangle.fill' : 'checkmark.circle.fill'}
          size={20}
          tintColor={isObjection ? colors.destructive : colors.text}
        />
      </View>
      <View style={styles.words}>
        <Text style={[type(16, '600'), {color: colors.text}]}>{titles[checkinType] ?? '阶段记录'}</Text>
        {!!description && (
          <Text selectable style={[type(15), {color: colors.text}]}>
            {description}
          </Text>
        )}
        <ProofFiles checkin={checkin} />
        <Text style={[type(13), styles.time, {color: colors.secondaryText}]}>
          {dateAndTime(createdAt, '/')}
        </Text>
      </View>
    </View>
  )
}

/** Photos open over the whole screen, films play where they stand. */
function ProofFiles({checkin: {imageUrls, videoUrls}}: {checkin: WorkCheckin}) {
  // The index of the photo on the full screen, or undefined while none is. The first photo has
  // index 0, so openness is tested against undefined and not by truthiness.
  const [opened, setOpened] = useState<number>()
  // The address of the one film that plays in this row. Pressing the same film again closes it;
  // pressing another replaces it, and the new key mounts a fresh player.
  const [played, setPlayed] = useState<string>()
  const photos = imageUrls ?? []
  const films = videoUrls ?? []
  // Has to stay below the hooks, which React needs to run in the same order on every render.
  if (!photos.length && !films.length) return null
  // The tiles load small copies, while the preview gets the full addresses. Its key changes with
  // `opened`, so it mounts anew and `initialIndex` takes effect each time: pressing the third
  // photo opens at index 2. The fallback 0 only fills the prop while the preview is closed.
  return (
    <>
      <View style={styles.files}>
        {photos.map((url, index) => (
          <Pressable
            key={url}
            accessibilityRole="button"
            accessibilityLabel={`查看第${index + 1}张照片`}
            onPress={() => setOpened(index)}
            style={({pressed}) => [styles.file, pressed && underFinger]}
          >
            <PatientImage source={smallCopy(url)} contentFit="cover" style={StyleSheet.absoluteFill} />
          </Pressable>
        ))}
        {films.map((url, index) => (
          <Pressable
            key={url}
            accessibilityRole="button"
            accessibilityLabel={`播放第${index + 1}段视频`}
            onPress={onceATap(() => setPlayed(played === url ? undefined : url))}
            style={({pressed}) => [styles.file, pressed && underFinger]}
          >
            <SymbolView name="play.fill" size={24} tintColor="#FFFFFF" />
          </Pressable>
        ))}
      </View>
      {played && <RefundMediaPreview key={played} source={{uri: played}} mediaType="video" />}
      {photos.length > 0 && (
        <TaskImagePreview
          key={opened}
          open={opened !== undefined}
          sources={photos}
          initialIndex={opened ?? 0}
          onClose={() => setOpened(undefined)}
        />
      )}
    </>
  )
}

/**
 * `overflow: 'hidden'` on `file` clips the image, which fills the tile absolutely, to the rounded
 * corners. The dark ground is fixed in both themes, so the white play symbol stays readable.
 */
const styles = StyleSheet.create({
  checkin: {
    flexDirection: 'row',
    gap: 12,
    paddingVertical: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  badge: {width: 38, height: 38, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  words: {flex: 1, gap: 6},
  time: {fontVariant: ['tabular-nums']},
  files: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginVertical: 4},
  file: {
    width: 72,
    height: 72,
    borderRadius: radii.badge,
    overflow: 'hidden',
    backgroundColor: '#24272A',
    alignItems: 'center',
    justifyContent: 'center',
  },
})
