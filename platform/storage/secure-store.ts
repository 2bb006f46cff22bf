/*
 * Passes reads and deletes straight to the key store, while a write is also logged and its failure
 * rethrown to the caller.
 */
import {deleteItemAsync, getItemAsync, setItemAsync} from './key-store'

export const readSecure = (key: string): Promise<string | null> => getItemAsync(key)
export const deleteSecure = (key: string): Promise<void> => deleteItemAsync(key)

export async function writeSecure(key: string, value: string): Promise<void> {
  // The log gets the value's length in place of the value.
  const entry = {key, length: value.length}
  try {
    await setItemAsync(key, value)
    console.info('[secure-store] set', entry)
  } catch (error) {
    console.error('[secure-store] set failed', {...entry, error})
    throw error
  }
}
