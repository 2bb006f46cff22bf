import {ListState} from '@/shell/lists/list-state'

/** Shown in the browser while a screen's code is on its way, which takes a while on a weak signal. */
export const SuspenseFallback = () => <ListState query={{isError: false, error: null, refetch() {}}} />
