import {KEY_HEADER} from '@/api/schema/submission-key'

/** A server that keeps keys answers the same one with what it made the first time. */
export const onceFor = (key?: string) => (key ? {headers: {[KEY_HEADER]: key}} : {})
