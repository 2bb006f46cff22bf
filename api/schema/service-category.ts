/** The fixed first tab of every service offer. It holds all services and is no category of its own. */
export const FEATURED_CATEGORY = '精选'
export const MAX_SERVICE_CATEGORIES = 30
export const MAX_SERVICES_MOVED_AT_ONCE = 100

/** Why a text can't become one more category beside the given ones. */
export function newCategoryError(text: string, categories: string[]): string | undefined {
  const name = text.trim()
  if (!name || name.length > 16 || /[\r\n]/.test(name)) return '分类名称需为 1～16 个字'
  const taken = [FEATURED_CATEGORY, ...categories].map((category) => category.toLowerCase())
  if (taken.includes(name.toLowerCase())) return '该分类已存在'
  if (categories.length >= MAX_SERVICE_CATEGORIES) return `最多添加 ${MAX_SERVICE_CATEGORIES} 个分类`
}
