/** The phone has all its code: there is nothing to load again. */
export const reloadPage = () => {}
