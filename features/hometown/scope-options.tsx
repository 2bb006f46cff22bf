/*
 * Draws one card in which a scope is picked from a list and regions are typed as free text. It
 * keeps no state: both values come in through `choices`, and a tap or a keystroke goes out through
 * `onChange` as an object with only the changed field. The caller has to merge that object and
 * pass the result back, or neither the tick nor the text follows.
 */
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {typography, useAppTheme} from '@/shell/theme'
import {type CampaignChoices, scopeOptions} from './campaign-choices'
import {CampaignCard} from './campaign-section'
import {Choice} from './choice'
import {hometownColors} from './hometown-colors'

/**
 * A change such as {regions: '河南'} carries no `scope`, so a caller that put it in place of its
 * whole state would lose the scope.
 */
type ScopeOptionsProps = {choices: CampaignChoices; onChange: (changes: Partial<CampaignChoices>) => void}

/**
 * The name of an option is its key, the value sent out and its visible title at once, so two
 * options must not share a name. A `scope` that equals none of them leaves the group without a
 * tick.
 */
export function ScopeOptions({choices: {scope, regions}, onChange}: ScopeOptionsProps) {
  const {colors, scheme} = useAppTheme()
  const {accent} = hometownColors[scheme].violet
  return (
    <CampaignCard>
      <View role="radiogroup" style={styles.options}>
        {scopeOptions.map(({name, detail, icon}) => (
          <Choice
            key={name}
            label={`${name}，${detail}`}
            selected={name === scope}
            onPress={() => onChange({scope: name})}
            style={styles.option}
          >
            <SymbolView name={icon} size={21} tintColor={name === scope ? accent : colors.secondaryText} />
            <View style={styles.words}>
              <Text style={[typography.cardTitle, {color: colors.text}]}>{name}</Text>
              <Text style={[styles.detail, {color: colors.secondaryText}]}>{detail}</Text>
            </View>
            {name === scope && <Text style={[styles.mark, {color: accent}]}>✓</Text>}
          </Choice>
        ))}
      </View>
      <TextInput
        accessibilityLabel="投放地区"
        value={regions}
        onChangeText={(typed) => onChange({regions: typed})}
        placeholder="输入投放地区"
        placeholderTextColor={colors.secondaryText}
        style={[
          styles.input,
          {color: colors.text, backgroundColor: colors.elevated, borderColor: colors.separator},
        ]}
      />
      <Text style={[typography.body, {color: colors.secondaryText}]}>
        已选地区：<Text style={[styles.regions, {color: colors.text}]}>{regions}</Text> 等地区
      </Text>
    </CampaignCard>
  )
}

const styles = StyleSheet.create({
  options: {gap: 8},
  option: {flexDirection: 'row', gap: 12, paddingHorizontal: 14, paddingVertical: 9},
  words: {flex: 1},
  detail: {fontSize: 14, lineHeight: 20},
  mark: {fontSize: 20, lineHeight: 26, fontWeight: '700'},
  input: {minHeight: 50, borderWidth: 1, borderRadius: 14, paddingHorizontal: 14, fontSize: 17},
  regions: {fontWeight: '700'},
})
