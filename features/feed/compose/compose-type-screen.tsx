/*
 * Lets somebody pick photo, video or live as the kind of post, on a sheet that slides up over a
 * dimmed backdrop. The choices are a constant table; each row hands its choice to one function,
 * which gives a tick, looks at the stored draft where there can be one, and replaces this route
 * with the next. Backdrop, close button and the back hook share one goBack, so leaving without a
 * choice has a single path.
 */
import {useRouter} from 'expo-router'
import {Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import Animated, {FadeIn, SlideInDown} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {draftKeyOf, readComposeDraft} from '@/features/feed/draft/compose-draft'
import {useBackToClose} from '@/platform/screen/back'
import {selectionTick} from '@/platform/screen/haptics'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {PAGE_WIDTH} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

/**
 * The const assertion keeps each choice a literal type instead of a plain string, which the route
 * params and the comparison with 'live' build on. The choice is also the React key of its row, so
 * it has to be unique.
 */
const options = [
  {icon: 'photo', title: '图片动态', subtitle: '分享生活中的美好瞬间', choice: 'image'},
  {icon: 'video', title: '视频动态', subtitle: '记录精彩的时刻', choice: 'video'},
  {
    icon: 'dot.radiowaves.left.and.right',
    title: '发起直播',
    subtitle: '和附近的人实时分享现场',
    choice: 'live',
  },
] as const
/**
 * Follows the table, so a new row widens this union by itself. In selectType whatever is not
 * 'live' goes on to the draft lookup and the capture route.
 */
type Option = (typeof options)[number]

/** Asks what somebody wants to publish, over the page that they come from. */
export function ComposeTypeScreen() {
  const {colors, isDark} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const {width, height} = useWindowDimensions()
  const router = useRouter()
  const goBack = useGoBack()
  useBackToClose(true, goBack)

  // Replaces the route instead of pushing, so going back from the next screen does not land on
  // this choice again. With choice 'video' and one clip in the draft the length is 1 and the
  // compose route opens; no draft gives undefined and an empty media list gives 0, and both lead
  // to the capture route.
  function selectType(choice: Option['choice']) {
    selectionTick()
    // Live has to leave first: after this check the type is narrowed to 'image' or 'video', which
    // is what the draft key is made from.
    if (choice === 'live') router.replace('/live/create')
    // What waits is gone on with: it may have no room for what the camera would add.
    else if (readComposeDraft(draftKeyOf({type: choice}))?.media.length)
      router.replace({pathname: '/activity-compose', params: {type: choice}})
    else router.replace({pathname: '/activity-capture', params: {type: choice}})
  }

  // The sheet is between 360 and 430 high. A window of 844 with insets 47 and 34 leaves 667,
  // capped to 430; one of 390 with insets 0 and 21 leaves 273, raised to 360. The rows need at
  // least 3 × 108 + 2 × 14 + 18 = 370, more than remains under the 78 of the head, hence the
  // ScrollView. The empty View in the head is as wide as the close button and keeps the title
  // centred.
  return (
    <View style={styles.screen}>
      <Animated.View entering={FadeIn.duration(180)} style={styles.backdrop}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="关闭发布类型选择"
          onPress={goBack}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
      <Animated.View
        accessibilityViewIsModal
        entering={SlideInDown.springify().damping(24).stiffness(320).mass(0.7)}
        style={[
          styles.sheet,
          {
            width: Math.min(width - 20, PAGE_WIDTH),
            height: Math.min(430, Math.max(360, height - top - bottom - 96)),
            bottom: Math.max(10, Math.round(bottom * 0.6)),
            borderColor: colors.separator,
          },
        ]}
      >
        <GlassSurface isDark={isDark} intensity={78} style={styles.panel}>
          <View style={styles.head}>
            <View style={styles.button} />
            <Text role="heading" style={[type(17, '800'), styles.title, {color: colors.text}]}>
              选择发布类型
            </Text>
            <IconButton
              label="关闭"
              hitSlop={8}
              onPress={goBack}
              style={[styles.button, {backgroundColor: colors.primaryButtonSoft}]}
            >
              <SymbolView name="xmark" size={20} tintColor={colors.text} />
            </IconButton>
          </View>
          <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.options}>
            {options.map((option) => (
              <TypeOption key={option.choice} option={option} onPress={() => selectType(option.choice)} />
            ))}
          </ScrollView>
        </GlassSurface>
      </Animated.View>
    </View>
  )
}

/**
 * The label joins title and subtitle, so a screen reader speaks the row as one button. The pressed
 * look comes last in the style list to win over the colours before it.
 */
function TypeOption({option, onPress}: {option: Option; onPress: () => void}) {
  const {colors, isDark} = useAppTheme()
  const {icon, title, subtitle} = option
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}，${subtitle}`}
      onPress={onPress}
      style={({pressed}) => [
        styles.option,
        {
          backgroundColor: isDark ? 'rgba(44, 44, 46, 0.72)' : 'rgba(250, 250, 252, 0.78)',
          borderColor: colors.separator,
        },
        pressed && underFinger,
      ]}
    >
      <View style={styles.icon}>
        <SymbolView name={icon} size={29} tintColor={colors.text} />
      </View>
      <View style={styles.words}>
        <Text style={[type(16, '700'), {color: colors.text}]}>{title}</Text>
        <Text style={[type(13), {color: colors.secondaryText}]}>{subtitle}</Text>
      </View>
      <SymbolView name="chevron.right" size={16} tintColor={colors.tertiaryText} />
    </Pressable>
  )
}

/**
 * The sheet clips its content because the glass panel fills it and would otherwise show square
 * corners beyond the radius.
 */
const styles = StyleSheet.create({
  screen: {flex: 1},
  backdrop: {...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.38)'},
  sheet: {
    position: 'absolute',
    alignSelf: 'center',
    borderRadius: 34,
    borderCurve: 'continuous',
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  panel: {flex: 1},
  head: {height: 78, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16},
  button: {width: 46, height: 46, borderRadius: radii.round},
  title: {flex: 1, textAlign: 'center'},
  options: {gap: 14, paddingHorizontal: 16, paddingBottom: 18},
  option: {
    minHeight: 108,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 18,
    borderRadius: radii.panel,
    borderWidth: StyleSheet.hairlineWidth,
  },
  icon: {width: 42},
  words: {flex: 1, gap: 3},
})
