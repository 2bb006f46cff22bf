/*
 * Shows a rating as five small stars with the figure and the review count beside it, or a plain
 * "no rating" state. Both states hang on one derived score, and the whole row is read out as a
 * single label.
 */
import {StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {type, useAppTheme} from '@/shell/theme'

const AMBER = '#F5A623'

type ServiceRatingProps = {rating?: number | null; reviewCount?: number}

/** What customers gave somebody's work, of five stars. */
export function ServiceRating({rating, reviewCount = 0}: ServiceRatingProps) {
  const {colors} = useAppTheme()
  // Zero stands for "not rated": a null, zero or negative rating ends here, and so does 4.8 with
  // no reviews. Stars round to whole ones while the text keeps a decimal, so 4.4 fills four stars
  // beside "4.4".
  const score = rating && rating > 0 && reviewCount > 0 ? rating : 0
  return (
    <View
      accessible
      accessibilityLabel={score ? `服务评分${score.toFixed(1)}分，共${reviewCount}条评价` : '暂无服务评分'}
      style={styles.row}
    >
      <View style={styles.stars}>
        {[1, 2, 3, 4, 5].map((star) => (
          <SymbolView
            key={star}
            name={star <= Math.round(score) ? 'star.fill' : 'star'}
            size={14}
            tintColor={score ? AMBER : colors.tertiaryText}
          />
        ))}
      </View>
      <Text selectable style={[styles.text, {color: score ? colors.text : colors.secondaryText}]}>
        {score ? `${score.toFixed(1)} · ${reviewCount}条` : '暂无评分'}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 6},
  stars: {flexDirection: 'row', gap: 1},
  text: {...type(13), flexShrink: 1, fontVariant: ['tabular-nums']},
})
