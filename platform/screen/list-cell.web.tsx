import {View, type ViewProps} from 'react-native'

/** A list uses old rows for new places, so a browser would read them in the order in which they were made. */
export const ListCell = ({index, style, ...cell}: ViewProps & {index: number}) => (
  <View {...cell} style={[style, {readingOrder: String(index)} as object]} />
)
