/** What marks farm help. `fill` carries white words, `ink` is for words and lines. */
export const taskColors = {
  light: {fill: '#16825D', ink: '#16825D', soft: '#E8F5EE'},
  dark: {fill: '#16825D', ink: '#55C99A', soft: '#12261C'},
}
