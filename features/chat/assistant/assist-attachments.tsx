/*
 * Draws the files of a question in two places: as removable chips while it is being written, and
 * inside the bubble once it is sent. Both take the same attachment records and share the icon
 * table and the style that lets long names shrink. Nothing is kept here: a removal goes up through
 * the callback, and the chip disappears when the parent passes a shorter list. Sent images appear
 * as pictures, while in the tray they get an icon and a name like other files.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {AssistAttachment} from '@/api/schema/assistant'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {PatientImage} from '@/shell/looks/patient-image'
import {radii, type, useAppTheme} from '@/shell/theme'

/**
 * Keyed by the attachment's type: a new type needs an entry here, or its symbol would have no
 * name.
 */
const icons = {image: 'photo.fill', video: 'video.fill', file: 'doc.fill'}

/**
 * The callback gets the whole attachment, so its owner has the uri at hand as well as the id.
 */
type AttachmentTrayProps = {attachments: AssistAttachment[]; onRemove: (attachment: AssistAttachment) => void}

/** What goes along with the next question. */
export const AttachmentTray = ({attachments, onRemove}: AttachmentTrayProps) => (
  <View style={styles.tray}>
    {attachments.map((attachment) => (
      <AttachmentChip key={attachment.id} attachment={attachment} onRemove={() => onRemove(attachment)} />
    ))}
  </View>
)

/**
 * The remove button's label contains the file name, so that a screen reader can tell several chips
 * apart.
 */
function AttachmentChip({attachment, onRemove}: {attachment: AssistAttachment; onRemove: () => void}) {
  const {colors} = useAppTheme()
  // Renamed because `type` is already the theme's function for text styles in this module.
  const {type: kind, name} = attachment
  return (
    <View style={[styles.chip, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <SymbolView name={icons[kind]} size={18} tintColor={colors.secondaryText} />
      <Text numberOfLines={1} style={[type(13), styles.name, {color: colors.text}]}>
        {name}
      </Text>
      <IconButton label={`移除 ${name}`} hitSlop={8} onPress={onceATap(onRemove)} style={styles.remove}>
        <SymbolView name="xmark.circle.fill" size={20} tintColor={colors.tertiaryText} />
      </IconButton>
    </View>
  )
}

/** The files of a question, inside its bubble. */
export const AssistAttachments = ({attachments}: {attachments: AssistAttachment[]}) => (
  <View style={styles.sent}>
    {attachments.map(({id, type: kind, uri, name}) =>
      kind === 'image' ? (
        <PatientImage
          key={id}
          source={uri}
          contentFit="cover"
          accessibilityLabel={`图片：${name}`}
          style={styles.thumbnail}
        />
      ) : (
        <SentFile key={id} icon={icons[kind]} name={name} />
      ),
    )}
  </View>
)

/**
 * Icon and name take the background colour rather than the text colour, since the pill lies inside
 * a coloured bubble.
 */
function SentFile({icon, name}: {icon: string; name: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.pill}>
      <SymbolView name={icon} size={16} tintColor={colors.background} />
      <Text numberOfLines={1} style={[type(13), styles.name, {color: colors.background}]}>
        {name}
      </Text>
    </View>
  )
}

/**
 * Two chips of at most 48% share a line once the tray is 200 wide, where the remaining 4% covers
 * the gap of 8. Two thumbnails take 116 + 6 + 116 = 238 of the 248 allowed, so a third one wraps.
 * Names may shrink, which keeps a long one from pushing the remove button out of its chip.
 */
const styles = StyleSheet.create({
  tray: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 8,
    marginBottom: 10,
  },
  chip: {
    maxWidth: '48%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingLeft: 12,
    borderRadius: radii.control,
    borderWidth: 1,
  },
  name: {flexShrink: 1},
  remove: {width: 36, height: 36},
  sent: {maxWidth: 248, flexDirection: 'row', flexWrap: 'wrap', gap: 6},
  thumbnail: {width: 116, height: 92, borderRadius: 12},
  pill: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 16,
    backgroundColor: 'rgba(127, 127, 127, 0.35)',
  },
})
