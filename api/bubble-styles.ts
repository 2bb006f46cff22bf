/*
 * Reads the chat bubble styles of given users or of a conversation, and saves the user's own
 * choice.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {type BubbleChoice, userBubbleStyleSchema} from './schema/bubble-style'

const styleList = z.array(userBubbleStyleSchema)

/**
 * No ids means no request, just an empty list. Otherwise they travel as one parameter, joined by
 * commas.
 */
export const fetchUserBubbleStyles = async (userIds: string[]) =>
  userIds.length
    ? styleList.parse(await api.get('/users/bubble-styles', {params: {userIds: userIds.join(',')}}))
    : []

export const fetchConversationBubbleStyles = async (conversationId: string) =>
  styleList.parse(await api.get(path`/conversations/${conversationId}/bubble-styles`))

export const updateMyBubbleStyle = async (style: BubbleChoice) =>
  userBubbleStyleSchema.parse(await api.put('/me/bubble-style', style))
