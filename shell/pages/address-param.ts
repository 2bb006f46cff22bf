/** An address as a parameter of a page: the router decodes once more than it encodes, and "%" and "#" would be lost. */
export const addressParam = encodeURIComponent
