/*
 * Asks for the icon configuration of Android and turns an empty answer into `{}`.
 */
import {api} from '@/api/wire/client'
import type {AppIconConfig} from './schema/icon-config'

export async function fetchAppIconConfig() {
  const config = await api.get<AppIconConfig | null>('/app/icon-config', {params: {platform: 'android'}})
  return config || {}
}
