import {useQuery} from '@tanstack/react-query'
import {fetchAppIconConfig} from '@/api/icon-config'
import type {AppIconConfig} from '@/api/schema/icon-config'
import {isSymbolName, registerDynamicIcons} from './registry'

type IconOverrides = NonNullable<AppIconConfig['icons']>

/** The icons that the server has chosen for places on screen. */
export function useAppIconOverrides(): IconOverrides {
  const {data} = useQuery({
    queryKey: ['app-icon-config'],
    queryFn: async () => {
      const {icons, assets} = await fetchAppIconConfig()
      registerDynamicIcons(assets)
      return icons ?? {}
    },
    staleTime: 300000,
    retry: 1,
    // The same choices can lead to other icons once new ones are registered: a new object has them resolved again.
    structuralSharing: false,
  })
  return data ?? {}
}

export function resolveAppIcon(overrides: IconOverrides | undefined, slot: string, fallback: string) {
  const chosen = overrides?.[slot]
  return isSymbolName(chosen) ? chosen : fallback
}
