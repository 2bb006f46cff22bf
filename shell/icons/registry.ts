/*
 * Holds the one table of icons that lookups by name share. It is changed in place, so a reader
 * learns of new icons only by subscribing.
 */
import type {AppIconConfig} from '@/api/schema/icon-config'
import {builtInIcons} from './built-in-icons'
import {makeDynamicIconComponent} from './dynamic-icon'
import type {Glyph} from './glyph'

const icons = new Map<string, Glyph>(Object.entries(builtInIcons))
const listeners = new Set<() => void>()

/** Every icon by name. It only ever grows: no name changes its icon while the app runs. */
export const ICONS: ReadonlyMap<string, Glyph> = icons

export function isSymbolName(value: unknown): value is string {
  return typeof value === 'string' && icons.has(value)
}

export function registerDynamicIcons(assets: AppIconConfig['assets']) {
  for (const [name, drawing] of Object.entries(assets ?? {})) {
    // A name already taken is skipped, so registering the same assets again keeps each component,
    // and icons on screen are not mounted anew.
    if (icons.has(name) || !Array.isArray(drawing?.elements) || !drawing.elements.length) continue
    icons.set(name, makeDynamicIconComponent(drawing))
  }
  // Called even when nothing was added; a listener has to compare for itself.
  listeners.forEach((listener) => listener())
}

export function onIconsRegistered(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}
