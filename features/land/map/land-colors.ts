/** The land's drawings and the screens around them, in the light and the dark scheme. */
const light = {
  ground: '#F6F6F4',
  line: '#B9BDB9',
  village: '#B5B4B0',
  villageEdge: '#ffffff',
  house: '#E8E7E3',
  houseEdge: '#8B8A86',
  name: '#666560',
  halo: '#F6F6F4',
  badge: '#72716C',
  badgeEdge: '#ffffff',
  badgeText: '#ffffff',
}
const dark: typeof light = {
  ground: '#1c1c1e',
  line: '#77777d',
  village: '#555558',
  villageEdge: '#929296',
  house: '#a3a3a7',
  houseEdge: '#38383b',
  name: '#dedee2',
  halo: '#151518',
  badge: '#bcbcc0',
  badgeEdge: '#929296',
  badgeText: '#29292c',
}

export const landColors = (isDark: boolean) => (isDark ? dark : light)
