/*
 * Shows message content as one run of text. contentToParts splits it; a part with text is drawn as
 * it is, and another is looked up by its emoji id and drawn as that emoji's character.
 */
import {type StyleProp, Text, type TextStyle} from 'react-native'
import {contentToParts} from '@/features/emoji/emoji-content'
import {getFluentEmoji} from '@/features/emoji/fluent-emojis'

type RichMessageContentProps = {
  content: string
  color: string
  style?: StyleProp<TextStyle>
  numberOfLines?: number
  selectable?: boolean
}

/** The words of a message, with its picture emoji as characters. */
export function RichMessageContent({
  content,
  color,
  style,
  numberOfLines,
  selectable = false,
}: RichMessageContentProps) {
  // `color` comes after `style` and so wins over a color in it. An emoji id that is not found
  // leaves no character.
  return (
    <Text
      accessible={selectable}
      selectable={selectable}
      numberOfLines={numberOfLines}
      style={[style, {color}]}
    >
      {contentToParts(content).map(({text, emojiId}) => text ?? getFluentEmoji(emojiId)?.character)}
    </Text>
  )
}
