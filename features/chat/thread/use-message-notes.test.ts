/*
 * Checks that a transcription which ends after a change of user writes nothing into the new user's
 * notes, and that the first user's finished note survives.
 */
import {act, renderHook} from '@testing-library/react-native'
import {transcribeVoiceMessage} from '@/api/messages'
import type {ChatMessage} from '@/api/schema/message'
import {useAuth} from '@/api/session'
import {AskerLeftError} from '@/api/wire/error'
import {useMessageNotes} from './use-message-notes'
import {readMessageTranscriptions} from './voice-transcriptions'

jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))
jest.mock('@/api/messages')

const signIn = (id: string) => useAuth.setState({user: {id, nickname: id, status: 'active'}})
/**
 * The empty text matters: with words in it, transcribing would never call the mocked service.
 */
const voice = (id: string) => ({id, text: '', audioUri: 'file:///voice.m4a'}) as ChatMessage

test('what one person had written down is not kept for whoever signs in meanwhile', async () => {
  signIn('demo1')
  const {result} = renderHook(() => useMessageNotes('chat'))
  jest.mocked(transcribeVoiceMessage).mockResolvedValueOnce({text: '钥匙在花盆底下'} as never)
  await act(() => result.current.transcribe(voice('1')))
  // The user changes while the request is under way, which then fails as it does for an asker who
  // has left.
  jest.mocked(transcribeVoiceMessage).mockImplementationOnce(async () => {
    signIn('demo2')
    throw new AskerLeftError()
  })
  await act(() => result.current.transcribe(voice('2')))
  // Any note saved at this point would carry the first user's whole map over to the second.
  expect(readMessageTranscriptions('chat')).toEqual({})
  signIn('demo1')
  expect(readMessageTranscriptions('chat')).toEqual({'chat:1': {text: '钥匙在花盆底下'}})
})
