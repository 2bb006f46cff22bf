/*
 * Turns a drawing that arrives as data into a component with the same props as the built-in
 * glyphs. The view box and the elements are checked once, when the component is made; a render
 * only maps the kept elements to paths and rectangles.
 */
import Svg, {Path, Rect} from 'react-native-svg'
import {type IconDrawing, type IconElement, iconElementSchema} from '@/api/schema/icon-config'
import type {Glyph} from './glyph'
import {isPathData} from './path-data'

/** Makes an icon of a drawing from the server. What can't be read of it is left out. */
export function makeDynamicIconComponent(drawing: IconDrawing): Glyph {
  const viewBox = readViewBox(drawing.viewBox)
  const elements = drawing.elements.flatMap((element) => {
    const {data} = iconElementSchema.safeParse(element)
    // An empty array vanishes in flatMap, so an element that fails the schema or the path check is
    // dropped while its neighbours stay.
    return data && (!('d' in data) || isPathData(data.d)) ? data : []
  })
  return function DynamicIcon({size = 24, color = 'black', ...rest}) {
    return (
      <Svg width={size} height={size} color={color} viewBox={viewBox} fill="none" {...rest}>
        {elements.map((element, index) => (
          <Shape key={index} element={element} />
        ))}
      </Svg>
    )
  }
}

function Shape({element}: {element: IconElement}) {
  if ('d' in element) {
    const {d, fill, stroke, sw, lc, lj, fr} = element
    return (
      <Path
        d={d}
        fill={fill}
        stroke={stroke}
        strokeWidth={sw}
        strokeLinecap={lc}
        strokeLinejoin={lj}
        fillRule={fr}
      />
    )
  }
  const {x, y, w, h, rx, stroke = 'currentColor', sw} = element
  return <Rect x={x} y={y} width={w} height={h} rx={rx} stroke={stroke} strokeWidth={sw} />
}

function readViewBox(text: unknown) {
  const numbers = typeof text === 'string' ? text.trim().split(/[\s,]+/) : []
  const box = numbers.map(Number)
  const [, , width = 0, height = 0] = box
  // Needs four finite numbers and a positive size: "0 0 wide" has three parts and falls back to 24
  // by 24.
  const isBox = box.length === 4 && box.every(Number.isFinite) && width > 0 && height > 0
  return isBox ? box.join(' ') : '0 0 24 24'
}
