/*
 * Builds four sample service offers in the shape of ordinary explore cards. A small helper fills
 * in what the samples share and derives the rest from the ability data, so each entry states just
 * its title, reward, pictures and ability. The result is a constant list, made once when the
 * module loads.
 */
import pianoPhoto from '@/assets/images/offer-piano.jpg'
import recruitPhoto from '@/assets/images/offer-recruit.jpg'
import repairPhoto from '@/assets/images/offer-repair.jpg'
import tractorPhoto from '@/assets/images/offer-tractor.jpg'
import pianoProvider from '@/assets/images/provider-piano.jpg'
import recruitProvider from '@/assets/images/provider-recruit.jpg'
import repairProvider from '@/assets/images/provider-repair.jpg'
import tractorProvider from '@/assets/images/provider-tractor.jpg'
import type {ExploreAbilityInfo, ExploreCardItem} from '@/features/cards/waterfall/explore-card-item'
import type {Picture} from '@/features/media/view/task-media'

/**
 * The id comes from the ability's kind, so each sample needs a kind of its own: "piano" gives
 * "example-ability-piano". The place line is built from the name and the schedule repeats the
 * subtitle. The reward is not derived from price and priceUnit, so a new price must be entered in
 * both places. No entityType is set.
 */
const example = (
  title: string,
  reward: string,
  image: Picture,
  publisherAvatar: Picture,
  ability: ExploreAbilityInfo,
): ExploreCardItem => ({
  id: `example-ability-${ability.kind}`,
  title,
  place: `附近 · ${ability.name}`,
  schedule: ability.subtitle,
  distance: '附近',
  reward,
  likes: 0,
  badge: '能力示例',
  image,
  route: '/tasks',
  publisherAvatar,
  ability,
})

/** What a service offer can look like, for people who have none yet. Ready for later: no screen shows them. */
export const exampleAbilities: ExploreCardItem[] = [
  example('教钢琴', '¥120 / 节起', pianoPhoto, pianoProvider, {
    kind: 'piano',
    name: '林老师',
    experience: '音乐教育 · 5年经验',
    subtitle: '儿童启蒙 · 一对一 · 可上门',
    price: '¥120',
    priceUnit: '/节起',
    description:
      '教孩子从认键盘开始学琴，每节约四十五分钟，可以上门。上课时间和学费先在聊天里说好，再定第一节课。',
  }),
  example('空调清洗维修', '¥50起', repairPhoto, repairProvider, {
    kind: 'repair',
    name: '周师傅',
    experience: '家电维修 · 8年经验',
    subtitle: '今日可上门',
    price: '¥50',
    priceUnit: '起',
    description:
      '清洗挂机和柜机，不制冷、漏水、有异响也能看。上门前先问清机型，换零件的价钱讲明白，您同意了再动手。',
  }),
  example('小店招晚班伙伴', '¥20 / 小时起', recruitPhoto, recruitProvider, {
    kind: 'recruit',
    name: '巷口咖啡',
    experience: '咖啡小店 · 店主',
    subtitle: '工作时间可商量',
    price: '¥20',
    priceUnit: '/小时起',
    description:
      '晚上帮忙点单、收拾桌子，没做过也不要紧，来了慢慢教。每小时二十元起，哪几天来、几点下班都可以商量。',
  }),
  example('耕地旋耕服务', '¥300起', tractorPhoto, tractorProvider, {
    kind: 'tractor',
    name: '程师傅',
    experience: '农机服务 · 10年经验',
    subtitle: '自带农机 · 时间可约',
    price: '¥300',
    priceUnit: '起',
    description:
      '自己带拖拉机和旋耕机，大块小块地都能去。按亩数和路远近算价，先看地再报价，农忙时请提前两三天约。',
  }),
]
