import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {type MachineItem, type MachineryProfile, machineryProfileSchema} from './schema/machinery'

const fold = (text: string) => text.trim().toLowerCase()

/** Tells machines apart, which have no ids. */
export function machineKey({
  machineName,
  machineType,
  ownership,
  description,
  imageUrls,
  videoUrls,
}: MachineItem) {
  const names = [machineName, machineType, ownership].map(fold)
  return [...names, description.trim(), imageUrls.join('|'), videoUrls.join('|')].join('::')
}

function withoutDuplicates(machines: MachineItem[]) {
  const seen = new Set<string>()
  return machines.filter((machine) => {
    const key = machineKey(machine)
    return !seen.has(key) && seen.add(key)
  })
}

async function fetchMachinery(address: string) {
  const profile = machineryProfileSchema.nullable().parse(await api.get(address))
  return profile && {...profile, machineItems: withoutDuplicates(profile.machineItems)}
}

/** Nothing for somebody who has no profile. */
export const fetchMyMachineryProfile = () => fetchMachinery('/me/machinery-profile')
/** Nothing when the user has no profile or keeps it to themselves. */
export const fetchPublicMachineryProfile = async (userId: string) =>
  fetchMachinery(path`/users/${userId}/machinery-profile`)

/** What is left out stays as it was. */
export const saveMyMachineryProfile = async (profile: Partial<MachineryProfile>) =>
  machineryProfileSchema.parse(await api.put('/me/machinery-profile', profile))
