/*
 * Drives the machinery profile through the client calls and a local server, from plain saves to
 * changes that overlap or lose their answer. The first test covers what a save keeps and what
 * others may see. The other two register users of their own and check that each machine ends up in
 * the list once, or is gone.
 */
import {registerAccount} from '@/api/account'
import {fetchMyMachineryProfile, fetchPublicMachineryProfile, saveMyMachineryProfile} from '@/api/machinery'
import {changeMachinery, noMachinery, putMachine, removeMachine, sortMachines} from '@/api/queries/machinery'
import type {MachineItem} from '@/api/schema/machinery'
import {api} from '@/api/wire/client'
import {ApiError} from '@/api/wire/error'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'

useLocalServer()

/**
 * Reads the server's origin, so it can be called only while the server runs, inside a test.
 */
const machine = (machineName: string, description = ''): MachineItem => ({
  machineName,
  description,
  machineType: '旋耕机',
  ownership: '自有',
  imageUrls: [`${currentServer().origin}/media/demo/scene-rotary-tilling.jpg`],
  videoUrls: [],
})

test('a machinery profile keeps what a save leaves out, and is shown only when it is public', async () => {
  await actAs('demo2')
  expect(await fetchMyMachineryProfile()).toBeNull()
  await saveMyMachineryProfile({priceNote: '一亩六十', contactPhone: '13800000002', serviceArea: '大寨镇'})
  const machineItems = [machine('Kubota'), machine(' kubota '), machine('Kubota', '带犁')]
  // serviceArea is sent empty and gets emptied; priceNote isn't sent and stays.
  const saved = await saveMyMachineryProfile({machineItems, serviceArea: ''})
  expect(saved).toMatchObject({ownerId: 'demo2', priceNote: '一亩六十', serviceArea: '', machineItems})
  // The second is dropped, since its name differs from the first only in spaces and case. The
  // third has the same name but a description of its own, and stays.
  expect((await fetchMyMachineryProfile())?.machineItems).toEqual([machineItems[0], machineItems[2]])

  await actAs('demo1')
  // Nothing has set publicVisible yet, so others get null although the profile exists.
  expect(await fetchPublicMachineryProfile('demo2')).toBeNull()
  await actAs('demo2')
  await saveMyMachineryProfile({publicVisible: true})
  await actAs('demo1')
  expect(await fetchPublicMachineryProfile('demo2')).toMatchObject({contactPhone: '13800000002'})
})

const names = async () => (await fetchMyMachineryProfile())?.machineItems.map(({machineName}) => machineName)

test('quick changes, lost answers and a second phone leave every machine there once, in its order', async () => {
  await registerAccount('laotian', 'ruvelo123', '老田')
  const plough = machine('犁')
  const seeder = machine('播种机')
  const drill = machine('条播机')
  await Promise.all([plough, seeder, drill].map((item) => putMachine(item, [])))
  expect(await names()).toEqual(['犁', '播种机', '条播机'])
  expect(await fetchMyMachineryProfile()).toMatchObject({publicVisible: true})

  // Another phone adds one, which this one has not heard of.
  await saveMyMachineryProfile({
    machineItems: [plough, seeder, drill, machine('拖车')],
    serviceArea: '西大街',
  })
  const renamed = {...seeder, machineName: '两行播种机'}
  await Promise.all([
    sortMachines([drill, seeder, plough]),
    putMachine(renamed, [seeder]),
    removeMachine(plough),
    changeMachinery((before) => ({...(before ?? noMachinery), serviceItems: '旋耕'})),
  ])
  // The sorted order didn't name the trailer, which therefore comes last instead of being lost.
  // The seeder keeps its second place under the new name.
  expect(await names()).toEqual(['条播机', '两行播种机', '拖车'])
  expect(await fetchMyMachineryProfile()).toMatchObject({serviceArea: '西大街', serviceItems: '旋耕'})

  // The line breaks when the server has done its work.
  const put = api.put
  // Only the first call goes wrong, and only after the real put has finished: the server has the
  // plough while the client sees a network failure.
  const lossy = jest.spyOn(api, 'put').mockImplementationOnce(async (...call) => {
    await put(...call)
    throw new ApiError('网络连接失败，请检查网络后重试。', 'network')
  })
  await putMachine(plough, [])
  lossy.mockRestore()
  expect(await names()).toEqual(['条播机', '两行播种机', '拖车', '犁'])
  // Filled in differently after an attempt that nobody answered.
  await putMachine({...plough, description: '三铧'}, [plough])
  // Still 4, because the plough with a description replaces the one named in the list.
  expect((await fetchMyMachineryProfile())?.machineItems).toHaveLength(4)
})

test('a machine goes whatever of it a save whose answer was lost has left', async () => {
  await registerAccount('laobai', 'ruvelo123', '老白')
  const [opened, saved] = [machine('犁'), machine('两铧犁')]
  await putMachine(opened, [])
  await putMachine(saved, [opened])
  // Both versions are passed, since after a lost answer the caller can't tell which one the server
  // holds. Here it is saved.
  await removeMachine(saved, opened)
  expect(await names()).toEqual([])
})
