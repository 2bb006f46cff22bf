/*
 * Searches the land kept in the store by name, village or crop and lists the matches as the person
 * types. The typed text is trimmed and lower-cased into a query, the matches are worked out anew
 * on each render, and each row can open its parcel on the map, change its visibility or delete it.
 * Nothing is searched on a server: the screen asks the store to hydrate and then filters what is
 * there.
 */
import {useFocusEffect, useRouter} from 'expo-router'
import {useEffect, useRef, useState} from 'react'
import {FlatList, Keyboard, StyleSheet, Text, type TextInput, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {LandParcel} from '@/api/schema/land/land-parcel'
import {useLandStore} from '@/features/land/sync/land-store'
import {dragClosesKeyboard} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {SearchField} from '@/shell/controls/search-field'
import {ArrowLeft} from '@/shell/icons/glyphs'
import {pageColumn} from '@/shell/pages/page-column'
import {useBackTo} from '@/shell/pages/use-back-to'
import {type, useAppTheme} from '@/shell/theme'
import {confirmParcelDelete, LandListRow} from './land-list-row'
import {useParcelVisibility} from './use-parcel-visibility'

/** Hidden parcels are found, too. Each keeps its place among all, which gives its colour. */
function findParcels(parcels: LandParcel[], query: string) {
  // An empty string is contained in every text, so without this line a blank field would list all
  // the land instead of the hint.
  if (!query) return []
  // The index is attached before filtering; taken afterwards it would be the place among the
  // matches, and colours would change while typing. With three parcels of which only the last
  // matches, the row still gets index 2. The query must already be in lower case, as only the
  // parcel's side is lowered here.
  return parcels
    .map((parcel, index) => ({parcel, index}))
    .filter(({parcel: {name, location, crop}}) =>
      `${name} ${location.village} ${crop}`.toLocaleLowerCase().includes(query),
    )
}

export function LandSearchScreen() {
  const {isDark, colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const router = useRouter()
  const backToMap = useBackTo('/my-land')
  const {parcels, hydrate, deleteParcel} = useLandStore()
  const changeVisibility = useParcelVisibility()
  const [text, setText] = useState('')
  const field = useRef<TextInput>(null)
  // The field keeps the text as typed; only the search uses this form. " Corn " finds "corn", and
  // a text of spaces alone counts as no query, which also picks the opening hint over the "not
  // found" words.
  const query = text.trim().toLocaleLowerCase()
  const found = findParcels(parcels, query)

  // The void matters: an effect may return nothing but a cleanup function, and hydrate returns a
  // promise.
  useEffect(() => void hydrate(), [hydrate])
  useFocusEffect(() => {
    // Waits one frame before focusing, by which time the input has been mounted and its ref
    // filled. The optional call covers a field that is gone by then.
    const frame = requestAnimationFrame(() => field.current?.focus())
    // Leaving before the frame comes must cancel it, or the keyboard could open over the next
    // screen.
    return () => cancelAnimationFrame(frame)
  })

  return (
    <View style={[styles.screen, {paddingTop: top, backgroundColor: isDark ? '#161618' : '#f5f5f7'}]}>
      <View style={styles.head}>
        <IconButton
          label="返回土地清单"
          onPress={() => {
            Keyboard.dismiss()
            backToMap()
          }}
        >
          <ArrowLeft size={22} color={colors.text} />
        </IconButton>
        <View style={styles.field}>
          <SearchField
            text={text}
            onType={setText}
            label="搜索土地"
            placeholder="名称、村庄或作物"
            clearLabel="清空搜索"
            fill={colors.surface}
            inputRef={field}
          />
        </View>
      </View>
      <FlatList
        data={found}
        keyExtractor={({parcel}) => parcel.id}
        keyboardShouldPersistTaps="handled"
        {...dragClosesKeyboard}
        contentContainerStyle={[styles.list, {paddingBottom: bottom + 24}]}
        ListHeaderComponent={
          query ? (
            <Text
              accessibilityLiveRegion="polite"
              style={[type(14), styles.count, {color: colors.secondaryText}]}
            >
              {`找到 ${found.length} 块土地`}
            </Text>
          ) : null
        }
        ListEmptyComponent={
          <View style={styles.empty}>
            <Text style={[type(18, '600'), {color: colors.text}]}>
              {query ? '没有找到匹配的地块' : '搜索你的土地'}
            </Text>
            <Text style={[type(15), styles.centred, {color: colors.secondaryText}]}>
              {query
                ? '试试其他名称、村庄或作物。'
                : '输入地块名称、所在村庄或种植作物。\n已隐藏的地块也能找到，并重新勾选显示。'}
            </Text>
          </View>
        }
        renderItem={({item: {parcel, index}}) => (
          <LandListRow
            parcel={parcel}
            index={index}
            onSelect={(focusParcelId) => {
              Keyboard.dismiss()
              // dismissTo goes back to a map already in the stack rather than pushing a second one
              // on top of this search. The chosen id travels as a route parameter.
              router.dismissTo({pathname: '/my-land', params: {focusParcelId}})
            }}
            onVisibilityChange={changeVisibility}
            onDelete={() => confirmParcelDelete(parcel, deleteParcel)}
          />
        )}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1},
  head: {...pageColumn, flexDirection: 'row', alignItems: 'center', gap: 4, padding: 8, paddingRight: 16},
  field: {flex: 1},
  list: {...pageColumn, paddingHorizontal: 20},
  count: {paddingVertical: 8},
  empty: {alignItems: 'center', gap: 8, paddingVertical: 72},
  centred: {textAlign: 'center'},
})
