/*
 * Lays out what is attached to a message: pictures and films as thumbnails, everything else as
 * cards that open outside the chat. Thumbnails hand a press to the caller, which shows them large,
 * whereas a file card decides by itself how to open its address. A film's thumbnail first has a
 * still made from it, and the poster owns that still until it discards it. Long presses on either
 * kind go to the menu of the surrounding bubble.
 */
import {Image, type ImageContentFit} from 'expo-image'
import {useEffect, useState} from 'react'
import {Linking, Pressable, StyleSheet, Text, View} from 'react-native'
import {smallCopy} from '@/api/schema/media'
import type {MessageAttachment} from '@/api/schema/message'
import {filmLength} from '@/api/schema/values/duration-text'
import {onLineBack} from '@/api/wire/line-back'
import {MENU_DELAY_MS, useMessageBubble} from '@/features/chat/looks/message-bubble-context'
import {discardMedia, filmStill} from '@/platform/camera/media'
import {openFile} from '@/platform/share'
import {SymbolView} from '@/shell/icons/symbol-view'
import {PatientImage} from '@/shell/looks/patient-image'
import {textShadow} from '@/shell/looks/text-shadow'
import {radii} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {attachmentKinds} from './message-summary'

/**
 * Splits attachments in two here, once as it is and once negated, so each lands in exactly one
 * group.
 */
export const isMediaAttachment = ({type}: MessageAttachment) => type === 'image' || type === 'video'

/**
 * Used both for the cells' style and for the width of the plate, which have to agree or the rows
 * would wrap elsewhere.
 */
const CELL = 84
const GAP = 8

type MessageAttachmentsProps = {
  attachments: MessageAttachment[]
  mine: boolean
  onMediaPress: (attachment: MessageAttachment) => void
}

/** The pictures and films of a message as a grid, below them its files and places. */
export function MessageAttachments({attachments, mine, onMediaPress}: MessageAttachmentsProps) {
  const media = attachments.filter(isMediaAttachment)
  const files = attachments.filter((attachment) => !isMediaAttachment(attachment))
  // Four make a square of two by two, other numbers fill rows of up to three. The plate's width
  // adds its padding of 4 on either side: two columns give 2 × 84 + 8 + 8 = 184, three give 252 +
  // 16 + 8 = 276.
  const columns = media.length === 4 ? 2 : Math.min(3, media.length)
  const isSingle = media.length === 1
  return (
    <>
      {media.length > 0 && (
        <View
          style={isSingle ? undefined : [styles.plate, {width: columns * CELL + (columns - 1) * GAP + 8}]}
        >
          {media.map((attachment) => (
            <MediaThumbnail
              key={attachment.id}
              attachment={attachment}
              single={isSingle}
              onPress={() => onMediaPress(attachment)}
            />
          ))}
        </View>
      )}
      {files.length > 0 && (
        <View style={styles.files}>
          {files.map((attachment) => (
            <FileAttachment key={attachment.id} attachment={attachment} mine={mine} />
          ))}
        </View>
      )}
    </>
  )
}

type MediaThumbnailProps = {attachment: MessageAttachment; single: boolean; onPress: () => void}

/**
 * The poster is keyed by its address, so another film mounts a new one instead of showing the old
 * still. `!!duration` turns a length of 0 into false, since a bare 0 outside a Text is an error in
 * React Native.
 */
