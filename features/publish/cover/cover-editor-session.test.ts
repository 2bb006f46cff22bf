/*
 * Checks the history and the hand-over of the cover editor session on the store itself, without
 * rendering. The store outlives each test, so beforeEach begins a fresh session.
 */
import {makeDraft} from '@/features/publish/draft/publish-draft'
import {useCoverEditorSession} from './cover-editor-session'

/**
 * Kept as a function: a state read before a change would be out of date after it.
 */
const session = useCoverEditorSession.getState
const draft = makeDraft('form', {content: '收玉米', amount: '80', sticker: 'apple'})
const apply = jest.fn()
beforeEach(() => {
  apply.mockClear()
  session().begin(draft, apply)
})

test('a drag is one step, and a step that changes nothing is none', () => {
  session().change({stickerRotation: 1})
  session().startInteraction()
  // Forty changes, up to 41, yet one undo returns to 1.
  for (let angle = 2; angle < 42; angle++) session().change({stickerRotation: angle})
  session().endInteraction()
  session().undo()
  expect(session().draft?.stickerRotation).toBe(1)

  session().startInteraction()
  session().endInteraction()
  // Equal to the present value, so it adds no step and leaves the redo to 41 intact.
  session().change({stickerRotation: 1})
  expect(session().past).toHaveLength(1)
  session().redo()
  expect(session().draft?.stickerRotation).toBe(41)

  session().undo()
  session().change({eyebrow: '帮帮忙'})
  expect(session().future).toEqual([])
})

test('fifty steps can be taken back', () => {
  // Of 51 steps the oldest is dropped, so undoing stops at 1, not at the bare draft.
  for (let angle = 1; angle <= 51; angle++) session().change({stickerRotation: angle})
  for (let step = 0; step < 60; step++) session().undo()
  expect(session().draft?.stickerRotation).toBe(1)
  for (let step = 0; step < 60; step++) session().redo()
  expect(session().draft?.stickerRotation).toBe(51)
})

test('only the decoration is handed back, cleared fields too, and nothing after the end', () => {
  // The amount is no decoration and must not reach apply.
  session().change({eyebrow: null, amount: '90'})
  expect(apply).not.toHaveBeenCalled()
  session().finish()
  expect(apply.mock.calls).toEqual([[{sticker: 'apple', eyebrow: null}]])
  session().cancel()
  session().change({eyebrow: '帮帮忙'})
  session().finish()
  expect(apply).toHaveBeenCalledTimes(1)
  expect(session().draft).toBeUndefined()
})
