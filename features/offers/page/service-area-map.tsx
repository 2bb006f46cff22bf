import {type ReactNode, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {findMapPlaces} from '@/api/locations'
import type {MapPoint} from '@/api/schema/map-point'
import {MapArea} from '@/platform/map/map'
import {useAppTheme} from '@/shell/theme'
import {getAbilityOverviewZoom, villageName} from './service-area'

/** The ring around a place up to which somebody works. */
export const serviceCircle = (center: MapPoint, radius?: number | null) =>
  radius ? {center, radius, line: '#FFFFFF', fill: 'rgba(255,255,255,0.25)'} : undefined

type ServiceAreaMapProps = {
  center: MapPoint
  /** In metres. */
  radius?: number | null
  location: string
  /** Stands over the map, with the place in its middle. */
  children?: ReactNode
}

/** A map that stands still: where a service is offered, and how far it goes. */
export function ServiceAreaMap({center, radius, location, children}: ServiceAreaMapProps) {
  const {colors} = useAppTheme()
  const [size, setSize] = useState<{width: number; height: number}>()
  const name = villageName(location)
  return (
    <View style={styles.map} onLayout={({nativeEvent}) => setSize(nativeEvent.layout)}>
      {size && (
        <MapArea
          center={center}
          zoom={getAbilityOverviewZoom(center.latitude, radius, size.width, size.height)}
          circle={serviceCircle(center, radius)}
          label={name ? {point: center, name} : undefined}
          spinnerColor={colors.tint}
          findPlaces={findMapPlaces}
        />
      )}
      <View pointerEvents="none" style={StyleSheet.absoluteFill}>
        {children}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  map: {flex: 1},
})
