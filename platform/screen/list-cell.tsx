/** A phone reads the rows of a list from top to bottom by itself. */
export const ListCell = undefined
