import {useLandStore} from '@/features/land/sync/land-store'
import {tellFailure} from '@/shell/windows/dialog'

/** Shows a parcel on the map or hides it there, and tells when that can't be kept. */
export function useParcelVisibility() {
  const setParcelMapVisible = useLandStore((land) => land.setParcelMapVisible)
  return (id: string, visible: boolean) => {
    try {
      setParcelMapVisible(id, visible)
    } catch (error) {
      tellFailure('显示设置未保存', error, '请重试')
    }
  }
}
