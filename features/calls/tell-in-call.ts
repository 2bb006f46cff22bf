import {aboveLock, showDialog} from '@/shell/windows/dialog'

/** A call goes on above the lock of the app, and so does what it has to tell. */
export const tellInCall = (title: string, message: string) => aboveLock(() => showDialog(title, message))
