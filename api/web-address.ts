import {requireApiUrl} from './environment'

/** Where the app's pages lie on the web. Unless it is set, the app's own server has them. */
export const webAddress = () => new URL(process.env.EXPO_PUBLIC_WEB_URL || requireApiUrl()).origin
