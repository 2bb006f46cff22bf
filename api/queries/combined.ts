type Query = {
  isPending: boolean
  isError: boolean
  isFetching: boolean
  isLoadingError: boolean
  error: unknown
  refetch: () => unknown
}

/** Several queries that one list is made of, as one. It has failed when those it can't do without have. */
export function combined(queries: Query[], needed = queries) {
  const failed = queries.filter(({isLoadingError}) => isLoadingError)
  const isPending = queries.some((query) => query.isPending && query.isFetching)
  return {
    isPending,
    isFetching: isPending,
    isError: !isPending && needed.every(({isLoadingError}) => isLoadingError),
    error: failed[0]?.error,
    refetch: () => failed.forEach(({refetch}) => void refetch()),
  }
}
