type TextProps = {
  style?: unknown
  allowFontScaling?: boolean
  maxFontSizeMultiplier?: number
}
type TextView = {displayName: string; render: (props: TextProps, ref: unknown) => unknown}
type Dimensions = {
  get: (name: 'window') => object
  addEventListener: (name: 'change', hear: (sizes: {window: object}) => void) => void
}
type LoadedModule = {exports: {default?: TextView | Dimensions}}
type Factory = (...parts: [...unknown[], LoadedModule, object, unknown]) => void
type Define = (factory: Factory, ...rest: unknown[]) => void

/**
 * Runs in a page before the app, whose letters then grow as on a phone of somebody who asked for larger ones. It takes
 * hold of the views for text when they are loaded, so neither the app nor its build knows of it.
 */
export function enlargeLetters(fontScale: number) {
  const grow = (view: TextView) => {
    const {render} = view
    view.render = ({allowFontScaling = true, maxFontSizeMultiplier, ...props}, ref) => {
      const scale = allowFontScaling ? Math.min(fontScale, maxFontSizeMultiplier || fontScale) : 1
      const styles = [props.style].flat(Infinity) as object[]
      const {fontSize, lineHeight}: Record<string, number> = Object.assign({}, ...styles)
      const grown = {
        ...(fontSize && {fontSize: fontSize * scale}),
        ...(lineHeight && {lineHeight: lineHeight * scale}),
      }
      return render({...props, style: [props.style, grown]}, ref)
    }
  }
  const tellScale = (dimensions: Dimensions) => {
    const note = ({window}: {window: object}) => void Object.assign(window, {fontScale})
    note({window: dimensions.get('window')})
    dimensions.addEventListener('change', note)
  }

  let define: Define | undefined
  const defineLarge: Define = (factory, ...rest) => {
    const source = String(factory)
    const change = /\.displayName=.Text(Input)?\b/.test(source)
      ? grow
      : source.includes('{fontScale:1,') && tellScale
    const large: Factory = (...parts) => {
      factory(...parts)
      const {exports} = parts.at(-3) as LoadedModule
      ;(change as (found: unknown) => void)(exports.default)
    }
    define?.(change ? large : factory, ...rest)
  }
  Object.defineProperty(window, '__d', {
    get: () => define && defineLarge,
    set: (original: Define) => (define = original),
  })
}
