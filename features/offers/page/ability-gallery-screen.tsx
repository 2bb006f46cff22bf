/*
 * Lists an offer's photos in a single column under two tabs, and enlarges the one that is tapped.
 * The offer comes from the query for the id in the route, and its publication supplies the photos.
 * The chosen tab decides which array feeds both the list and the preview, so an index means the
 * same photo in either. While that array is empty, the query's state is shown in place of the
 * photos.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams} from 'expo-router'
import {useState} from 'react'
import {FlatList, Pressable, StyleSheet, Text, View} from 'react-native'
import {abilityQuery} from '@/api/queries/abilities'
import {TaskImagePreview} from '@/features/media/view/task-image-preview'
import {ListState} from '@/shell/lists/list-state'
import {PatientImage} from '@/shell/looks/patient-image'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import {abilityGalleryPhotos} from './gallery-photos'

/** All photos of an offer. The team's own are still to come. */
export function AbilityGalleryScreen() {
  const {colors} = useAppTheme()
  const {id} = useLocalSearchParams<{id: string}>()
  const ability = useQuery(abilityQuery(id))
  const [tab, setTab] = useState<'place' | 'portfolio'>('place')
  // Index of the enlarged photo, undefined while the preview is closed. The first photo has index
  // 0, so this must be compared with undefined and not tested for truth.
  const [opened, setOpened] = useState<number>()
  // Worked out whichever tab is chosen, since the tab shows this count even when the other one is
  // selected.
  const place = ability.data ? abilityGalleryPhotos(ability.data.publication) : []
  const photos = tab === 'place' ? place : []
  // The const assertion keeps each key a literal, which setTab needs; as plain strings the keys
  // would not fit its type.
  const tabs = [
    {key: 'place', label: '地点', count: place.length},
    {key: 'portfolio', label: '团队作品集', count: 0},
  ] as const

  // The list pads its top by the bar's height so that the heading starts below the bar. The tabs
  // sit in the list's header, which is drawn for an empty list too, so one can always switch back.
  // Photos are keyed by position, so the same source may occur twice.
  return (
    <GlassPage>
      {(barHeight) => (
        <>
          <FlatList
            data={photos}
            keyExtractor={(_, index) => String(index)}
            contentContainerStyle={[styles.list, {paddingTop: barHeight}]}
            ListHeaderComponent={
              <View style={styles.head}>
                <Text role="heading" style={[typography.pageTitle, {color: colors.text}]}>
                  图片库
                </Text>
                <Text selectable style={[type(16), {color: colors.secondaryText}]}>
                  {ability.data?.title}
                </Text>
                <View role="tablist" style={styles.tabs}>
                  {tabs.map(({key, label, count}) => {
                    const isSelected = key === tab
                    // Label and count take the page's background colour on the selected tab,
                    // because that tab is filled with the text colour.
                    const ink = {color: isSelected ? colors.background : colors.text}
                    return (
                      <Pressable
                        key={key}
                        accessibilityRole="tab"
                        aria-selected={isSelected}
                        onPress={() => setTab(key)}
                        style={({pressed}) => [
                          styles.tab,
                          {backgroundColor: isSelected ? colors.text : colors.primaryButtonSoft},
                          pressed && underFinger,
                        ]}
                      >
                        <Text style={[type(16, '600'), ink]}>{label}</Text>
                        <Text style={[type(14, '600'), styles.count, ink]}>{count}</Text>
                      </Pressable>
                    )
                  })}
                </View>
              </View>
            }
            ListEmptyComponent={
              <ListState query={ability} failed={{title: '图片加载失败'}} empty={{title: '暂无团队作品集'}} />
            }
            renderItem={({item, index}) => (
              <Pressable
                accessibilityRole="button"
                accessibilityLabel={`放大查看第 ${index + 1} 张图片`}
                onPress={() => setOpened(index)}
              >
                <PatientImage
                  source={item}
                  contentFit="cover"
                  transition={150}
                  style={[styles.photo, {backgroundColor: colors.elevated}]}
                />
              </Pressable>
            )}
          />
          <TaskImagePreview
            open={opened !== undefined}
            sources={photos}
            initialIndex={opened ?? 0}
            onClose={() => setOpened(undefined)}
          />
        </>
      )}
    </GlassPage>
  )
}

/**
 * The ratio fixes a photo's height before it loads, so rows do not jump: at a width of 356 it is
 * 200.
 */
const styles = StyleSheet.create({
  list: {...pageColumn, gap: 8, paddingBottom: 40},
  head: {paddingHorizontal: 20, paddingVertical: 14, gap: 8},
  tabs: {flexDirection: 'row', gap: 10, paddingTop: 8},
  tab: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: radii.round,
  },
  count: {opacity: 0.7, fontVariant: ['tabular-nums']},
  photo: {width: '100%', aspectRatio: 1.78},
})
