import {StyleSheet, View, type ViewProps} from 'react-native'

/** A browser's gestures need no root, so their code comes with the first screen that has some. */
export const GestureRoot = (props: ViewProps) => <View style={styles.fill} {...props} />

const styles = StyleSheet.create({fill: {flex: 1}})
