/** The address of one of the drawn pictures. */
export const picture = (name: string) => `/media/demo/${name}.jpg`
