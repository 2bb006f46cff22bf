// The browser has no key store: values are kept for each origin in local storage, which is good for trying out.
const name = (key: string) => `secure:${key}`

export const getItemAsync = async (key: string) => localStorage.getItem(name(key))
export const setItemAsync = async (key: string, value: string) => localStorage.setItem(name(key), value)
export const deleteItemAsync = async (key: string) => localStorage.removeItem(name(key))

// Who signs in or out in one tab does so in all of them: the others must not go on with the last person's pages.
addEventListener('storage', ({key, oldValue, newValue}) => {
  if (key?.endsWith('.accessToken') && !oldValue !== !newValue) location.reload()
})
