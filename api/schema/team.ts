/*
 * Checks team data at the border of the app, both what a server answers and the form for a new
 * team, and derives each TypeScript type from its schema, so the two cannot drift apart. Schemas
 * nest: a list of teams parses every team, and each team parses its members, so one bad member
 * fails the whole answer. A default fills in for an absent field but not for null, which fails
 * unless the field is nullish or nullable.
 */
import {z} from 'zod'

/**
 * An account that is null or absent becomes an empty text, so readers deal with a plain string.
 */
const teamMemberSchema = z.object({
  id: z.string(),
  account: z
    .string()
    .nullish()
    .transform((account) => account ?? ''),
  nickname: z.string(),
  avatarUrl: z.string().default(''),
  role: z.enum(['owner', 'member']),
})
export type TeamMember = z.infer<typeof teamMemberSchema>

/**
 * An absent `isOwner` counts as not owning, whereas an absent `isPublic` counts as public.
 * `members` has no default: a team without the list is refused.
 */
export const teamSchema = z.object({
  id: z.string(),
  /** Ten digits that others join with. */
  teamCode: z.string().default(''),
  name: z.string(),
  description: z.string().default(''),
  serviceArea: z.string().default(''),
  ownerId: z.string(),
  status: z.string(),
  createdAt: z.string(),
  announcement: z.string().default(''),
  announcementUpdatedAt: z.string().default(''),
  isPublic: z.boolean().default(true),
  /** Whether the signed-in user owns it. */
  isOwner: z.boolean().default(false),
  members: z.array(teamMemberSchema),
})
export type Team = z.infer<typeof teamSchema>

export const teamInvitationSchema = z.object({
  id: z.string(),
  teamId: z.string(),
  teamName: z.string(),
  inviterName: z.string(),
  createdAt: z.string(),
})
export type TeamInvitation = z.infer<typeof teamInvitationSchema>

export const myTeamsSchema = z.object({
  teams: z.array(teamSchema),
  invitations: z.array(teamInvitationSchema),
})
export type MyTeams = z.infer<typeof myTeamsSchema>

export const teamSearchResultSchema = z.object({
  id: z.string(),
  teamCode: z.string(),
  name: z.string(),
  serviceArea: z.string().default(''),
  memberCount: z.number(),
  isMember: z.boolean(),
})
export type TeamSearchResult = z.infer<typeof teamSearchResultSchema>

export const teamCheckinSummarySchema = z.object({
  /** The day, as "YYYY-MM-DD". */
  date: z.string(),
  /** Whether the signed-in user checked in. */
  checkedIn: z.boolean(),
  checkedInCount: z.number(),
  memberCount: z.number(),
})
export type TeamCheckinSummary = z.infer<typeof teamCheckinSummarySchema>

/**
 * Without a list the members are empty while the counts stay as sent, so `checkedInCount` cannot
 * be replaced by counting `members`.
 */
export const teamCheckinDaySchema = teamCheckinSummarySchema.extend({
  members: z
    .array(z.object({id: z.string(), nickname: z.string(), checkedInAt: z.string().nullish()}))
    .default([]),
})
export type TeamCheckinDay = z.infer<typeof teamCheckinDaySchema>

/** Who stands behind a service offer: its team, or its publisher alone. */
export const abilityTeamInfoSchema = z.object({
  id: z.string().nullable(),
  name: z.string(),
  members: z.array(
    z.object({
      id: z.string(),
      nickname: z.string(),
      avatarUrl: z.string().nullish(),
      role: z.enum(['owner', 'member', 'publisher']),
    }),
  ),
})
export type AbilityTeamInfo = z.infer<typeof abilityTeamInfoSchema>

/**
 * Trimming comes before the length checks, so a name of blanks is refused as empty. The other two
 * texts may be empty but must be present.
 */
export const newTeamSchema = z.object({
  name: z.string().trim().min(1, '请输入团队名称。').max(60, '团队名称最多 60 个字。'),
  description: z.string().trim().max(1000, '团队介绍最多 1000 个字。'),
  serviceArea: z.string().trim().max(200, '服务范围最多 200 个字。'),
  isPublic: z.boolean(),
})
export type NewTeam = z.infer<typeof newTeamSchema>
