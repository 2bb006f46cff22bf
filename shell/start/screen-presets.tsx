/*
 * Holds the options that the stack's pages open with. The modal and sheet sets spread the header's
 * set and then their own keys, so a change to the first reaches them unless a later line overrides
 * it.
 */
import type {NativeStackNavigationOptions} from 'expo-router'
import {BlurredBackdrop} from '@/shell/looks/blurred-backdrop'
import {sheetOptions} from './sheet-frame'

export const nativeStackScreenOptions: NativeStackNavigationOptions = {
  headerBackButtonDisplayMode: 'minimal',
  headerShadowVisible: false,
  headerTransparent: true,
  headerBlurEffect: 'systemMaterial',
  headerBackground: () => <BlurredBackdrop intensity={70} tint="systemMaterial" />,
}

/** Android draws the background even where the header is hidden: over the page, until it has opened. */
export const withoutHeader: NativeStackNavigationOptions = {headerShown: false, headerBackground: undefined}

export const nativeModalScreenOptions: NativeStackNavigationOptions = {
  ...nativeStackScreenOptions,
  presentation: 'modal',
  headerTransparent: true,
}

/**
 * Keep sheetGrabberVisible set, be it true or false: the browser's frame knows a sheet by it.
 */
export const nativeFormSheetScreenOptions: NativeStackNavigationOptions = {
  ...nativeStackScreenOptions,
  ...sheetOptions,
  headerTransparent: true,
  // Android's sheets have no header, and would keep its background.
  headerBackground: undefined,
  contentStyle: {backgroundColor: 'transparent'},
  sheetGrabberVisible: true,
}

/**
 * The overrides come last and win, even where one is undefined. A caller that passes only detents
 * keeps the corner radius of 28.
 */
export const createNativeGlassSheetScreenOptions = (
  overrides: NativeStackNavigationOptions = {},
): NativeStackNavigationOptions => ({
  ...nativeFormSheetScreenOptions,
  headerShadowVisible: false,
  contentStyle: {backgroundColor: 'transparent'},
  sheetCornerRadius: 28,
  sheetGrabberVisible: false,
  sheetExpandsWhenScrolledToEdge: false,
  ...overrides,
})
