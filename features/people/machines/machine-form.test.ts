/*
 * Checks the way from a filled-in form to a stored machine and back: describedMachine has to give
 * the exact description, and machineForm has to give an equal form again.
 */
import {describedMachine, machineForm} from './machine-form'

const empty = {name: '旋耕机', type: '旋耕机', ownership: '自有', recordNumber: '', year: '', note: ''}

test.each([
  ['', {}],
  ['购置年份：2024', {year: '2024'}],
  [
    '常年旋耕；提前一天说；备案号：晋K-04216；购置年份：2019',
    {note: '常年旋耕；提前一天说', recordNumber: '晋K-04216', year: '2019'},
  ],
  // What somebody wrote themselves stays, whatever it looks like.
  ['备案号：旧的；备案号：新的', {note: '备案号：旧的', recordNumber: '新的'}],
])('a description reads back as it was filled in: %s', (description, filled) => {
  // Each row names only the fields that differ from the empty form.
  const form = {...empty, ...filled}
  const machine = {...describedMachine(form), imageUrls: [], videoUrls: []}
  expect(machine.description).toBe(description)
  expect(machineForm(machine)).toEqual(form)
})
