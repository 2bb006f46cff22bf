/*
 * Passes the type and limit on to `chooseOrTell` without opening a page.
 */
import {chooseOrTell} from '@/features/media/take/choose-or-tell'

export const chooseFromAlbum = (type: 'image' | 'video', limit: number) => chooseOrTell([type], limit)
