/*
 * Draws a village as SVG at a given point, in the colours of the light or dark scheme. The
 * schematic form draws the ground first, then the houses, the name and, for the home village, a
 * badge. The marker wraps that same drawing in a scaled group, so both share one set of
 * coordinates around the village's point.
 */
import {memo} from 'react'
import {G, Path, Rect, Text} from 'react-native-svg'
import {landColors} from './land-colors'
import {HOUSE_HEIGHT, HOUSE_WIDTH, houseCorners, villageGround, villageScale} from './village-shape'

type VillageProps = {
  /** Where the village lies in the drawing. */
  x: number
  y: number
  name: string
  dark: boolean
  isHome?: boolean
}

/** A village as a symbol: a patch of ground with its houses, and its name below. */
export const SchematicVillage = memo(function SchematicVillage({x, y, name, dark, isHome}: VillageProps) {
  const colors = landColors(dark)
  // Shared by two texts in the same place: the halo is stroked first and the coloured name covers
  // it, which keeps the name readable on any ground. The badge begins at 121, just below this
  // baseline.
  const label = {
    x: 0,
    y: 109,
    textAnchor: 'middle',
    fontSize: 22,
    fontWeight: isHome ? '700' : '400',
  } as const
  return (
    <G x={x} y={y}>
      <Path d={villageGround} fill={colors.village} stroke={colors.villageEdge} strokeWidth={5} />
      {houseCorners.map(([left, top]) => (
        <Rect
          key={`${left} ${top}`}
          x={left}
          y={top}
          width={HOUSE_WIDTH}
          height={HOUSE_HEIGHT}
          rx={2}
          fill={colors.house}
          stroke={colors.houseEdge}
        />
      ))}
      <Text {...label} fill="none" stroke={colors.halo} strokeWidth={3}>
        {name}
      </Text>
      <Text {...label} fill={colors.name}>
        {name}
      </Text>
      {isHome && (
        <>
          <Rect
            x={-26}
            y={121}
            width={52}
            height={25}
            rx={12.5}
            fill={colors.badge}
            stroke={colors.badgeEdge}
            strokeWidth={1.5}
          />
          <Text x={0} y={139} textAnchor="middle" fontSize={16} fontWeight="600" fill={colors.badgeText}>
            本村
          </Text>
        </>
      )}
    </G>
  )
})

/** A village in the size in which the map shows it. */
export const VillageMarker = memo(function VillageMarker({x, y, ...village}: VillageProps) {
  // The place belongs to the outer group and the symbol stays at 0: given to the symbol inside, x
  // and y would be multiplied by the scale too.
  return (
    <G x={x} y={y} scale={villageScale(village.isHome)}>
      <SchematicVillage x={0} y={0} {...village} />
    </G>
  )
})
