/*
 * Shows a search field with the matching places below it. The trimmed text passes through
 * `useSought`, whose term drives the query; as long as the two differ, a spinner stands in for the
 * results of the older term. Places that fail the coordinate check are left out, and a tap hands
 * the whole place to `onChoose`. The card does not hide itself: its owner does so in both
 * callbacks.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import {hasSavedAbilityCoordinates} from '@/api/offer-place'
import {locationsQuery} from '@/api/queries/places'
import type {PlaceResult} from '@/api/schema/place'
import {dragClosesKeyboard} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {useSought} from '@/shell/controls/use-sought'
import {Search, Xmark} from '@/shell/icons/glyphs'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

/**
 * `onChoose` gets the place as found; turning it into a map point is left to the owner.
 */
type AbilityMapSearchProps = {onChoose: (place: PlaceResult) => void; onClose: () => void}

/** Finds a village or a place by its name, to go there on the map. */
export function AbilityMapSearch({onChoose, onClose}: AbilityMapSearchProps) {
  const {colors} = useAppTheme()
  const [text, setText] = useState('')
  // Trimmed so that spaces at either end neither start another search nor count as a term.
  const typed = text.trim()
  // The term the query runs with, which can lag behind `typed`. The submit key sets it directly.
  const [sought, setSought] = useSought(typed)

  const search = useQuery(locationsQuery(sought))
  // The comparison covers the time before the query has taken up the new text. With '李家村' typed
  // and '李家' still sought, the data belongs to the shorter term and must stay hidden. An empty
  // field is not loading, even if a query is running.
  const isLoading = typed !== '' && (typed !== sought || search.isFetching)
  // A chosen place has to become a point on the map, so one without coordinates is of no use here.
  // If the filter leaves nothing, the card shows the same notice as for no matches.
  const places = (search.data ?? []).filter(({latitude, longitude}) =>
    hasSavedAbilityCoordinates(latitude, longitude),
  )
  // The spinner, the error, the empty notice and the list exclude one another, and an empty field
  // shows none of them. Submitting an unchanged term refetches, because setting the same term
  // again would not start a search. `keyboardShouldPersistTaps` lets the first tap on a row choose
  // it while the keyboard is open.
  return (
    <View style={[styles.card, {backgroundColor: colors.elevated}]}>
      <View style={styles.head}>
        <Search size={20} color={colors.secondaryText} />
        <TextInput
          autoFocus
          accessibilityLabel="搜索村落或地点"
          placeholder="搜索村落或地点"
          placeholderTextColor={colors.tertiaryText}
          value={text}
          onChangeText={setText}
          returnKeyType="search"
          onSubmitEditing={() => (typed === sought ? void search.refetch() : setSought(typed))}
          style={[styles.input, {color: colors.text}]}
        />
        <IconButton label="关闭地图搜索" onPress={onClose}>
          <Xmark size={20} color={colors.text} />
        </IconButton>
      </View>
      {isLoading && (
        <ActivityIndicator
          accessibilityLabel="正在搜索地点"
          color={colors.secondaryText}
          style={styles.notice}
        />
      )}
      {typed !== '' && !isLoading && search.isError && (
        <Pressable
          accessibilityRole="button"
          onPress={() => void search.refetch()}
          style={({pressed}) => [styles.notice, pressed && underFinger]}
        >
          <Text style={[type(16), {color: colors.text}]}>搜索失败，点击重试</Text>
        </Pressable>
      )}
      {typed !== '' && !isLoading && search.isSuccess && !places.length && (
        <Text style={[type(15), styles.notice, {color: colors.secondaryText}]}>
          未找到相关地点，试试完整村名或加上乡镇名称
        </Text>
      )}
      {typed !== '' && !isLoading && places.length > 0 && (
        <ScrollView keyboardShouldPersistTaps="handled" {...dragClosesKeyboard} style={styles.list}>
          {places.map((place) => (
            <Pressable
              key={place.id}
              accessibilityRole="button"
              accessibilityLabel={`定位到${place.name}`}
              onPress={() => onChoose(place)}
              style={({pressed}) => [styles.row, {borderTopColor: colors.separator}, pressed && underFinger]}
            >
              <Text style={[type(16, '600'), {color: colors.text}]}>{place.name}</Text>
              <Text numberOfLines={2} style={[type(14), {color: colors.secondaryText}]}>
                {[place.district, place.address].filter(Boolean).join(' · ')}
              </Text>
            </Pressable>
          ))}
        </ScrollView>
      )}
    </View>
  )
}

/**
 * The list height of 240 fits four rows at their minimum of 60; more rows scroll.
 */
const styles = StyleSheet.create({
  card: {borderRadius: radii.card, overflow: 'hidden'},
  head: {flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 14, paddingRight: 2},
  input: {flex: 1, minWidth: 0, minHeight: 50, fontSize: 17},
  notice: {paddingHorizontal: 16, paddingTop: 6, paddingBottom: 18},
  list: {maxHeight: 240},
  row: {
    minHeight: 60,
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 9,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
})
