import {chooseMedia} from '@/platform/media'

export const chooseFromAlbum = (type: 'image' | 'video', limit: number) => chooseMedia([type], limit)
