import {fetchMyMachineryProfile, fetchPublicMachineryProfile, saveMyMachineryProfile} from '@/api/machinery'
import type {MachineItem} from '@/api/schema/machinery'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()

const machine = (machineName: string, description = ''): MachineItem => ({
  machineName,
  description,
  machineType: '旋耕机',
  ownership: '自有',
  imageUrls: ['https://example.com/a.jpg'],
  videoUrls: [],
})

test('a machinery profile keeps what a save leaves out, and is shown only when it is public', async () => {
  await actAs('demo2')
  expect(await fetchMyMachineryProfile()).toBeNull()
  await saveMyMachineryProfile({priceNote: '一亩六十', contactPhone: '13800000002', serviceArea: '大寨镇'})
  const machineItems = [machine('Kubota'), machine(' kubota '), machine('Kubota', '带犁')]
  const saved = await saveMyMachineryProfile({machineItems, serviceArea: ''})
  expect(saved).toMatchObject({ownerId: 'demo2', priceNote: '一亩六十', serviceArea: '', machineItems})
  expect((await fetchMyMachineryProfile())?.machineItems).toEqual([machineItems[0], machineItems[2]])

  await actAs('demo1')
  expect(await fetchPublicMachineryProfile('demo2')).toBeNull()
  await actAs('demo2')
  await saveMyMachineryProfile({publicVisible: true})
  await actAs('demo1')
  expect(await fetchPublicMachineryProfile('demo2')).toMatchObject({contactPhone: '13800000002'})
})
