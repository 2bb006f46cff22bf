/*
 * Edits the kinds of work one takes on and the area one serves. Only the changes are kept in
 * state, laid over the machinery as it was last read, so untouched fields follow the query. Saving
 * applies these changes to the machinery that changeMachinery hands in, and the screen closes
 * afterwards if nothing was changed in between.
 */
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {changeMachinery, noMachinery, useMyMachinery} from '@/api/queries/machinery'
import {serviceItemsOf} from '@/api/schema/machinery'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {ListState} from '@/shell/lists/list-state'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {useLeaveEdited} from '@/shell/windows/ask-to-give-up'
import {type EditedItems, itemsWith, ServiceItemsField} from './service-items-field'

/** What work one takes on with one's machines, and where. */
export function ServiceCapabilitiesScreen() {
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  const {query, machinery} = useMyMachinery()
  // Stands in until the machinery is read, and also when there is none, so the fields below need
  // no checks of their own.
  const known = machinery ?? noMachinery
  // What another phone saves meanwhile shows until one has changed it here.
  const [edited, setEdited] = useState<EditedItems & {area?: string}>({})
  const save = useAction(
    '保存失败',
    async () => {
      // The changes are applied to the value given here and not to the one on the screen, so
      // fields that were not touched keep what is saved.
      await changeMachinery((saved) => {
        const before = saved ?? noMachinery
        const serviceItems = itemsWith(edited, serviceItemsOf(before)).join('、')
        // An area that was never touched is undefined and leaves the saved one in place. One that
        // was cleared is an empty string, which the ?? operator lets through, so the area really
        // is emptied.
        return {...before, serviceItems, serviceArea: edited.area?.trim() ?? before.serviceArea}
      })
      // Each change makes a new object, so the identity check below tells whether the saved edits
      // are still the current ones.
      return edited
    },
    // What was changed meanwhile is not saved yet.
    (saved) => saved === edited && goBack(),
  )
  // Tests for undefined and not for emptiness, so a cleared area counts as an edit. Typing the old
  // text back still counts as one too, because nothing is compared with the saved value.
  const isEdited = Object.values(edited).some((value) => value !== undefined)
  // Leaving also depends on whether a save is running, not only on the edits.
  const leave = useLeaveEdited(isEdited, save.busy, goBack)

  const card = [styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]
  return (
    <GlassScreen
      backAccessibilityLabel="返回"
      title="服务能力"
      onBack={leave}
      backgroundColor={colors.elevated}
      contentContainerStyle={styles.content}
    >
      <View style={styles.words}>
        <Text role="heading" style={[type(24, '700'), {color: colors.text}]}>
          服务能力
        </Text>
        <Text style={[typography.body, {color: colors.secondaryText}]}>
          告诉别人你能做什么、通常服务哪里。保存后会同步到你的农机档案。
        </Text>
      </View>
      <ListState query={query}>
        {() => (
          <>
            <View style={card}>
              <Text style={[type(17, '700'), {color: colors.text}]}>可接活类型</Text>
              <ServiceItemsField
                before={serviceItemsOf(known)}
                edited={edited}
                onChange={(changes) => setEdited({...edited, ...changes})}
                placeholder="添加其他服务"
                addLabel="添加服务类型"
                maxLength={16}
              />
            </View>
            <View style={card}>
              <Field
                label="服务范围"
                placeholder="例如：昔阳县及周边 20 公里"
                maxLength={200}
                value={edited.area ?? known.serviceArea}
                change={(area) => setEdited({...edited, area})}
              />
              <Text style={[type(14), {color: colors.secondaryText}]}>可以填写乡镇、县城或大致距离</Text>
            </View>
            <Button label="保存服务能力" busy={save.busy} onPress={() => void save.run()} />
          </>
        )}
      </ListState>
    </GlassScreen>
  )
}

/**
 * The shared column comes first, so the padding and the gap given here win over its own.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 16},
  words: {gap: 6, paddingTop: 8},
  card: {gap: 12, padding: 16, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
})
