/*
 * Steps through a fixed sequence of pictures, with a stepper above and a main button below the
 * current one. The only state is the current step; the content, the counter, the button and the
 * tones of the stepper all derive from it. Both ways of moving, a tap on the stepper and a press
 * of a button, go through show. The order of the steps and the button's words come from
 * flow-steps, so this code holds just the layout and the picture for each step.
 */
import {type ComponentType, useRef, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {PublishSecondary} from '@/shell/controls/publish-buttons'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {type, useAppTheme} from '@/shell/theme'
import {ExploreStep} from './explore-step'
import {type FlowStep, flowSteps, nextStep, positionOf} from './flow-steps'
import {AcceptedStep, DetailStep, OwnerStep, PublishStep, SuccessStep} from './task-steps'

/**
 * The Record type demands a component for every FlowStep, so a step added to flowSteps does not
 * compile until it has its picture here.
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
  const page = useRef<ScrollView>(null)
  // The first entry of flowSteps, so the counter opens at 1 / 6.
  const [step, setStep] = useState<FlowStep>('publish')
  // The capital letter matters: JSX would take a lower-case name for a built-in element. Another
  // step means another component, so the old picture is unmounted.
  const Content = contents[step]
  const {next, label, icon} = nextStep(step)

  function show(chosen: FlowStep) {
    setStep(chosen)
    // The same ScrollView stays mounted through all steps and would keep its offset, so a new step
    // could open halfway down. The jump is not animated because the content changes at the same
    // moment.
    page.current?.scrollTo({y: 0, animated: false})
  }

  return (
    <View style={[styles.screen, {paddingTop: top, backgroundColor: colors.background}]}>
      <View style={styles.bar}>
        <IconButton label="关闭设计预览" hitSlop={12} onPress={goBack}>
          <SymbolView name="xmark" size={22} tintColor={colors.text} />
        </IconButton>
        <View style={styles.brand}>
          <Text style={[styles.name, {color: colors.text}]}>Ruvelo</Text>
          <Text style={[styles.small, {color: colors.secondaryText}]}>设计预览</Text>
        </View>
        <Text style={[styles.position, {color: colors.secondaryText}]}>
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
            pressedOpacity={0.78}
          />
          {step === 'owner' && <PublishSecondary label="从头查看" press={() => show('publish')} />}
        </View>
      </ScrollView>
    </View>
  )
}

type FlowStepperProps = {current: FlowStep; onSelect: (step: FlowStep) => void}

function FlowStepper({current, onSelect}: FlowStepperProps) {
  const {colors} = useAppTheme()
  const position = positionOf(current)
  const toneOf = (reached: boolean) => ({backgroundColor: reached ? colors.tint : colors.separator})
  return (
    <View accessibilityRole="tablist" style={styles.stepper}>
      {flowSteps.map(({key, label}, index) => (
        <Pressable
          key={key}
          accessibilityRole="tab"
          aria-selected={key === current}
          onPress={() => onSelect(key)}
          style={styles.column}
        >
          {index < flowSteps.length - 1 && <View style={[styles.line, toneOf(index < position)]} />}
          <View style={[styles.dot, toneOf(index <= position)]} />
          <CappedText
            largest={1.1}
            style={
              key === current
                ? [styles.current, {color: colors.text}]
                : [styles.label, {color: colors.tertiaryText}]
            }
          >
            {label}
          </CappedText>
        </Pressable>
      ))}
    </View>
  )
}

/**
 * The numbers of the stepper belong together. A column's padding of 6 and half of its dot put the
 * dot's centre at 12, and the line, 2 high from 11, has its centre there too. Change one and the
 * others must follow.
 */
const styles = StyleSheet.create({
  screen: {flex: 1},
  bar: {minHeight: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 10},
  brand: {flex: 1, alignItems: 'center'},
  name: type(18, '700'),
  small: type(13),
  // As wide as the button at the other end.
  position: {...type(15), width: 44, textAlign: 'right', fontVariant: ['tabular-nums']},
  content: {...pageColumn, paddingHorizontal: 16, paddingTop: 8, gap: 28},
  buttons: {gap: 12},
  // The icon points onward, after the words.
  main: {flexDirection: 'row-reverse'},
  stepper: {flexDirection: 'row'},
  column: {flex: 1, minHeight: 48, paddingTop: 6, alignItems: 'center', gap: 8},
  dot: {width: 12, height: 12, borderRadius: 6},
  // From the middle of this column to the middle of the next.
  line: {position: 'absolute', top: 11, left: '50%', width: '100%', height: 2},
  label: type(13, '500'),
  current: type(13, '700'),
})
