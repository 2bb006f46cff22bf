/** The sign-in screen is light in every scheme. */
export const loginColors = {
  page: '#FBFCFF',
  card: '#FFFFFF',
  accent: '#5865F2',
  text: '#0F141E',
  secondaryText: '#687280',
  row: '#F7F8FA',
  placeholder: '#A1A8B2',
  button: '#0F1A2A',
  buttonText: '#FFFFFF',
  unavailable: '#B3BAC4',
  error: '#C63E48',
  line: '#E6E9EF',
}
