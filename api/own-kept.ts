import {documentFile} from '@/platform/storage/files'
import {readKept, writeKept} from '@/platform/storage/kept'
import {useAuth} from './session'

/**
 * What a person leaves on this phone, such as a switch: `ownKept('bird-calls', z.boolean().parse)`. Whoever signs in
 * next has their own. `check` fails for what can't be used, which then counts as nothing.
 */
export function ownKept<Content>(name: string, check: (content: unknown) => Content) {
  function address() {
    const userId = useAuth.getState().user?.id
    return userId && documentFile(`${userId}/${name}.json`)
  }
  return {
    read() {
      const file = address()
      return file ? readKept(file, check) : undefined
    },
    write(content: Content) {
      const file = address()
      if (file) writeKept(file, content)
    },
  }
}
