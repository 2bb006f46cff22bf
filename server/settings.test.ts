/*
 * Checks how environment values become settings: malformed ones are refused by name, empty ones
 * count as absent, and valid ones are converted. The last test also depends on a file in the data
 * folder.
 */
import {mkdtempSync, rmSync, writeFileSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {readSettings} from './settings'

test.each([
  ['PORT', '4000a'],
  ['PORT', '70000'],
  ['REVIEW_SECONDS', '20s'],
  ['CASE_SECONDS', '-1'],
  ['RING_SECONDS', '1m'],
  ['RING_SECONDS', '0'],
  ['PAYMENT_MODE', 'Offline'],
  ['TRANSCRIBER', 'no-such-recogniser --fast'],
  ['APP_ADDRESS', 'app.example'],
  ['PUSH_SERVICE', 'push.example:443'],
  ['ASSISTANT_URL', 'localhost:11434'],
  ['ASSISTANT_KEY', '你的密钥'],
])('a mistyped %s is named: %s', (name, value) => {
  // The message has to start with the variable's name and end with a Chinese full stop, all on one
  // line.
  expect(() => readSettings({[name]: value})).toThrow(new RegExp(`^${name} .+。$`))
})

test('what is empty counts as not set', () => {
  const names = ['PORT', 'REVIEW_SECONDS', 'PAYMENT_MODE', 'APP_ADDRESS', 'DEMO_PASSWORD', 'ASSISTANT_URL']
  expect(readSettings(Object.fromEntries(names.map((name) => [name, ''])))).toEqual(readSettings({}))
})

test.each([
  ['PORT', '0', {port: 0}],
  ['REVIEW_SECONDS', '0.5', {reviewSeconds: 0.5}],
  ['TRANSCRIBER', 'echo 附近有什么小活 #', {transcriber: 'echo 附近有什么小活 #'}],
  ['TRANSCRIBER', '"my recogniser"', {transcriber: '"my recogniser"'}],
  ['APP_ADDRESS', 'https://app.example/', {appAddress: 'https://app.example'}],
  ['ASSISTANT_URL', 'http://my_model:11434/v1', {languageModel: {url: 'http://my_model:11434/v1'}}],
])('%s takes %s', (name, value, setting) => {
  // Compares only the settings named in the row; the address, for example, loses its trailing
  // slash.
  expect(readSettings({[name]: value})).toMatchObject(setting)
})

test('a short password from the first start keeps no village closed', () => {
  const DATA_DIR = mkdtempSync(path.join(tmpdir(), 'ruvelo-settings-'))
  const start = () => readSettings({DATA_DIR, DEMO_PASSWORD: 'village'})
  // "village" has seven characters, one too few while the folder holds no database.
  expect(start).toThrow('至少 8 位')
  // An empty file is enough: from then on the same password is accepted.
  writeFileSync(path.join(DATA_DIR, 'ruvelo.db'), '')
  expect(start).not.toThrow()
  rmSync(DATA_DIR, {recursive: true})
})
