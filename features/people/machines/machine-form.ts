/*
 * Turns a stored machine into form fields and back, with the note, the record number and the year
 * packed into one description text. The labels and the order that describedMachine writes have to
 * match the pattern that machineForm reads with.
 */
import type {MachineItem} from '@/api/schema/machinery'

/** A machine as it is filled in. */
type MachineForm = {
  name: string
  type: string
  ownership: string
  recordNumber: string
  year: string
  note: string
}

/** The last two parts of a description have names. */
const parts = /^([\s\S]*?)(?:(?:^|；)备案号：([^；]+))?(?:(?:^|；)购置年份：(\d{1,4}))?$/

export function machineForm(machine?: MachineItem): MachineForm {
  const {machineName = '', machineType, ownership, description = ''} = machine ?? {}
  // The note is matched lazily and grows only until the labelled parts reach the end, so of two
  // record numbers the last one is taken.
  const [, note = '', recordNumber = '', year = ''] = parts.exec(description) ?? []
  return {
    name: machineName,
    type: machineType || '拖拉机',
    ownership: ownership || '自有',
    recordNumber,
    year,
    note: note.trim(),
  }
}

export function describedMachine(form: MachineForm): Omit<MachineItem, 'imageUrls' | 'videoUrls'> {
  const note = form.note.trim()
  // The mark that ends a part.
  const recordNumber = form.recordNumber.replaceAll('；', '，').trim()
  return {
    machineName: form.name.trim(),
    machineType: form.type,
    ownership: form.ownership,
    description: [
      ...(note ? [note] : []),
      ...(recordNumber ? [`备案号：${recordNumber}`] : []),
      ...(form.year ? [`购置年份：${form.year}`] : []),
    ].join('；'),
  }
}
