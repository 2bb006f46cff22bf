/*
 * Decides who may see and manage an ability and its services, and keeps the category lists on both
 * sides in step. An ability holds the list of categories it offers, and a service holds the names
 * it is sorted into. Category edits run through one helper that stores the ability's new list and
 * takes dropped names off its services. The category methods take an ability already loaded and do
 * not check who is asking, so callers get it from `own` first.
 */
import {z} from 'zod'
import {
  type Ability,
  abilitySchema,
  type AbilityService,
  abilityServiceSchema,
  serviceCategoriesOf,
} from '@/api/schema/ability'
import {MAX_SERVICES_MOVED_AT_ONCE, newCategoryError} from '@/api/schema/service-category'
import type {Account} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'

/** The phone number is for the platform; neighbours write in the app. */
const storedAbilitySchema = abilitySchema.extend({phone: z.string().optional()})
export type StoredAbility = z.infer<typeof storedAbilitySchema>

export const openAbilities = (records: Records) => records.collection('abilities', storedAbilitySchema)
export const openAbilityServices = (records: Records) =>
  records.collection('ability-services', abilityServiceSchema)

/** What somebody said while writing it stays here as well: it may name a phone number that no card shows. */
export const publicAbility = ({voiceAudioUrl, ...ability}: StoredAbility): Ability =>
  abilitySchema.parse(ability)

/**
 * An ability stored without a category list counts as having none.
 */
export const categoriesOf = ({publication}: StoredAbility) => publication.serviceCategories ?? []

export function createAbilityRules(records: Records) {
  const abilities = openAbilities(records)
  const services = openAbilityServices(records)
  const servicesOf = (abilityId: string) => services.newest((service) => service.abilityId === abilityId)

  function visible(user: Account, id: string) {
    const ability = found(abilities.get(id), '没有找到这项服务，它可能已被删除。')
    // The publisher still sees an unpublished ability; to others it answers 404.
    if (ability.status === 'unpublished' && ability.publisherId !== user.id) refuse(404, '这项服务已下架。')
    return ability
  }

  function own(user: Account, id: string) {
    // Going through `visible` first means a stranger gets 404 for an unpublished ability, and 403
    // only for one that they can see anyway.
    const ability = visible(user, id)
    if (ability.publisherId !== user.id) refuse(403, '只有发布人可以管理这项服务。')
    return ability
  }

  function ownService(user: Account, id: string) {
    const service = found(services.get(id), '这项服务已被删除，请刷新后查看。')
    own(user, service.abilityId)
    return service
  }

  // Clears the single `category`, so after a write the list alone says where the service belongs.
  const sortInto = (service: AbilityService, categories: string[]) =>
    services.put({...service, categories, category: undefined})

  // With the old list [a, b] and the new list [b, c], `removed` is [a], and a service in [a, b] is
  // left in [b]. A renamed category counts as one removed and one added, so its services drop out
  // of it.
  function setCategories(ability: StoredAbility, serviceCategories: string[]) {
    const removed = categoriesOf(ability).filter((category) => !serviceCategories.includes(category))
    for (const service of servicesOf(ability.id)) {
      const before = serviceCategoriesOf(service)
      const left = before.filter((category) => !removed.includes(category))
      // Services that lose nothing are not written again.
      if (left.length < before.length) sortInto(service, left)
    }
    return abilities.put({...ability, publication: {...ability.publication, serviceCategories}})
  }

  return {
    abilities,
    services,
    servicesOf,
    visible,
    own,
    ownService,

    addCategory(ability: StoredAbility, name: string) {
      const categories = categoriesOf(ability)
      const error = newCategoryError(name, categories)
      if (error) refuse(400, error)
      return setCategories(ability, [...categories, name.trim()])
    },

    /** Somebody who edits an old list would undo what another phone has changed since. */
    replaceCategories(ability: StoredAbility, names: string[], expected: string[]) {
      // The comparison minds the order too: the same names in another order are refused.
      if (JSON.stringify(expected) !== JSON.stringify(categoriesOf(ability)))
        refuse(409, '分类刚刚在别处改动过，请关闭后重新打开再修改。')
      const categories = names.map((name) => name.trim())
      for (const [index, name] of categories.entries()) {
        // A name is checked against those before it only, so it never meets itself: the third is
        // compared with the first two.
        const error = newCategoryError(name, categories.slice(0, index))
        if (error) refuse(400, error)
      }
      return setCategories(ability, categories)
    },

    knownCategories(ability: StoredAbility, names: string[]) {
      if (names.some((name) => !categoriesOf(ability).includes(name)))
        refuse(409, '所选分类已不可用，请重新选择。')
      return [...new Set(names)]
    },

    moveServices(ability: StoredAbility, category: string, added: string[], removed: string[]) {
      if (added.length + removed.length > MAX_SERVICES_MOVED_AT_ONCE)
        refuse(400, `每次最多移入 ${MAX_SERVICES_MOVED_AT_ONCE} 项服务`)
      // Only moving in needs the category to exist; services can still be taken out of one that is
      // gone.
      if (added.length && !categoriesOf(ability).includes(category))
        refuse(409, '这个分类已被删除，请刷新后重新选择。')
      // A service of another ability is answered like a missing one.
      const serviceOf = (id: string) => {
        const service = services.get(id)
        if (service?.abilityId !== ability.id) refuse(404, '有服务已被删除，请刷新后重试。')
        return service
      }
      // Removals are written before the added services are looked up, so an id in both lists ends
      // up in the category.
      for (const service of removed.map(serviceOf)) {
        const left = serviceCategoriesOf(service).filter((name) => name !== category)
        sortInto(service, left)
      }
      for (const service of added.map(serviceOf))
        sortInto(service, [...new Set([...serviceCategoriesOf(service), category])])
    },
  }
}
