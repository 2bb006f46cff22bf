/** The pictures of the tests have the right size already. */
export const saveAsJpeg = async (uri: string) => ({uri})
export const discardMedia = () => {}
