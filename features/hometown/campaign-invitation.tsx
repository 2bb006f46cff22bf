/*
 * Opens the campaign form with a picture and a white panel that overlaps its lower edge, holding
 * the pitch and three short promises. All of it is fixed content without props or state. The
 * colours are taken from the light theme once, at module load, so they do not change with the
 * scheme.
 */
import {Image} from 'expo-image'
import {StyleSheet, Text, View} from 'react-native'
import village from '@/assets/images/hometown-campaign.jpg'
import {SymbolView} from '@/shell/icons/symbol-view'
import {colors} from '@/shell/theme'
import {hometownColors} from './hometown-colors'

/**
 * Titles serve as React keys and must differ. The line break in each detail splits it into two
 * short lines that fit a third of the panel.
 */
const values = [
  {icon: 'checkmark.seal.fill', title: '真实参与', detail: '简单任务\n真实有效'},
  {icon: 'person.2.fill', title: '村村受益', detail: '定向投放\n精准触达'},
  {icon: 'shield.checkered', title: '公开透明', detail: '进度可见\n成果可查'},
]

/** The picture is a sunny one in both schemes, and so is the panel on it. */
const {accent} = hometownColors.light.violet
/**
 * The later key wins in the spread, so the text colour is the theme's and only the secondary one
 * is replaced. These constants must stand above the styles, which read them as soon as the module
 * loads.
 */
const {text, secondaryText} = {...colors.light, secondaryText: '#4B5563'}

export function CampaignInvitation() {
  return (
    <View>
      <Image source={village} contentFit="cover" contentPosition={{top: '60%'}} style={styles.picture} />
      <View style={styles.panel}>
        <Text style={styles.eyebrow}>助农增收 · 真实参与 · 公开透明</Text>
        <Text role="heading" style={styles.title}>
          发起助农推广任务包
        </Text>
        <Text style={styles.detail}>你的心意，让更多乡亲看见好物，收获更多收入</Text>
        <View style={styles.values}>
          {values.map((value) => (
            <View key={value.title} style={styles.value}>
              <SymbolView name={value.icon} size={20} tintColor={accent} />
              <View style={styles.valueWords}>
                <Text style={styles.valueTitle}>{value.title}</Text>
                <Text style={styles.valueDetail}>{value.detail}</Text>
              </View>
            </View>
          ))}
        </View>
      </View>
    </View>
  )
}

/**
 * The negative margin pulls the panel up over the picture, leaving 240 - 44 = 196 points of it
 * uncovered.
 */
const styles = StyleSheet.create({
  picture: {width: '100%', height: 240},
  panel: {
    marginTop: -44,
    marginHorizontal: 12,
    borderRadius: 22,
    padding: 16,
    gap: 6,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 6px 24px rgba(29, 23, 51, 0.12)',
  },
  eyebrow: {fontSize: 13, lineHeight: 19, fontWeight: '600', color: accent},
  title: {fontSize: 24, lineHeight: 32, fontWeight: '700', color: text},
  detail: {fontSize: 14, lineHeight: 21, color: secondaryText},
  values: {flexDirection: 'row', gap: 6, marginTop: 8},
  value: {flex: 1, flexDirection: 'row', gap: 5},
  valueWords: {flex: 1, gap: 2},
  valueTitle: {fontSize: 14, lineHeight: 20, fontWeight: '600', color: text},
  valueDetail: {fontSize: 12, lineHeight: 17, color: secondaryText},
})
