/** A phone's controls have these manners by themselves. */
export {}
