import {queryOptions, useMutationState, useQuery} from '@tanstack/react-query'
import {fetchMyMachineryProfile, machineKey, saveMyMachineryProfile} from '@/api/machinery'
import type {MachineItem, MachineryProfile} from '@/api/schema/machinery'
import {useAuth} from '@/api/session'
import {mayPass, OpenEndError} from '@/api/wire/error'
import {queryClient} from '@/api/wire/query-client'
import {changed} from './changed'

/** The signed-in person's own; nothing until they have registered something. */
export const myMachineryQuery = queryOptions({
  queryKey: ['my-machinery-profile'],
  queryFn: fetchMyMachineryProfile,
})

/** What the app's screens change of it. */
export type Machinery = Pick<
  MachineryProfile,
  'machineItems' | 'serviceArea' | 'serviceItems' | 'publicVisible'
>
/**
 * It may be made several times, and upon what another phone has saved: what is done already stays as it is, and
 * machines are known by their content.
 */
type Change = (before: Machinery | null) => Machinery

export const noMachinery: Machinery = {
  machineItems: [],
  serviceArea: '',
  serviceItems: '',
  publicVisible: false,
}

const mutationKey = ['machinery']

/** One's machinery, with the changes that are still on their way. */
export function useMyMachinery() {
  const query = useQuery(myMachineryQuery)
  const underWay = useMutationState({
    filters: {mutationKey, status: 'pending'},
    select: ({state}) => state.variables as Change,
  })
  const saved: Machinery | null = query.data ?? null
  return {query, machinery: underWay.reduce((before, change) => change(before), saved)}
}

/**
 * The one way to change one's machinery. The server takes only the whole of it, so one change waits for the other, and
 * each is made upon the newest state.
 */
export function changeMachinery(change: Change): Promise<MachineryProfile> {
  const userId = useAuth.getState().user?.id
  return queryClient
    .getMutationCache()
    .build<MachineryProfile, Error, Change, unknown>(queryClient, {
      mutationKey,
      scope: {id: 'machinery'},
      mutationFn: () => save(change, userId),
      // Made once more, it is there once. An open end was sent twice already, and the person waits.
      retry: (failures, error) => failures < 1 && mayPass(error) && !(error instanceof OpenEndError),
      onError: () => void changed('machinery'),
    })
    .execute(change)
}

async function save(change: Change, userId?: string) {
  const before = await fetchMyMachineryProfile()
  // Somebody else has signed in meanwhile, whose machines these are, and who need not hear of it.
  if (useAuth.getState().user?.id !== userId) return new Promise<never>(() => {})
  const {machineItems, serviceArea, serviceItems, publicVisible} = change(before)
  const saved = await saveMyMachineryProfile({machineItems, serviceArea, serviceItems, publicVisible})
  if (useAuth.getState().user?.id !== userId) return saved
  // An answer that is still on its way would bring the old state back.
  await queryClient.cancelQueries({queryKey: myMachineryQuery.queryKey})
  queryClient.setQueryData(myMachineryQuery.queryKey, saved)
  void changed('machinery')
  return saved
}

const isSame = (machine: MachineItem) => (other: MachineItem) => machineKey(other) === machineKey(machine)

const changeMachines = (change: (machines: MachineItem[]) => MachineItem[]) =>
  changeMachinery((before) => {
    // Whoever begins with a machine wants it to be found.
    const machinery = before ?? {...noMachinery, publicVisible: true}
    return {...machinery, machineItems: change(machinery.machineItems)}
  })

/**
 * Adds a machine, or puts it in the place of what it was before: the first of `formerly` that is still there. An attempt
 * whose answer was lost may have left one of these.
 */
export const putMachine = (machine: MachineItem, formerly: MachineItem[]) =>
  changeMachines((machines) => {
    const at = [machine, ...formerly].map((known) => machines.findIndex(isSame(known))).find((at) => at >= 0)
    return at === undefined ? [...machines, machine] : machines.with(at, machine)
  })

/** Removes a machine, whatever of it an attempt whose answer was lost may have left. */
export const removeMachine = (...known: MachineItem[]) =>
  changeMachines((machines) => machines.filter((machine) => !known.some(isSame(machine))))

/** Puts these first, in this order. What another phone has added meanwhile follows. */
export const sortMachines = (first: MachineItem[]) =>
  changeMachines((machines) => [
    ...first.flatMap((machine) => machines.filter(isSame(machine))),
    ...machines.filter((machine) => !first.some(isSame(machine))),
  ])
