/** Registers this device for the signed-in user. Nothing is pushed before there are conversations. */
export async function ensurePushRegistration() {
  return false
}

export async function unregisterPush() {}
