/*
 * Gives the publisher the controls for an offer's services: adding, deleting, sorting into
 * categories and taking out of them. Two editors open over the list and report back through
 * `saveCategories` and `move`, which send the change, put the answer into the query cache and so
 * refresh what is shown. A failed change marks the offer's data as outdated and is thrown on, so
 * that the editor or action that began it can tell the user. The selected category belongs to the
 * parent and is changed through `onCategory`.
 */
import type {UseQueryResult} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {type ReactNode, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {
  deleteAbilityService,
  fetchAbility,
  fetchAbilityServices,
  manageAbilityServiceCategories,
  moveAbilityServices,
} from '@/api/abilities'
import {abilityQuery, abilityServicesQuery} from '@/api/queries/abilities'
import {changed, keep} from '@/api/queries/changed'
import {type Ability, type AbilityService, serviceCategoriesOf} from '@/api/schema/ability'
import {FEATURED_CATEGORY} from '@/api/schema/service-category'
import {discardHeld, sendOnce} from '@/api/send-once'
import {orFound} from '@/api/wire/or-found'
import {IconButton} from '@/shell/controls/icon-button'
import {TextButton} from '@/shell/controls/text-button'
import {useAction} from '@/shell/controls/use-action'
import {Plus} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {AbilityCategoryManager} from './ability-category-manager'
import {AbilityServiceCategorySheet} from './ability-service-category-sheet'
import {ServiceCard} from './service-card'
import {isInCategory, priceText, serviceEntry} from './service-entries'

type OwnServicesProps = {
  ability: Ability
  query: UseQueryResult<AbilityService[]>
  /**
   * The published part of what `query` holds, filtered by the parent. `query` itself serves for
   * the loading state.
   */
  services: AbilityService[]
  category: string
  onCategory: (category: string) => void
  categoryRow: (end: ReactNode) => ReactNode
}

/** Another phone may have changed the services or their categories, from which the editors start when they open again. */
function readAnew(error: unknown): never {
  // Not awaited, so the error reaches the caller without waiting for fresh data. The return type
  // `never` lets the `catch` calls below keep the type of the successful result.
  void changed('ability')
  throw error
}

/** How the publisher adds, sorts and deletes services. */
export function OwnServices(props: OwnServicesProps) {
  const {ability, query, services, category, onCategory, categoryRow} = props
  const {colors} = useAppTheme()
  const router = useRouter()
  const dashed = [styles.dashed, {borderColor: colors.tertiaryText}]
  // At most one editor is open. Each is mounted only while it is named here, so its draft or ticks
  // begin anew from the current props at every opening.
  const [editor, setEditor] = useState<'categories' | 'move'>()
  const ownCategories = ability.publication.serviceCategories ?? []
  // False for the featured tab unless the offer's own list names it. Only own categories can be
  // given services or preset for a new one, and the sheet for moving disappears if its category
  // leaves the list.
  const isOwnCategory = ownCategories.includes(category)
  // `isInCategory` works on entries, so each service is converted for the test, while the cards
  // keep the service itself for its id, title and duration.
  const shown = services.filter((service) => isInCategory(serviceEntry(service), category))

  // Serves both directions: the sheet passes ids to put into `target`, and taking out passes an
  // empty list with the one id in `removed`.
  async function move(serviceIds: string[], target: string, removed: string[] = []) {
    const all = await orFound(
      moveAbilityServices(ability.id, serviceIds, target, removed),
      () => fetchAbilityServices(ability.id),
      (found) =>
        found.every((service) => {
          // Tells whether the fetched services already show the change. One inside the target
          // fails if it was to be removed, one outside fails if it was to be added. With a to add
          // and b to remove, the result is true once a is in and b is out; services in neither
          // list pass either way.
          const isThere = serviceCategoriesOf(service).includes(target)
          return !(isThere ? removed : serviceIds).includes(service.id)
        }),
    ).catch(readAnew)
    void keep(abilityServicesQuery(ability.id), all, 'ability')
    // Comes after success only, because `readAnew` throws. The tab that received the services is
    // then the selected one.
    onCategory(target)
  }
  async function saveCategories(categories: string[], expected: string[]) {
    // Holds the offer's id so that changes to different offers are kept apart. `discardHeld` must
    // get the same name.
    const name = `categories ${ability.id}`
    // The starting list travels with the new one, so the two together make up the change. The
    // callback below takes both from its argument, not from the outer variables, and sends them
    // with the key it is given.
    const change = [categories, expected] as const
    const saved = await orFound(
      sendOnce(name, change, ([categories, expected], key) =>
        manageAbilityServiceCategories(ability.id, categories, expected, key),
      ),
      () => fetchAbility(ability.id),
      ({publication}) => publication.serviceCategories?.join('\n') === categories.join('\n'),
    ).catch(readAnew)
    // Skipped when the save fails, as the error is thrown before this line.
    discardHeld(name)
    void keep(abilityQuery(ability.id), saved, 'ability')
  }
  // `row` equals the id of the service being worked on, so only its card shows the progress label,
  // while `busy` disables the button on all cards.
  const takeOut = useAction('移出失败', (serviceId: string) => move([], category, [serviceId]))
  const remove = useAction('删除失败', async (serviceId: string) => {
    await deleteAbilityService(serviceId)
    // Awaited, unlike in `readAnew`, so the action isn't over until this has settled as well.
    await changed('ability')
  })
  // Deletes nothing by itself; the action runs only from the dialog's destructive button.
  const askToRemove = ({id, title}: AbilityService) =>
    showDialog('删除服务？', `“${title}”删除后将不再展示。`, [
      {text: '取消', style: 'cancel'},
      {text: '删除', style: 'destructive', onPress: () => void remove.run(id)},
    ])
  // Spreading an undefined preset adds nothing, so the route then gets the id alone and no empty
  // category.
  const addService = (preset?: string) =>
    router.push({
      pathname: '/abilities/manage/[id]/service',
      params: {id: ability.id, ...(preset && {category: preset})},
    })

  return (
    <>
      <View style={styles.heading}>
        <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
          服务
        </Text>
        <TextButton
          label="＋ 新增服务"
          onPress={() => addService(isOwnCategory ? category : undefined)}
          style={styles.action}
        />
      </View>
      {categoryRow(
        <IconButton label="管理分类" onPress={() => setEditor('categories')} style={dashed}>
          <Plus size={20} color={colors.text} />
        </IconButton>,
      )}
      <ListState query={query}>
        {() => (
          <View style={styles.cards}>
            {shown.map((service) => (
              <ServiceCard
                key={service.id}
                title={service.title}
                time={service.duration}
                price={priceText({amount: service.amount})}
              >
                <View style={styles.actions}>
                  {category !== FEATURED_CATEGORY && (
                    <TextButton
                      label={takeOut.row === service.id ? '移出中…' : '移出'}
                      accessibilityLabel={`移出${service.title}`}
                      disabled={takeOut.busy}
                      onPress={() => takeOut.run(service.id)}
                      style={[styles.action, dashed]}
                    />
                  )}
                  <TextButton
                    label={remove.row === service.id ? '删除中…' : '删除'}
                    accessibilityLabel={`删除${service.title}`}
                    color={colors.destructiveText}
                    disabled={remove.busy}
                    onPress={() => askToRemove(service)}
                    style={styles.action}
                  />
                </View>
              </ServiceCard>
            ))}
            <Text style={[type(15), styles.count, {color: colors.secondaryText}]}>
              {shown.length
                ? `${shown.length}项服务`
                : category === FEATURED_CATEGORY
                  ? '还没有服务，点击右上角新增'
                  : '该分类暂无服务'}
            </Text>
            {isOwnCategory && (
              <TextButton
                label="＋ 添加服务"
                accessibilityLabel="添加服务到当前分类"
                disabled={query.isFetching}
                onPress={() => setEditor('move')}
                style={[styles.action, dashed]}
              />
            )}
          </View>
        )}
      </ListState>
      {editor === 'categories' && (
        <AbilityCategoryManager
          categories={ownCategories}
          onSave={saveCategories}
          close={() => setEditor(undefined)}
        />
      )}
      {editor === 'move' && isOwnCategory && (
        <AbilityServiceCategorySheet
          services={services}
          category={category}
          onSave={move}
          onCreate={() => {
            // Closes the sheet before leaving; otherwise `editor` would still be 'move' and the
            // sheet would stay rendered over the new page or on return.
            setEditor(undefined)
            addService(category)
          }}
          close={() => setEditor(undefined)}
        />
      )}
    </>
  )
}

/**
 * `dashed` holds no colour, as that depends on the theme and is added inside the component.
 */
const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 24,
    paddingRight: 12,
  },
  cards: {paddingHorizontal: 24, gap: 12},
  count: {textAlign: 'center', paddingVertical: 4},
  actions: {gap: 6},
  action: {minWidth: 72, paddingHorizontal: 12},
  dashed: {borderWidth: 1, borderStyle: 'dashed', borderRadius: radii.round},
})
