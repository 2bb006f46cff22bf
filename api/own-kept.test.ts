/*
 * Checks that a kept value belongs to the signed-in user, by switching users around a single
 * `kept`.
 */
import {z} from 'zod'
import {documentFile, writeFile} from '@/platform/storage/files'
import {ownKept} from './own-kept'
import {useAuth} from './session'

jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))

const signIn = (id?: string) =>
  useAuth.setState({user: id ? {id, nickname: '赵建国', status: 'active'} : null})

test('everybody has their own on a phone, and nobody keeps anything for no one', () => {
  const kept = ownKept('switch', z.boolean().parse)
  signIn('demo1')
  kept.write(true)
  signIn('demo2')
  expect(kept.read()).toBeUndefined()
  kept.write(false)
  signIn()
  kept.write(false)
  expect(kept.read()).toBeUndefined()
  // Neither demo2's false nor the write while signed out has touched demo1's value.
  signIn('demo1')
  expect(kept.read()).toBe(true)
  // Valid JSON but no boolean, so the parser rejects it and the read gives undefined instead of
  // throwing.
  writeFile(documentFile('demo1/switch.json'), '"maybe"')
  expect(kept.read()).toBeUndefined()
})
