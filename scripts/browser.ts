/*
 * Finds a Chromium that can be run, for tests that import findBrowser. Run as a program of its
 * own, it also installs one when none is found, looks again, and ends with code 1 if that did not
 * help.
 */
import {spawnSync} from 'node:child_process'
import {accessSync, constants} from 'node:fs'
import path from 'node:path'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome']

function isProgram(file: string) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** The Chromium of the journeys: from the setting, else the first one on the PATH. */
export function findBrowser(): string | undefined {
  const folders = (process.env.PATH ?? '').split(path.delimiter)
  const candidates = NAMES.flatMap((name) => folders.map((folder: string) => path.join(folder, name)))
  // Names count before folders: chromium in the last folder of the PATH wins over google-chrome in
  // the first. A CHROMIUM_PATH that cannot be run is passed over.
  return [process.env.CHROMIUM_PATH ?? '', ...candidates].find((file) => file && isProgram(file))
}

function installBrowser() {
  if (process.getuid?.() !== 0) return
  spawnSync('apt-get', ['update'], {stdio: 'ignore'})
  spawnSync('apt-get', ['install', '-y', '--no-install-recommends', 'chromium', 'fonts-noto-cjk'], {
    stdio: 'inherit',
    env: {...process.env, DEBIAN_FRONTEND: 'noninteractive'},
  })
}

if (require.main === module) {
  if (!findBrowser()) installBrowser()
  if (!findBrowser()) {
    console.error('The journeys need Chromium: install the package "chromium", or set CHROMIUM_PATH to one.')
    process.exit(1)
  }
}
