/*
 * Shows one step of the preview at a time, with a stepper above it and a button to the next. The
 * step in state is the single source: it picks the content, the button's label and icon, and the
 * position in the bar. Stepper and buttons change it through show, which also returns the page to
 * its top. The steps take no props, so nothing passes from one to another.
 */
import {type ComponentType, useRef, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {Button} from '@/shell/button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pageColumn} from '@/shell/page-column'
import {PublishSecondary} from '@/shell/publish-buttons'
import {useAppTheme} from '@/shell/theme'
import {useGoBack} from '@/shell/use-go-back'
import {AcceptedStep} from './accepted-step'
import {DetailStep} from './detail-step'
import {ExploreStep} from './explore-step'
import {FlowStepper} from './flow-stepper'
import {type FlowStep, flowSteps, nextStep, positionOf} from './flow-steps'
import {OwnerStep} from './owner-step'
import {PublishStep} from './publish-step'
import {SuccessStep} from './success-step'

/**
 * Typed as a Record over FlowStep, so a step added to that type does not compile until it has a
 * component here.
 */
const contents: Record<FlowStep, ComponentType> = {
  publish: PublishStep,
  success: SuccessStep,
  explore: ExploreStep,
  detail: DetailStep,
  accepted: AcceptedStep,
  owner: OwnerStep,
}

/** Walks through the life of one small task. Everything in it is a picture: nothing is loaded or sent. */
export function FlowPreviewScreen() {
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const goBack = useGoBack()
  // The same ScrollView stays mounted through all steps and keeps its offset, which is why show
  // needs a handle on it.
  const page = useRef<ScrollView>(null)
  const [step, setStep] = useState<FlowStep>('publish')
  // Capitalised so that JSX treats it as a component. As its type changes with the step, React
  // unmounts the old content and mounts the new one afresh.
  const Content = contents[step]
  const {next, label, icon} = nextStep(step)

  function show(chosen: FlowStep) {
    setStep(chosen)
    // Without this, a step chosen from the button at the bottom would open scrolled down. The jump
    // is not animated, so the new content does not slide past.
    page.current?.scrollTo({y: 0, animated: false})
  }

  // positionOf counts from zero, so the first step reads 1 over the number of steps. The owner
  // step alone gets a second button, which leads back to 'publish'.
  return (
    <View style={[styles.screen, {paddingTop: top, backgroundColor: colors.background}]}>
      <View style={styles.bar}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="关闭设计预览"
          hitSlop={12}
          onPress={goBack}
          style={({pressed}) => [styles.side, pressed && {opacity: 0.5}]}
        >
          <SymbolView name="xmark" size={22} tintColor={colors.text} />
        </Pressable>
        <View style={styles.brand}>
          <Text style={[styles.name, {color: colors.text}]}>Ruvelo</Text>
          <Text style={[styles.small, {color: colors.secondaryText}]}>设计预览</Text>
        </View>
        <Text style={[styles.side, styles.position, {color: colors.secondaryText}]}>
          {`${positionOf(step) + 1} / ${flowSteps.length}`}
        </Text>
      </View>
      <ScrollView
        ref={page}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.content, {paddingBottom: bottom + 28}]}
      >
        <FlowStepper current={step} onSelect={show} />
        <Content />
        <View style={styles.buttons}>
          <Button
            label={label}
            icon={<SymbolView name={icon} size={19} tintColor={colors.primaryButtonText} />}
            onPress={() => show(next)}
            style={styles.main}
            labelStyle={styles.mainText}
          />
          {step === 'owner' && <PublishSecondary label="从头查看" press={() => show('publish')} />}
        </View>
      </ScrollView>
    </View>
  )
}

/**
 * The close button and the position are both 56 wide, which keeps the name between them in the
 * middle of the bar.
 */
const styles = StyleSheet.create({
  screen: {flex: 1},
  bar: {minHeight: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16},
  side: {width: 56},
  brand: {flex: 1, alignItems: 'center'},
  name: {fontSize: 18, lineHeight: 24, fontWeight: '700'},
  small: {fontSize: 13, lineHeight: 18},
  position: {fontSize: 15, textAlign: 'right', fontVariant: ['tabular-nums']},
  content: {...pageColumn, paddingHorizontal: 16, paddingTop: 8, gap: 28},
  buttons: {gap: 12},
  // The icon points onward, after the words.
  main: {minHeight: 54, flexDirection: 'row-reverse'},
  mainText: {fontSize: 18, lineHeight: 25, fontWeight: '600'},
})
