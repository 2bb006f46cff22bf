import {pageOrigin} from '@/platform/network/page-origin'
import {API_URL_SETTING} from './error'

type Environment = {
  /** REST base URL; its path ends in "/api". */
  readonly apiUrl?: string
  /** Address of the realtime socket; its path is "/ws/messages". */
  readonly websocketUrl?: string
  readonly hasRemoteApi: boolean
}

/** Checks one address setting. In the browser a path such as "/api" stands for the page's own origin. */
function resolveAddress(name: string, value: string | undefined, origin: string | undefined) {
  if (!value) return undefined
  const whole = value.startsWith('/') && origin ? origin + value : value
  if (!URL.canParse(whole)) throw new Error(`${name} is not a URL: ${value}`)
  return whole
}

function readEnvironment(): Environment {
  // The bundler replaces these two by their values, so they are written out in full.
  const apiUrl = resolveAddress(API_URL_SETTING, process.env.EXPO_PUBLIC_API_URL, pageOrigin())
  const websocketUrl = resolveAddress(
    'EXPO_PUBLIC_WEBSOCKET_URL',
    process.env.EXPO_PUBLIC_WEBSOCKET_URL,
    pageOrigin()?.replace(/^http/, 'ws'),
  )
  return {apiUrl, websocketUrl, hasRemoteApi: apiUrl !== undefined}
}

let known: Environment | undefined
const current = () => (known ??= readEnvironment())

/** The app's two server settings, read at their first use and constant from then on. */
export const environment: Environment = {
  get apiUrl() {
    return current().apiUrl
  },
  get websocketUrl() {
    return current().websocketUrl
  },
  get hasRemoteApi() {
    return current().hasRemoteApi
  },
}

export function requireApiUrl(): string {
  if (!environment.apiUrl) throw new Error(`${API_URL_SETTING} is required for API requests`)
  return environment.apiUrl
}
