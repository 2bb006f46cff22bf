/**
 * Names each tab, and derives the type of tab keys.
 */
export const profileTabs = {
  posts: '我的动态',
  machinery: '农机档案',
  abilities: '能力集',
  fulfillment: '履约记录',
  team: '协作团队',
}
export type ProfileTab = keyof typeof profileTabs
