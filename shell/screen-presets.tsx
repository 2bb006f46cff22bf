/*
 * Builds the options for stack screens in layers: the plain stack's are the base, modals and form
 * sheets spread them, and the glass sheet spreads the form sheet's. A change to the base therefore
 * reaches all of them unless a later layer sets the same key.
 */
import type {NativeStackNavigationOptions} from 'expo-router'
import {BlurredBackdrop} from './blurred-backdrop'
import {sheetOptions} from './sheet-frame'

export const nativeStackScreenOptions: NativeStackNavigationOptions = {
  headerBackButtonDisplayMode: 'minimal',
  headerShadowVisible: false,
  headerTransparent: true,
  headerBlurEffect: 'systemMaterial',
  headerBackground: () => <BlurredBackdrop intensity={70} tint="systemMaterial" />,
}

export const nativeModalScreenOptions: NativeStackNavigationOptions = {
  ...nativeStackScreenOptions,
  presentation: 'modal',
  headerTransparent: true,
}

export const nativeFormSheetScreenOptions: NativeStackNavigationOptions = {
  ...nativeStackScreenOptions,
  ...sheetOptions,
  headerTransparent: true,
  contentStyle: {backgroundColor: 'transparent'},
  sheetGrabberVisible: true,
}

/**
 * Overrides come last and win: `{sheetCornerRadius: 12}` gives 12, not 28. The merge is shallow,
 * so a `contentStyle` passed here drops the transparent background.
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
