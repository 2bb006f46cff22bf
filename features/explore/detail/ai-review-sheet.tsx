/*
 * Opening the sheet sends the job to the assistant, and the state of that one mutation decides
 * what the body shows: the findings with two buttons, a failure with a retry, or a notice that the
 * job is being read. The effect and the retry button start the same call with the same values. The
 * sheet does not hold its own open state; closing and continuing are left to the parent.
 */
import {useMutation} from '@tanstack/react-query'
import {type ComponentProps, type ReactNode, useEffect} from 'react'
import {ActivityIndicator, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {analyzeAssistItem} from '@/api/assistant'
import type {Job, JobKind} from '@/api/queries/jobs'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {ChatBubbleIcon} from '@/shell/icons/chat-bubble-icon'
import {TriangleAlert, X} from '@/shell/icons/glyphs'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {radii, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'
import {AiReviewFindings} from './ai-review-findings'

type AiReviewSheetProps = {
  open: boolean
  /**
   * Give the same object from render to render: the effect compares it by reference, so a fresh
   * copy of the same job starts another call while the sheet is open.
   */
  item: Job
  kind: JobKind
  onClose: () => void
  /**
   * Pressing the button does not close the sheet by itself; the parent has to do that if it is
   * wanted.
   */
  onContinue: () => void
}

/** What the assistant makes of a job. It reads the job anew each time. */
export function AiReviewSheet({open, item, kind, onClose, onContinue}: AiReviewSheetProps) {
  const {colors, isDark} = useAppTheme()
  const {height} = useWindowDimensions()
  // Only the answer to the latest call is ever shown.
  const {mutate, ...review} = useMutation({
    // The job travels as an argument, so each call works on the values it was started with.
    mutationFn: (job: {kind: JobKind; item: Job}) => analyzeAssistItem(job.kind, job.item),
  })
  // mutate is taken out of the result because it stays the same between renders, while the rest
  // changes with each state. Depending on the whole result would start call after call. A closed
  // sheet sends nothing.
  useEffect(() => {
    if (open) mutate({kind, item})
  }, [open, kind, item, mutate])

  // In a window 800 high, the sheet may reach 672 and its body 462.
  const maxHeight = Math.round(0.84 * height)
  // The 210 points are kept for everything around the body. The findings take this as a limit and
  // the notices as their exact height, so the sheet keeps its size when reading turns into a
  // failure.
  const bodyHeight = maxHeight - 210
  // May be undefined, in which case the footer keeps its own row layout. Otherwise its styles come
  // later in the arrays and win.
  const ownLine = useOwnLine()
  const hairline = isDark ? 'rgba(255,255,255,0.1)' : 'rgba(0,0,0,0.06)'
  // The glass and the tint over it are absolute layers beneath the content, and the sheet itself
  // is transparent so that they show. In the body, the last branch also covers the first render,
  // before the effect has started the call; testing isPending there instead would leave that
  // moment without a notice.
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title="AI 帮我看"
      head={{
        icon: <ChatBubbleIcon size={15} color={colors.text} />,
        left: <View />,
        right: (
          <IconButton
            label="关闭"
            hitSlop={10}
            onPress={onClose}
            style={[styles.close, {backgroundColor: colors.primaryButtonSoft}]}
          >
            <X size={18} color={colors.text} />
          </IconButton>
        ),
        style: [styles.head, {borderBottomColor: hairline}],
        titleStyle: type(17, '800'),
      }}
      shade="rgba(0,0,0,0.30)"
      style={[styles.sheet, {maxHeight}]}
    >
      <GlassSurface
        intensity={86}
        blurTint={isDark ? 'systemMaterialDark' : 'systemMaterialLight'}
        style={styles.beneath}
      />
      <View
        style={[styles.beneath, {backgroundColor: isDark ? 'rgba(22,22,24,0.72)' : 'rgba(255,255,255,0.82)'}]}
      />

      {review.data ? (
        <>
          <AiReviewFindings kind={kind} review={review.data} maxHeight={bodyHeight} />
          <View style={[styles.footer, ownLine?.row, {borderTopColor: hairline}]}>
            <SheetButton label="知道了" onPress={onClose} style={[styles.done, ownLine?.alone]} />
            <SheetButton
              isMain
              label="让 AI 继续帮我看"
              icon={<ChatBubbleIcon size={17} color={colors.background} />}
              onPress={onContinue}
              style={[styles.onward, ownLine?.alone]}
            />
          </View>
        </>
      ) : review.isError ? (
        <Notice
          height={bodyHeight}
          badgeColor={isDark ? '#33211F' : '#FDECEA'}
          badge={<TriangleAlert size={22} color={colors.destructive} />}
          title="AI 暂时没连上"
          detail="请检查网络后重试，服务恢复后会自动接入真实模型。"
        >
          <SheetButton label="重新体检" onPress={() => mutate({kind, item})} style={styles.retry} />
        </Notice>
      ) : (
        <Notice
          height={bodyHeight}
          badgeColor={isDark ? '#1C2B25' : '#EAF7F1'}
          badge={<ActivityIndicator size="small" color={isDark ? '#6FE0B4' : '#0E7A52'} />}
          title={`AI 正在读这份${kind === 'contract' ? '合约' : '任务'}…`}
          detail={`已带入《${item.title}》`}
          detailLines={1}
        />
      )}
    </Sheet>
  )
}

/**
 * Taken from Button's own props, so the types here follow it.
 */
type SheetButtonProps = Pick<ComponentProps<typeof Button>, 'label' | 'icon' | 'onPress' | 'style'> & {
  isMain?: boolean
}

function SheetButton({isMain = false, style, ...button}: SheetButtonProps) {
  const {colors} = useAppTheme()
  // The main button swaps the theme's text and background colours, which keeps its contrast in
  // light and dark mode. An icon is not recoloured here; the caller must give it the matching
  // colour. The caller's style stands last and can override the rest.
  return (
    <Button
      {...button}
      fill={isMain ? colors.text : 'transparent'}
      color={isMain ? colors.background : colors.text}
      style={[styles.button, !isMain && {borderWidth: 1, borderColor: colors.separator}, style]}
      pressedOpacity={0.6}
    />
  )
}

type NoticeProps = {
  height: number
  badge: ReactNode
  badgeColor: string
  title: string
  detail: string
  /**
   * Left out, the text may wrap freely, as the advice after a failure does. The reading notice
   * sets 1, so a long job title is cut off.
   */
  detailLines?: number
  children?: ReactNode
}

/**
 * Serves the reading and the failed state, with children as the place for a retry button below the
 * text.
 */
function Notice({height, badge, badgeColor, title, detail, detailLines, children}: NoticeProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.notice, {height}]}>
      <View style={[styles.badge, {backgroundColor: badgeColor}]}>{badge}</View>
      <Text style={[styles.noticeTitle, {color: colors.text}]}>{title}</Text>
      <Text numberOfLines={detailLines} style={[styles.detail, {color: colors.secondaryText}]}>
        {detail}
      </Text>
      {children}
    </View>
  )
}

/**
 * done and onward share the footer 1 to 2: in a sheet 360 wide, padding and gap leave 318, which
 * gives 106 and 212. The close button is absolute, so it takes no width from the head.
 */
const styles = StyleSheet.create({
  sheet: {backgroundColor: 'transparent'},
  beneath: {...StyleSheet.absoluteFill, zIndex: -1},
  head: {minHeight: 56, paddingHorizontal: 0, paddingTop: 0, borderBottomWidth: StyleSheet.hairlineWidth},
  close: {
    position: 'absolute',
    right: 14,
    width: 34,
    height: 34,
    borderRadius: radii.round,
  },
  footer: {
    flexDirection: 'row',
    gap: 10,
    paddingHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 4,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  button: {paddingHorizontal: 8},
  done: {flex: 1},
  onward: {flex: 2},
  retry: {minWidth: 150, marginTop: 8},
  notice: {alignItems: 'center', justifyContent: 'center', padding: 28, gap: 12},
  badge: {width: 46, height: 46, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  noticeTitle: {...type(18, '700'), textAlign: 'center'},
  detail: {...type(16), textAlign: 'center'},
})
