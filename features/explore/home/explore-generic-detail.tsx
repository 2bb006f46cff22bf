/*
 * Shows a simple detail page with picture, title, place, schedule and reward. It fetches nothing
 * itself: all it shows is read from the given card, and going back is left to the caller's
 * onClose.
 */
import {Image} from 'expo-image'
import {StyleSheet, Text} from 'react-native'
import type {ExploreCardItem} from '@/features/cards/waterfall/explore-card-item'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {type, useAppTheme} from '@/shell/theme'

/** The page of a campaign, made from its card alone. */
export function ExploreGenericDetail({task, onClose}: {task: ExploreCardItem; onClose: () => void}) {
  const {colors} = useAppTheme()
  // A card without a category gets a general page title. The reward line is left out when the
  // reward is missing or empty, so no blank line remains.
  return (
    <GlassScreen
      title={task.category ?? '内容详情'}
      onBack={onClose}
      topSpacing={24}
      contentContainerStyle={styles.content}
      showsVerticalScrollIndicator={false}
    >
      <Image source={task.image} contentFit="cover" style={styles.picture} />
      <Text style={[styles.title, {color: colors.text}]}>{task.title}</Text>
      <Text style={[styles.line, {color: colors.secondaryText}]}>{`${task.place} · ${task.schedule}`}</Text>
      {!!task.reward && <Text style={[styles.reward, {color: colors.text}]}>{task.reward}</Text>}
    </GlassScreen>
  )
}

const styles = StyleSheet.create({
  content: {paddingHorizontal: 16, gap: 14},
  picture: {width: '100%', height: 260, borderRadius: 18},
  title: type(28, '800'),
  line: type(15),
  reward: {fontSize: 25, fontWeight: '900'},
})
