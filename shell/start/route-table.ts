/*
 * Lists the app's pages as plain data: three groups of stack pages, and the tabs. A stack entry
 * joins a route's name and title to the options it opens with, mostly built from the few presets
 * at the top. The tab navigator makes a screen of each tab entry, the tab bar makes a button of
 * those with an icon, and the plain page finds its title here by name.
 */
import type {NativeStackNavigationOptions} from 'expo-router'
import {
  createNativeGlassSheetScreenOptions,
  nativeFormSheetScreenOptions,
  nativeModalScreenOptions,
  withoutHeader as bare,
} from './screen-presets'

type RouteEntry = {
  /**
   * The path by which expo-router knows the screen, with its parentheses and brackets. A different
   * spelling matches no screen. 'explore/[kind]/[id]' answers to /explore/land/7, with land as the
   * kind and 7 as the id.
   */
  name: string
  /**
   * Not unique: 发布 and 提交任务 each stand for several pages, so look an entry up by its name.
   */
  title: string
  /**
   * Left out, the page keeps what the navigator gives to its screens, as messages/ability-bookings
   * does.
   */
  options?: NativeStackNavigationOptions
  /** The colour that the page is pushed with, where it isn't the theme's. */
  background?: {light: string; dark: string}
}

/**
 * The presets from here on all begin with the bare one, so their pages have neither a header nor
 * its background unless an entry sets them again.
 */
const fade: NativeStackNavigationOptions = {...bare, animation: 'fade'}
/**
 * On iOS the full-screen gesture lets the swipe back begin anywhere on the page, not just at its
 * edge.
 */
const swipedAway: NativeStackNavigationOptions = {
  ...fade,
  gestureEnabled: true,
  fullScreenGestureEnabled: true,
}
/**
 * This stops the swipe of iOS. Android's back button is a matter of its own, which the option
 * doesn't touch.
 */
const unswiped: NativeStackNavigationOptions = {...bare, gestureEnabled: false}
/** A full-screen modal that only its own buttons close. */
const stage: NativeStackNavigationOptions = {...unswiped, presentation: 'fullScreenModal'}
/**
 * Both settings are needed to see the page beneath: transparentModal keeps that page drawn, and
 * the clear content style keeps this one's background from covering it.
 */
const overlay: NativeStackNavigationOptions = {
  ...bare,
  presentation: 'transparentModal',
  contentStyle: {backgroundColor: 'transparent'},
}
/**
 * A sideways drag has to move the map. Were either gesture on, the same drag could take the page
 * back.
 */
const landMap: NativeStackNavigationOptions = {...unswiped, fullScreenGestureEnabled: false}

/**
 * A list like the others, though it has one entry, so that the groups can be joined and handled
 * alike.
 */
export const signedOutRoutes: RouteEntry[] = [{name: 'login', title: '登录', options: bare}]

/**
 * '+not-found' is the name that expo-router keeps for the page shown when an address matches no
 * route.
 */
export const openRoutes: RouteEntry[] = [
  {name: 'help-feedback', title: '帮助与反馈', options: bare},
  {name: '+not-found', title: '页面不存在', options: bare},
]

/**
 * An entry's own keys must stand after the preset it spreads, since the later value wins. So
 * live/[id] is a stage that fades in, still without header or swipe, and live/tasks/[id] is a form
 * sheet that loses its header and opens at 0.72 of the height. The detents go from low to high,
 * and sheetInitialDetentIndex counts from zero: activity-comments opens at 0.62 and can be drawn
 * up to 0.9.
 */
