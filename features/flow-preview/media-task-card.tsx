/*
 * Shows the sample task as a picture card, with the kind and distance at the top and the request,
 * place, time and reward at the bottom. A gradient darkens the lower part of the picture so that
 * the white words stay readable. The colours are fixed instead of coming from the theme, because
 * the picture is the same in both schemes.
 */
import {ImageBackground} from 'expo-image'
import {LinearGradient} from 'expo-linear-gradient'
import {StyleSheet, Text, View} from 'react-native'
import neighbours from '@/assets/images/nearby-jobs-background.png'
import {ArrowUpRight} from '@/shell/icons/glyphs'
import {numeralFont} from '@/shell/theme'
import {sampleTask} from './sample-task'

/**
 * Read once as the module loads, which is enough because the sample is a constant.
 */
const {request, pickup, deadline, reward, distance} = sampleTask

export function MediaTaskCard() {
  return (
    <ImageBackground source={neighbours} contentFit="cover" style={styles.card}>
      <LinearGradient colors={['transparent', 'rgba(12, 16, 24, 0.88)']} style={styles.shade} />
      <View style={styles.row}>
        <Text style={[styles.pill, styles.kind]}>任务 · 急赏</Text>
        <Text style={[styles.pill, styles.kind]}>{distance}</Text>
      </View>
      <View style={styles.words}>
        <Text style={styles.title}>{request}</Text>
        <Text style={styles.line}>{`${pickup} · ${deadline}`}</Text>
        <View style={styles.row}>
          <Text style={[numeralFont.bold, styles.reward]}>{reward}</Text>
          <View style={[styles.pill, styles.accept]}>
            <Text style={styles.acceptText}>接单</Text>
            <ArrowUpRight size={17} color="#111827" />
          </View>
        </View>
      </View>
    </ImageBackground>
  )
}

/**
 * The shade is positioned absolutely, so space-between parts only the top row and the words. It
 * begins 30% down, about 86 of the 286 points, and must stay the first child to be painted beneath
 * the text.
 */
const styles = StyleSheet.create({
  card: {height: 286, borderRadius: 22, overflow: 'hidden', padding: 16, justifyContent: 'space-between'},
  shade: {position: 'absolute', top: '30%', left: 0, right: 0, bottom: 0},
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  pill: {borderRadius: 18, overflow: 'hidden', paddingHorizontal: 12, paddingVertical: 5},
  kind: {
    fontSize: 14,
    lineHeight: 20,
    fontWeight: '600',
    color: '#FFFFFF',
    backgroundColor: 'rgba(12, 16, 24, 0.58)',
  },
  words: {gap: 3},
  title: {fontSize: 21, lineHeight: 29, fontWeight: '700', color: '#FFFFFF'},
  line: {fontSize: 15, lineHeight: 21, color: '#E5E7EB'},
  reward: {fontSize: 32, lineHeight: 40, color: '#FFFFFF'},
  accept: {flexDirection: 'row', alignItems: 'center', gap: 4, backgroundColor: '#FFFFFF'},
  acceptText: {fontSize: 16, lineHeight: 23, fontWeight: '600', color: '#111827'},
})
