/** The key store of the device that the tests play. */
const values = new Map<string, string>()

export const readSecure = async (key: string) => values.get(key) ?? null
export const writeSecure = async (key: string, value: string) => void values.set(key, value)
export const deleteSecure = async (key: string) => void values.delete(key)
