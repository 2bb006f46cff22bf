/*
 * Holds the choices for decorating a cover: stickers, colours and suggested phrases. The stickers
 * are written down once, in groups, and flattened into a single list. The lookup from id to icon
 * is derived from that list, so the two can't disagree about an icon.
 */
import type {CoverTemplate, StickerId} from '@/api/schema/publication'
import type {Glyph} from '@/shell/icons/glyph'
import {
  Apple,
  Bike,
  Box,
  Carrot,
  Cherry,
  ClipboardCheck,
  Coffee,
  Flower2,
  Hammer,
  HandHeart,
  Heart,
  House,
  Leaf,
  MapPin,
  Package,
  Paintbrush,
  Shovel,
  Sparkles,
  Sprout,
  Sun,
  Tractor,
  TreePine,
  Truck,
  Umbrella,
  Users,
  Utensils,
  Wheat,
  Wrench,
} from '@/shell/icons/glyphs'

/**
 * 'none' is a valid choice to store but has nothing to draw, so it needs neither a label nor an
 * icon.
 */
export type DrawnSticker = Exclude<StickerId, 'none'>
export type StickerCatalogEntry = {id: DrawnSticker; label: string; group: string; icon: Glyph}

/**
 * Copies the group's name into each entry, so the flat list still tells where a sticker belongs.
 * The tuple ['sprout', '幼苗', Sprout] under '田园' becomes {id: 'sprout', label: '幼苗', group: '田园',
 * icon: Sprout}.
 */
const group = (name: string, ...stickers: [DrawnSticker, string, Glyph][]): StickerCatalogEntry[] =>
  stickers.map(([id, label, icon]) => ({id, label, group: name, icon}))

/** In the order in which the cover editor offers them. */
export const stickerCatalog = [
  ...group(
    '田园',
    ['sprout', '幼苗', Sprout],
    ['wheat', '麦穗', Wheat],
    ['apple', '苹果', Apple],
    ['carrot', '胡萝卜', Carrot],
    ['cherry', '樱桃', Cherry],
    ['leaf', '叶子', Leaf],
    ['tractor', '农机', Tractor],
    ['shovel', '铲子', Shovel],
    ['tree', '树木', TreePine],
    ['flower', '花朵', Flower2],
  ),
  ...group(
    '服务',
    ['truck', '货车', Truck],
    ['box', '纸箱', Box],
    ['package', '包裹', Package],
    ['bike', '单车', Bike],
    ['wrench', '扳手', Wrench],
    ['hammer', '锤子', Hammer],
    ['paintbrush', '刷子', Paintbrush],
    ['clipboard', '清单', ClipboardCheck],
  ),
  ...group(
    '生活',
    ['house', '家园', House],
    ['coffee', '咖啡', Coffee],
    ['utensils', '餐具', Utensils],
    ['umbrella', '雨伞', Umbrella],
    ['sun', '太阳', Sun],
    ['pin', '地点', MapPin],
  ),
  ...group(
    '心意',
    ['heart', '爱心', Heart],
    ['handheart', '互助', HandHeart],
    ['users', '伙伴', Users],
    ['sparkles', '星光', Sparkles],
  ),
]

/**
 * Object.fromEntries forgets the exact keys, hence the cast. The compiler therefore doesn't check
 * that the catalog is complete: a new sticker id needs an entry above, or its icon is undefined
 * here. If an id is listed twice, the later icon wins.
 */
export const stickerIcons = Object.fromEntries(stickerCatalog.map(({id, icon}) => [id, icon])) as Record<
  DrawnSticker,
  Glyph
>

/** What the eyebrow, the sticker and the plates behind them can be coloured with. */
export const decorationColors = [
  '#FFFFFF',
  '#202827',
  '#287B64',
  '#306FA2',
  '#AD4267',
  '#E2B33A',
  '#865CAD',
  '#D16C40',
]

/** Suggested eyebrows. The first of each is the template's own, which its cards leave out. */
export const recommendedPhrases: Record<CoverTemplate, string[]> = {
  farm: ['田间好活', '一起忙秋收', '果园小帮手', '田间搭把手', '农事好伙伴'],
  transport: ['顺路搭把手', '邻里顺风车', '搬运找帮手', '顺路送一程', '跑腿小帮手'],
  repair: ['邻里好手艺', '生活小帮手', '修修补补', '一起搭把手', '家门口的活'],
  contract: ['认真做件大事', '农事好搭档', '一起把活做好', '乡邻好合作', '作业找伙伴'],
}
