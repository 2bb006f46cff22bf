/*
 * Checks what the browser app's server answers after an update, using two small builds in a
 * temporary folder that is removed afterwards.
 */
import {mkdirSync, mkdtempSync, rmSync, writeFileSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {webApp} from './web-app'

const home = mkdtempSync(path.join(tmpdir(), 'ruvelo-builds-'))
afterAll(() => rmSync(home, {recursive: true}))

/**
 * The build's name goes into its script's file name and both contents, so an answer tells which
 * build it came from.
 */
function build(name: string) {
  const folder = path.join(home, name)
  mkdirSync(path.join(folder, '_expo'), {recursive: true})
  writeFileSync(path.join(folder, 'index.html'), `the page of ${name}`)
  writeFileSync(path.join(folder, `_expo/wallet-${name}.js`), `the wallet of ${name}`)
  return folder
}

test.each([
  ['/_expo/wallet-today.js', 'the wallet of today'],
  // Asked for by a page that was open during the update.
  ['/_expo/wallet-yesterday.js', 'the wallet of yesterday'],
  ['/_expo/wallet-older.js', '404 Not Found'],
  ['/wallet', 'the page of today'],
])('after an update %s is %s', async (address, content) => {
  // The older script is in neither build, and /wallet is no file, so it gets the latest page.
  const answer = await webApp(build('today'), build('yesterday')).request(address)
  expect(await answer.text()).toBe(content)
})
