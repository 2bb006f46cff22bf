import type {Ability} from '@/api/schema/ability'

const oneLine = (text: string) => text.replace(/[\r\n]+/g, ' ').trim()

/** The message that chats show as the card of an offer. It always has three lines. */
export const abilityShareText = ({title, location, id}: Pick<Ability, 'title' | 'location' | 'id'>) =>
  [`[能力分享] ${oneLine(title)}`, oneLine(location), `tolvane://abilities/${encodeURIComponent(id)}`].join(
    '\n',
  )
