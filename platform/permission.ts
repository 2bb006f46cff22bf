type Permission = {granted: boolean}

/**
 * Asks the person only for what they have not allowed yet. For every question, also for one that it answers by itself,
 * Android pauses the app, and whoever leaves the app ends what they are recording.
 */
export const isAllowed = async (read: () => Promise<Permission>, ask: () => Promise<Permission>) =>
  (await read()).granted || (await ask()).granted
