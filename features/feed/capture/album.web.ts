import {chooseMedia} from '@/platform/camera/media'

export const chooseFromAlbum = (type: 'image' | 'video', limit: number) => chooseMedia([type], limit)
