/*
 * Fills the profile tab with one's machines, a summary of the services one offers and a button to
 * add a machine. All of it hangs on ProfileList: the summary is its section, the machines stand in
 * its empty state and the button is its footer. The machines appear first as plain rows and are
 * replaced by the sortable version once that has loaded. The scroll view is shared through a ref,
 * so that the sorting code can work with the same one as the list.
 */
import {useRouter} from 'expo-router'
import {type ComponentProps, type Ref, Suspense, useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Animated, {type AnimatedRef, useAnimatedRef} from 'react-native-reanimated'
import {type Machinery, useMyMachinery} from '@/api/queries/machinery'
import {usePublicProfile} from '@/api/queries/use-public-profile'
import {serviceItemsOf} from '@/api/schema/machinery'
import {ProfileList, type ProfileListFrame} from '@/features/people/own/profile-list'
import {ServiceRating} from '@/features/people/profile/service-rating'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {CappedText} from '@/shell/looks/capped-text'
import {inItsTime} from '@/shell/start/in-its-time'
import {pressed as underFinger, radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {MachineRow} from './machine-row'

/**
 * The import runs separately from this module, so the tab can be drawn before the sorting code is
 * there. The Suspense below shows plain rows until then.
 */
const SortableMachines = inItsTime(async () => (await import('./sortable-machines')).SortableMachines)

type ScrollProps = Omit<ComponentProps<typeof Animated.ScrollView>, 'ref'> & {ref: Ref<unknown>}

/** A scroll view that the list and those who sort its rows both hold. */
const scrollViewOf = (page: AnimatedRef<Animated.ScrollView>) =>
  function PageScroll({ref, ...props}: ScrollProps) {
    // The list passes its own ref and the page has another, but a view takes only one. This
    // callback hands the view to both, and on unmounting it hands null to both in the same way.
    const hold = (view: Animated.ScrollView | null) => {
      page(view)
      // A ref may be a function or an object with a current field, and the list may also pass none
      // at all.
      if (typeof ref === 'function') ref(view)
      else if (ref) ref.current = view
    }
    return <Animated.ScrollView {...props} ref={hold} />
  }

/** One's farm machines, and the work that one does with them. */
export function MyMachinesTab({list, userId}: {list: ProfileListFrame; userId: string}) {
  const {query, machinery} = useMyMachinery()
  // Goes both to the scroll component built below and to the sortable rows, which have to refer to
  // the same view. The builder below is wrapped in an arrow function because useState calls a
  // function it is given: without the wrapper it would call PageScroll itself and keep an element
  // instead of the component.
  const page = useAnimatedRef<Animated.ScrollView>()
  // Another function would be another scroll view, which begins at its top.
  const [renderScrollComponent] = useState(() => scrollViewOf(page))
  // Empty both when there are no machines and when nothing has been read yet. That is why the
  // notice for an empty list is not drawn directly but goes through ListState, which is given the
  // query.
  const machines = machinery?.machineItems ?? []
  // The list gets no data on purpose, so its empty component is what shows. The machines are drawn
  // there as one block, since SortableMachines takes the whole array and not single rows.
  return (
    <ProfileList
      list={list}
      section={machinery && <ServiceSummary machinery={machinery} userId={userId} />}
      renderScrollComponent={renderScrollComponent as never}
      data={[]}
      renderItem={null}
      ListEmptyComponent={
        machines.length ? (
          // The rows are there before they can be sorted.
          <Suspense
            fallback={machines.map((machine, index) => (
              <MachineRow key={JSON.stringify(machine)} machine={machine} index={index} />
            ))}
          >
            <SortableMachines machines={machines} page={page} />
          </Suspense>
        ) : (
          <ListState query={query}>{() => <NoMachines />}</ListState>
        )
      }
      ListFooterComponent={<AddMachine />}
    />
  )
}

/**
 * The whole card is one button that leads to the screen where these services are edited. The
 * service items double as React keys, so duplicates are dropped first: 旋耕, 收割, 旋耕 gives two
 * labels.
 */
function ServiceSummary({machinery, userId}: {machinery: Machinery; userId: string}) {
  const {colors, isDark} = useAppTheme()
  // One colour for the border, the icon and both texts of the stamp, so that they change together
  // between light and dark.
  const blue = isDark ? semanticColors.task.dark : '#2F6FD0'
  const router = useRouter()
  // Comes from another query than the machinery, so the card may stand there for a while without
  // its rating.
  const profile = usePublicProfile(userId)
  const {serviceArea, serviceItems} = machinery
  // Either one is enough for the card, and each part below is checked again on its own. The double
  // negation there turns an empty string into false, so that no bare string ends up directly
  // inside a View.
  if (!serviceArea && !serviceItems) return null
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="编辑可接活服务能力"
      onPress={() => router.push('/service-capabilities')}
      style={({pressed}) => [
        styles.summary,
        {backgroundColor: colors.elevated, borderColor: colors.separator},
        pressed && underFinger,
      ]}
    >
      <View style={styles.main}>
        <View style={styles.heading}>
          <View style={[styles.plate, {backgroundColor: colors.primaryButtonSoft}]}>
            <SymbolView name="wrench.and.screwdriver.fill" size={20} tintColor={colors.text} />
          </View>
          <View style={styles.words}>
            <Text style={[type(17, '700'), {color: colors.text}]}>我的服务能力</Text>
            {/* Until it was read, nobody knows that there is none. */}
            {profile && (
              <ServiceRating rating={profile.serviceRating} reviewCount={profile.serviceReviewCount} />
            )}
          </View>
        </View>
        {!!serviceItems && (
          <View style={styles.items}>
            {[...new Set(serviceItemsOf(machinery))].map((item) => (
              <Text
                key={item}
                style={[
                  styles.item,
                  {backgroundColor: colors.primaryButtonSoft, color: colors.primaryButtonSoftText},
                ]}
              >
                {item}
              </Text>
            ))}
          </View>
        )}
      </View>
      {!!serviceArea && (
        <View style={[styles.stamp, {borderColor: blue}]}>
          <SymbolView name="location.circle.fill" size={18} tintColor={blue} />
          <CappedText largest={1.2} style={[type(11), {color: blue}]}>
            服务范围
          </CappedText>
          <CappedText numberOfLines={1} largest={1.2} style={[type(12, '700'), {color: blue}]}>
            {serviceArea}
          </CappedText>
        </View>
      )}
    </Pressable>
  )
}

/**
 * Has no button of its own, because AddMachine stands in the footer whether or not there are
 * machines.
 */
function NoMachines() {
  const {colors} = useAppTheme()
  return (
    <View style={styles.empty}>
      <SymbolView name="gearshape.2" size={34} tintColor={colors.tertiaryText} />
      <Text style={[type(18, '600'), {color: colors.text}]}>还没有农机档案</Text>
      <Text style={[type(15), styles.line, {color: colors.secondaryText}]}>添加设备信息，方便管理和展示</Text>
    </View>
  )
}

/**
 * The register screen looks at the mode before the index, so none is passed here.
 */
function AddMachine() {
  const {colors} = useAppTheme()
  const router = useRouter()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="添加农机"
      onPress={() => router.push({pathname: '/machinery-register', params: {mode: 'add'}})}
      style={({pressed}) => [styles.add, {borderColor: colors.tertiaryText}, pressed && underFinger]}
    >
      <SymbolView name="plus" size={20} tintColor={colors.text} />
      <Text style={[type(16, '600'), {color: colors.text}]}>添加农机</Text>
    </Pressable>
  )
}

/**
 * The items need their hidden overflow because iOS does not otherwise clip the background of a
 * Text to its rounded corners. The zero minimum width lets the text columns shrink beside the
 * stamp, which keeps its fixed 88 points and is tilted by 8 degrees.
 */
const styles = StyleSheet.create({
  summary: {
    flexDirection: 'row',
    gap: 10,
    marginHorizontal: 16,
    marginTop: 8,
    padding: 14,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  main: {flex: 1, minWidth: 0, gap: 12},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 10},
  plate: {width: 38, height: 38, borderRadius: 10, alignItems: 'center', justifyContent: 'center'},
  words: {flex: 1, minWidth: 0, gap: 2},
  items: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  item: {...type(14, '600'), paddingHorizontal: 12, paddingVertical: 5, borderRadius: 15, overflow: 'hidden'},
  stamp: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 1,
    paddingHorizontal: 8,
    borderRadius: radii.round,
    borderWidth: 2,
    transform: [{rotate: '-8deg'}],
  },
  empty: {minHeight: 190, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 24, gap: 8},
  line: {textAlign: 'center'},
  add: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    marginHorizontal: 16,
    marginTop: 12,
    borderRadius: radii.card,
    borderWidth: 1,
    borderStyle: 'dashed',
  },
})