function MediaThumbnail({attachment, single, onPress}: MediaThumbnailProps) {
  const {openMenu} = useMessageBubble()
  const {type, name, uri, duration} = attachment
  const isVideo = type === 'video'
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${attachmentKinds[type]}：${name}，点击放大`}
      delayLongPress={MENU_DELAY_MS}
      onPress={onPress}
      onLongPress={openMenu}
      style={[styles.thumbnail, single ? styles.single : styles.cell]}
    >
      {isVideo ? (
        <VideoPoster key={uri} uri={uri} fit="cover" />
      ) : (
        <PatientImage source={smallCopy(uri)} contentFit="cover" transition={140} style={styles.picture} />
      )}
      {isVideo && (
        <View style={styles.over}>
          <View style={[styles.play, single && styles.largePlay]}>
            <SymbolView name="play.fill" size={single ? 26 : 18} tintColor="#FFFFFF" />
          </View>
          {!!duration && <Text style={styles.duration}>{filmLength(duration)}</Text>}
        </View>
      )}
    </Pressable>
  )
}

/** The first moment of a film. */
export function VideoPoster({uri, fit}: {uri: string; fit: ImageContentFit}) {
  const [still, setStill] = useState<string>()
  // Counted up only to run the effect again after a failure.
  const [tries, setTries] = useState(0)
  useEffect(() => {
    // Making a still can outlast the poster or its address. Whichever comes second discards the
    // picture: the cleanup if it was already made, otherwise the `then` branch, so it is discarded
    // once in either order.
    let isGone = false
    let made: string | undefined
    // Does nothing until a failure puts the real one here, so the cleanup can call it without a
    // check.
    let stopWaiting = () => {}
    filmStill(uri, 0, 0.6)
      .then((picture) => {
        made = picture.uri
        if (isGone) discardMedia(made)
        else setStill(made)
      })
      .catch((error: unknown) => {
        console.warn('[chat] no still of a film', error)
        // Any failure waits for the line to come back and then tries again. Nothing is registered
        // once the poster has gone, as no cleanup would be left to remove it.
        if (!isGone) stopWaiting = onLineBack(() => setTries((count) => count + 1))
      })
    return () => {
      isGone = true
      stopWaiting()
      if (made) discardMedia(made)
    }
  }, [uri, tries])
  return (
    <View style={styles.poster}>
      {still && <Image source={still} contentFit={fit} style={styles.picture} />}
    </View>
  )
}

const MEGABYTE = 1024 * 1024

/**
 * Counts in steps of 1024. 300 bytes would round to 0 and are shown as "1 KB", 1.5 megabytes as
 * "1.5 MB", and from 10 megabytes on the decimal is dropped. An unknown size and 0 both give the
 * plain word for a file.
 */
function fileSize(bytes = 0) {
  if (!bytes) return '文件'
  if (bytes < MEGABYTE) return `${Math.max(1, Math.round(bytes / 1024))} KB`
  return `${(bytes / MEGABYTE).toFixed(bytes < 10 * MEGABYTE ? 1 : 0)} MB`
}

function FileAttachment({attachment, mine}: {attachment: MessageAttachment; mine: boolean}) {
  const {foreground, secondary, openMenu} = useMessageBubble()
  const {type, name, uri, size, mimeType} = attachment
  const kind = attachmentKinds[type]

  // Chooses by the scheme of the address. A file on the web whose address has no query gets its
  // name added as one, encoded so that spaces or '&' in it do no harm. Places, and addresses with
  // a query, are opened unchanged. Whatever is neither local and one's own nor http(s) ends in the
  // first dialog, and anything thrown on the way in the second.
  async function open() {
    try {
      // Local addresses mean something only on the device that wrote them, hence `mine`. The
      // `await` matters: without it a rejection would leave the function past the `catch`.
      if (mine && /^(file|content|blob):/i.test(uri)) return await openFile(uri, mimeType)
      // The server saves it under this name. An address with a query of its own may be signed.
      const address =
        type === 'file' && /^https?:[^?]+$/i.test(uri) ? `${uri}?name=${encodeURIComponent(name)}` : uri
      // Others could write any address here, one that dials a number too.
      if (/^https?:/i.test(uri) && (await Linking.canOpenURL(address))) await Linking.openURL(address)
      else showDialog(`无法打开${kind}`, '当前设备没有可打开此内容的应用。')
    } catch {
      showDialog('打开失败', '请稍后重试。')
    }
  }

  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={`打开${kind}：${name}`}
      delayLongPress={MENU_DELAY_MS}
      onPress={() => void open()}
      onLongPress={openMenu}
      style={styles.file}
    >
      <View style={styles.fileIcon}>
        <SymbolView
          name={type === 'location' ? 'mappin.and.ellipse' : 'doc.fill'}
          size={20}
          tintColor={foreground}
        />
      </View>
      <View style={styles.fileWords}>
        <Text numberOfLines={2} style={[styles.fileName, {color: foreground}]}>
          {name}
        </Text>
        <Text style={[styles.fileMeta, {color: secondary}]}>
          {type === 'location' ? '位置' : fileSize(size)}
        </Text>
      </View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  plate: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: GAP,
    padding: 4,
    borderRadius: 12,
    backgroundColor: 'rgba(120,130,140,0.16)',
  },
  thumbnail: {overflow: 'hidden', backgroundColor: '#E5E7EB', boxShadow: '0 1px 4px rgba(17,24,39,0.12)'},
  single: {width: 108, height: 176, borderRadius: 12},
  cell: {width: CELL, height: CELL, borderRadius: 8},
  picture: {width: '100%', height: '100%'},
  over: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center'},
  play: {
    width: 32,
    height: 32,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  largePlay: {width: 44, height: 44},
  duration: {
    position: 'absolute',
    right: 6,
    bottom: 4,
    color: '#FFFFFF',
    fontSize: 11,
    fontWeight: '600',
    fontVariant: ['tabular-nums'],
    ...textShadow('rgba(0,0,0,0.7)', 3),
  },
  poster: {width: '100%', height: '100%', backgroundColor: '#111111'},
  files: {flexDirection: 'row', flexWrap: 'wrap', gap: 6, maxWidth: 260},
  file: {
    width: 248,
    maxWidth: '100%',
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 10,
    borderRadius: 10,
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  fileIcon: {
    width: 40,
    height: 46,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.12)',
  },
  fileWords: {flex: 1, gap: 2},
  fileName: {fontSize: 13, lineHeight: 18, fontWeight: '700'},
  fileMeta: {fontSize: 11, lineHeight: 15, opacity: 0.72},
})
