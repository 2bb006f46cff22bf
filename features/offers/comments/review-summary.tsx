/*
 * Shows the score and the written summary of an offer's comments, with a line telling how the
 * summary was made. The state of the query decides between a spinner, a notice and the summary
 * itself, and the loaded data is then spread into the line at the bottom.
 */
import {useQuery} from '@tanstack/react-query'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {abilityReviewSummaryQuery} from '@/api/queries/abilities'
import type {AbilityReviewSummary} from '@/api/schema/ability-comment'
import {StarSolid} from '@/shell/icons/glyphs'
import {numeralFont, type, typography, useAppTheme} from '@/shell/theme'

/**
 * The keys are the letters drawn, from left to right in this order, and the values are their
 * backgrounds.
 */
const badges = {A: '#7770D8', I: '#9C62D0', '·': '#55656F'}

/** What all comments on an offer come to. */
export function ReviewSummary({abilityId}: {abilityId: string}) {
  const {colors} = useAppTheme()
  const {data, isPending, isError} = useQuery(abilityReviewSummaryQuery(abilityId))
  if (isPending) return <ActivityIndicator accessibilityLabel="正在加载" color={colors.tertiaryText} />
  // A summary text is enough to show the result. Without one, `ai_service` still counts, and `ai`
  // counts if there are reviews. The error is looked at just when there is nothing to show, so
  // data from an earlier load stays on screen when a later one fails.
  if (!data || !(data.summary || data.source === 'ai_service' || (data.source === 'ai' && data.hasReviews)))
    return (
      <Text style={[typography.body, {color: colors.secondaryText}]}>
        {isError ? 'AI 总结暂时不可用，请稍后重试。' : '评论积累后将由 AI 根据真实评论生成总结。'}
      </Text>
    )
  return (
    <View style={styles.summary}>
      <View style={styles.score}>
        <Text style={[styles.number, {color: colors.text}]}>{data.score.toFixed(1)}</Text>
        <StarSolid size={24} color="#FFC107" />
      </View>
      {!!data.summary && (
        <Text selectable style={[typography.bodyLarge, {color: colors.text}]}>
          {data.summary}
        </Text>
      )}
      <Author {...data} />
    </View>
  )
}

function Author({source, hasReviews}: AbilityReviewSummary) {
  const {colors} = useAppTheme()
  // `ai_service` gets the same words but no badges; other sources get the second wording.
  const isOfReviews = source === 'ai' && hasReviews
  return (
    <View style={styles.author}>
      {isOfReviews && (
        <View accessible={false} style={styles.badges}>
          {Object.entries(badges).map(([letter, backgroundColor]) => (
            <View key={letter} style={[styles.badge, {backgroundColor, borderColor: colors.background}]}>
              <Text allowFontScaling={false} style={styles.letter}>
                {letter}
              </Text>
            </View>
          ))}
        </View>
      )}
      <Text style={[type(14), {color: colors.secondaryText}]}>
        {isOfReviews || source === 'ai_service' ? '由 AI 总结' : '由 AI 生成'}
      </Text>
    </View>
  )
}

/**
 * A badge moves 6 to the left over the one before it, and the row's padding of 6 makes up for the
 * first: three badges of 24 take 60.
 */
const styles = StyleSheet.create({
  summary: {gap: 8},
  score: {flexDirection: 'row', alignItems: 'center', gap: 8},
  number: {...numeralFont.bold, fontSize: 44, lineHeight: 50},
  author: {flexDirection: 'row', alignItems: 'center', gap: 8},
  badges: {flexDirection: 'row', paddingLeft: 6},
  badge: {
    width: 24,
    height: 24,
    marginLeft: -6,
    borderRadius: 12,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  letter: {fontSize: 11, lineHeight: 14, fontWeight: '700', color: '#FFFFFF'},
})
