/*
 * Lists example texts that can be searched, and starts a publication from the one that is tapped.
 * A single search string drives the page: the field and the chips both write it, and the list is
 * worked out from it at each render. A tap puts a new draft into the publish flow store and then
 * replaces this page with the flow.
 */
import {router, Stack} from 'expo-router'
import {useState} from 'react'
import {Keyboard, Pressable, StyleSheet, Text, View} from 'react-native'
import {useAuth} from '@/api/session'
import {makeDraft} from '@/features/publish/draft/publish-draft'
import {usePublishFlow} from '@/features/publish/draft/publish-flow-store'
import {Chips} from '@/shell/controls/chips'
import {IconButton} from '@/shell/controls/icon-button'
import {SearchField} from '@/shell/controls/search-field'
import {SymbolView} from '@/shell/icons/symbol-view'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {withoutHeader} from '@/shell/start/screen-presets'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import {closeRoute} from './close-route'
import {findExamples, publishExampleFilters} from './publish-examples'

/** Needs of others to begin with. */
export function ExamplesScreen() {
  const {colors} = useAppTheme()
  // A chip puts its query in place of whatever was typed, and shows as selected only while the
  // text equals that query. The empty string is the chip labelled 全部.
  const [search, setSearch] = useState('')
  // Selecting the phone alone spares a render when something else in the session changes. Without
  // a user it is empty, and the draft will ask for it later.
  const phone = useAuth(({user}) => user?.phone ?? '')
  const examples = findExamples(search)

  function close() {
    Keyboard.dismiss()
    closeRoute()
  }
  // The draft must be in the store before the route changes, since the flow takes its start from
  // there. Content and phone are filled in, so the details page waits at most for a type, while
  // place and price are asked for further on. Replacing the route keeps the examples from lying
  // beneath the flow.
  function begin(content: string) {
    usePublishFlow.getState().open(makeDraft('form', {content, phone}), 'details')
    router.replace('/publish-flow')
  }

  // The title serves as the key of a row, so no two examples in a result may share one.
  return (
    <>
      <Stack.Screen options={withoutHeader} />
      <GlassScreen title="更多例子" topSpacing={12} contentContainerStyle={styles.page}>
        <View style={styles.search}>
          <View style={styles.field}>
            <SearchField
              label="搜索例子"
              placeholder="搜索招聘、钢琴课、收庄稼等"
              text={search}
              onType={setSearch}
            />
          </View>
          <IconButton label="关闭" onPress={close}>
            <SymbolView name="xmark" size={22} tintColor={colors.text} />
          </IconButton>
        </View>
        <View style={styles.filters}>
          <Chips
            layout="scroll"
            names={publishExampleFilters}
            labelOf={(query) => query || '全部'}
            selected={search}
            onSelect={setSearch}
            style={styles.chips}
          />
        </View>
        {examples.map(({title, text}) => (
          <Pressable
            key={title}
            accessibilityRole="button"
            onPress={() => begin(text)}
            style={({pressed}) => [
              styles.example,
              {borderBottomColor: colors.separator},
              pressed && underFinger,
            ]}
          >
            <Text style={[typography.bodyLarge, styles.text, {color: colors.text}]}>{`"${text}"`}</Text>
            <Text style={[type(15, '600'), {color: colors.secondaryText}]}>套用</Text>
          </Pressable>
        ))}
        {!examples.length && (
          <View style={[styles.none, {backgroundColor: colors.elevated}]}>
            <Text style={[type(17, '600'), {color: colors.text}]}>没有找到匹配范例</Text>
            <Text style={[type(15), styles.hint, {color: colors.secondaryText}]}>
              试试搜索“招聘”“钢琴课”或“收庄稼”
            </Text>
          </View>
        )}
      </GlassScreen>
    </>
  )
}

/**
 * The filter row's margin of -16 cancels the page's padding of 16, and the same padding inside the
 * chips lines the first one up with the text again. The page's own padding comes after pageColumn
 * so that it wins.
 */
const styles = StyleSheet.create({
  page: {...pageColumn, paddingHorizontal: 16},
  search: {flexDirection: 'row', alignItems: 'center', gap: 4},
  field: {flex: 1},
  // The row reaches the edges of the screen.
  filters: {marginHorizontal: -16, marginTop: 12},
  chips: {gap: 8, paddingHorizontal: 16},
  example: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingVertical: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  text: {flex: 1},
  none: {marginTop: 20, padding: 28, gap: 6, alignItems: 'center', borderRadius: radii.card},
  hint: {textAlign: 'center'},
})
