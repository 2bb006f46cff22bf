/** The widest that a page's content gets. */
export const PAGE_WIDTH = 640

/** For the content of a page: it stands in the middle of a wider screen. */
export const pageColumn = {width: '100%', maxWidth: PAGE_WIDTH, alignSelf: 'center'} as const