export const signedInRoutes: RouteEntry[] = [
  {name: '(tabs)', title: 'Ruvelo', options: bare},
  {name: 'explore/[kind]/[id]', title: '详情', options: bare},
  {name: 'explore-region', title: '地区', options: fade},
  {name: 'explore-search', title: '搜索', options: bare},
  {name: 'explore-ai', title: '智能助手', options: bare},
  {name: 'favorites', title: '我的收藏', options: bare},
  {name: 'design-preview', title: '流程预览', options: {...bare, presentation: 'card'}},
  {name: 'hometown/[id]', title: '家乡活动', options: bare},
  {name: 'hometown/create', title: '发起家乡活动', options: bare},
  {name: 'hometown/submit', title: '提交任务', options: bare},
  {name: 'modal', title: '发布', options: nativeFormSheetScreenOptions},
  {name: 'examples', title: '更多例子', options: nativeModalScreenOptions},
  {name: 'publish-flow', title: '发布', options: stage},
  {name: 'cover-editor', title: '编辑封面', options: stage},
  {name: 'publish-glass-test', title: '发布', options: bare},
  {name: 'activity/[id]', title: '动态', options: swipedAway},
  {name: 'activity-immersive', title: '动态', options: swipedAway},
  {
    name: 'activity-comments',
    title: '评论',
    options: createNativeGlassSheetScreenOptions({
      headerShown: false,
      sheetAllowedDetents: [0.62, 0.9],
      sheetInitialDetentIndex: 0,
    }),
  },
  {name: 'activity-capture', title: '拍摄', options: stage},
  {name: 'activity-compose-type', title: '选择发布类型', options: {...overlay, animation: 'none'}},
  {name: 'activity-compose', title: '发布动态', options: stage},
  {name: 'media-library', title: '媒体库', options: bare},
  {name: 'live/create', title: '开始直播', options: stage},
  {name: 'live/[id]', title: '直播', options: {...stage, animation: 'fade'}},
  {name: 'live/host/[id]', title: '直播', options: {...stage, animation: 'fade'}},
  {name: 'live/host/[id]/end', title: '结束直播', options: bare},
  {name: 'live/assist/[id]', title: '助农任务', options: bare},
  {name: 'live/report/[id]', title: '直播报告', options: bare},
  {name: 'live/task-list/[id]', title: '助力任务', options: bare},
  {name: 'live/task-submit', title: '提交任务', options: bare},
  {
    name: 'live/tasks/[id]',
    title: '直播助农任务',
    options: {...nativeFormSheetScreenOptions, headerShown: false, sheetAllowedDetents: [0.72, 1]},
  },
  {
    name: 'messages/[id]',
    title: '聊天',
    options: {...bare, presentation: 'card', animation: 'slide_from_right'},
  },
  {name: 'messages/actions', title: '聊天设置', options: bare},
  {name: 'messages/search', title: '搜索聊天记录', options: bare},
  {name: 'messages/ability-bookings', title: '服务通知'},
  {name: 'messages/interactions', title: '互动消息', options: bare},
  {name: 'messages/service-notifications', title: '服务通知', options: bare},
  {name: 'messages/system-notifications', title: '系统通知', options: bare},
  {
    name: 'call/[id]',
    title: '通话',
    options: {...stage, animation: 'fade', contentStyle: {backgroundColor: '#000000'}},
  },
  {name: 'location-picker', title: '选择位置', options: stage},
  {name: 'abilities/index', title: '预约与报名管理', options: bare},
  {name: 'abilities/[id]', title: '服务详情', options: bare},
  {name: 'abilities/[id]/comments', title: '评论', options: bare},
  {name: 'abilities/[id]/gallery', title: '相册', options: bare},
  {name: 'abilities/[id]/other', title: '其他服务', options: bare},
  {name: 'abilities/[id]/team', title: '团队成员', options: bare},
  {name: 'abilities/manage/[id]', title: '管理服务', options: bare},
  {
    name: 'abilities/manage/[id]/service',
    title: '添加服务',
    options: {...stage, animation: 'slide_from_bottom'},
  },
  {name: 'ability-bookings/[id]', title: '预约详情', options: bare},
  {name: 'my-land', title: '我的地块', options: landMap},
  {name: 'land-map', title: '土地地图', options: landMap},
  {
    name: 'land-search',
    title: '搜索土地',
    options: {
      ...bare,
      headerTransparent: false,
      headerBlurEffect: undefined,
      animation: 'none',
    },
    background: {light: '#f5f5f7', dark: '#161618'},
  },
  {name: 'land-village', title: '我的村庄', options: bare},
  {name: 'team/[id]', title: '团队', options: bare},
  {name: 'team/[id]/tool/[tool]', title: '团队工具', options: bare},
  {name: 'team/[id]/workspace', title: '团队管理', options: bare},
  {name: 'profile/[id]', title: '个人主页', options: bare},
  {name: 'edit-profile', title: '编辑资料', options: bare},
  {name: 'machinery-register', title: '登记农机', options: {...overlay, animation: 'fade'}},
  {name: 'service-capabilities', title: '服务能力', options: bare},
  {name: 'settings', title: '个人与设置', options: bare},
  {name: 'notification-settings', title: '通知设置', options: bare},
  {name: 'privacy-security', title: '隐私与安全', options: bare},
  {name: 'verification', title: '身份认证', options: bare},
  {name: 'reputation', title: '信用与评价', options: bare},
  {name: 'wallet', title: '钱包与收入', options: bare},
  {name: 'korvi-beans', title: 'Korvi豆中心', options: bare},
]

/** The tab screens in the navigator's order. Those with an icon have a button in the bar. */
export const tabRoutes: {name: string; title: string; icon?: string}[] = [
  {name: 'index', title: '探索', icon: 'star.filled'},
  {name: 'activity', title: '动态', icon: 'circlebadge.2.fill'},
  {name: 'publish', title: '发布', icon: 'plus.circle.fill'},
  {name: 'messages', title: '消息', icon: 'ChatBubbleEmptySolid'},
  {name: 'profile', title: '我的', icon: 'person.crop.circle.fill'},
  {name: 'contracts', title: '合约'},
  {name: 'tasks', title: '任务'},
]
