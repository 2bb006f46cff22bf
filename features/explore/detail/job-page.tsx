/*
 * Puts together the full page of one loaded job and handles what can be done with it: taking it
 * on, contacting the publisher, sharing, reporting and opening the AI review. Each render derives
 * the facts from `job` and passes them down, so a reloaded job changes text and buttons together.
 * Taking a job on runs from the footer button through a dialog into `useAcceptJob`, whose outcome
 * decides between the alert and the link to the user's own jobs. The section rail and the scroll
 * view share the state of `useSectionScroll`, fed by the `onLayout` of the title and the sections.
 */
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Animated from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {acceptContract} from '@/api/contracts'
import {changed} from '@/api/queries/changed'
import {fetchJob, type Job, jobChanged, type JobKind} from '@/api/queries/jobs'
import {useAuth} from '@/api/session'
import {acceptTask} from '@/api/tasks'
import {failureText} from '@/api/wire/failure-text'
import {orFound} from '@/api/wire/or-found'
import {useDirectChat} from '@/features/messages/store/use-direct-chat'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {useAction} from '@/shell/controls/use-action'
import {Heart, HeartSolid, ShareIos} from '@/shell/icons/glyphs'
import {exploreTitleBarHeight} from '@/shell/pages/explore-title-bar'
import {CappedText} from '@/shell/looks/capped-text'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {useOpenTab} from '@/shell/pages/use-open-tab'
import {radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {openFeedbackMail} from '@/shell/windows/feedback-mail'
import {shareText} from '@/shell/windows/share-text'
import {AiReviewSheet} from './ai-review-sheet'
import {jobFacts, type PrimaryButton, primaryButton, wholePay} from './job-facts'
import {JobHeading, JobPlace} from './job-heading'
import {AiEntry, JobNotice, PublisherSection, Requirements, WorkContent} from './job-sections'
import {SectionRail, useSectionScroll} from './section-rail'
import {ShareCoverSheet} from './share-cover-sheet'
import {TaskMediaGallery} from './task-media-gallery'

type JobPageProps = {
  id: string
  kind: JobKind
  /**
   * Comes from the query of the surrounding screen, so a poll or reload arrives here as a new
   * prop.
   */
  job: Job
  onBack: () => void
  /**
   * In the overlay this closes it first and then opens the tab, so the page needn't know how it is
   * shown.
   */
  onOpenOwnJobs: () => void
}

export function JobPage({id, kind, job, onBack, onOpenOwnJobs}: JobPageProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const insets = useSafeAreaInsets()
  // Selects just the id, so other changes to the session don't redraw the page. It is undefined
  // when there is no user.
  const userId = useAuth(({user}) => user?.id)
  // Held here and not in the footer, because the alert in the scroll view and the link in the
  // footer both depend on the outcome.
  const accept = useAcceptJob(kind, id, userId)
  // One value for both sheets, so they can't be open together. Undefined means that neither is.
  const [openSheet, setOpenSheet] = useState<'cover' | 'review'>()
  const titleBarHeight = exploreTitleBarHeight(insets.top)
  // What isn't named here is collected in `rail` and goes to `SectionRail` unchanged.
  const {scroll, updateActiveSection, placeTitle, placeSection, scrollToSection, ...rail} =
    useSectionScroll(titleBarHeight)
  const isContract = kind === 'contract'
  const facts = jobFacts(kind, job)
  // Without the check of `userId`, a missing user and a missing taker would both be undefined and
  // count as equal.
  const isTaker = !!userId && facts.takerId === userId
  const closeSheet = () => setOpenSheet(undefined)

  function handlePrimary() {
    // `primaryButton` doesn't know the publisher, so on a waiting job the button stays enabled for
    // them too. They are stopped here, before a dialog could start `accept.run`.
    if (userId === facts.publisherId)
      return showDialog(`不能接自己发布的${isContract ? '合约' : '任务'}`, '等邻居来接单，有人接了会通知你。')
    const terms = isContract
      ? '接单后将进入履约流程，请确认时间、地点与作业要求。'
      : '接单后发布者将看到你的信息，请尽快联系并按约完成。'
    // `wholePay` gives undefined for a price by unit or when no number of people is known, and the
    // filter then drops its line. For '3 人' and a total of 900.00 the message begins with 人数：3
    // 人，¥900.00 是全部报酬, and the terms follow on the next line.
    showDialog(
      isContract ? '确认承接合约？' : '确认接下任务？',
      [wholePay(facts.amount, job.publication), terms].filter(Boolean).join('\n'),
      [
        {text: '再看看', style: 'cancel'},
        {text: '确认接单', onPress: accept.run},
      ],
    )
  }
  function openReview() {
    selectionHaptic()
    setOpenSheet('review')
  }
  // Closes the sheet before leaving, since `openSheet` would otherwise still be 'review' when the
  // user comes back to this page.
  function continueReview() {
    closeSheet()
    // Hands over kind and id alone, not the loaded job.
    router.navigate({pathname: '/explore-ai', params: {ctx: kind, id}})
  }
  const openMore = () =>
    showMoreActions({kind, id, title: facts.title}, userId === facts.publisherId, () => setOpenSheet('cover'))

  // For the publisher and the taker `strangerId` is undefined, which makes 联系 open the messages
  // tab. The link to the own jobs needs both an attempt that ended on this page and a job that
  // names the user, so a job taken earlier doesn't show it. If an attempt failed but the reloaded
  // job names the user after all, the link appears and the alert is held back.
  return (
    <GlassPage
      title={isContract ? '合约详情' : '任务详情'}
      onBack={onBack}
      rightAction={<HeaderActions title={facts.title} description={facts.description} />}
      over={<SectionRail {...rail} onChoose={scrollToSection} titleBarHeight={titleBarHeight} />}
      footer={
        <AcceptFooter
          kind={kind}
          primary={primaryButton(kind, facts, userId, accept.busy)}
          strangerId={[facts.publisherId, facts.takerId].includes(userId) ? undefined : facts.publisherId}
          onPrimary={handlePrimary}
          onMore={openMore}
          onOpenOwnJobs={accept.hasEnded && isTaker ? onOpenOwnJobs : undefined}
        />
      }
    >
      {() => (
        <>
          <Animated.ScrollView
            ref={scroll}
            onScroll={updateActiveSection}
            scrollEventThrottle={16}
            contentContainerStyle={[
              styles.content,
              {paddingTop: titleBarHeight + 18, paddingBottom: insets.bottom + 34},
            ]}
          >
            <TaskMediaGallery item={job} kind={kind} />
            <JobHeading kind={kind} facts={facts} onLayout={placeTitle} />
            <JobPlace place={facts.place} />
            <WorkContent facts={facts} onLayout={placeSection('content')} />
            <Requirements facts={facts} onLayout={placeSection('requirements')} />
            <JobNotice kind={kind} />
            <PublisherSection publisherId={facts.publisherId} onLayout={placeSection('publisher')} />
            <AiEntry kind={kind} onPress={openReview} />
            {!!accept.failure && !isTaker && (
              <Text
                selectable
                role="alert"
                accessibilityLiveRegion="polite"
                // The button lies below the page, whose end may be far out of sight.
                onLayout={() => scroll.current?.scrollToEnd({animated: true})}
                style={[styles.failure, {color: colors.destructiveText}]}
              >
                {accept.failure}
              </Text>
            )}
          </Animated.ScrollView>
          <ShareCoverSheet open={openSheet === 'cover'} onClose={closeSheet} kind={kind} facts={facts} />
          <AiReviewSheet
            open={openSheet === 'review'}
            onClose={closeSheet}
            onContinue={continueReview}
            item={job}
            kind={kind}
          />
        </>
      )}
    </GlassPage>
  )
}

/** Takes a job on. It counts as done when every list that shows the job has heard of it. */
function useAcceptJob(kind: JobKind, id: string, userId?: string) {
  // Three states: undefined before and during an attempt, an empty object after success, and an
  // object with `failure` after an error.
  const [outcome, setOutcome] = useState<{failure?: string}>()
  const {busy, run} = useAction(
    (error) => {
      // The outcome is set before the reload starts, so the message doesn't wait for the network.
      setOutcome({failure: failureText(error)})
      // A neighbour may have been faster.
      void changed(kind)
    },
    async () => {
      // Removes the alert of an earlier attempt, so an old failure doesn't stand beside a running
      // one.
      setOutcome(undefined)
      // A failed call may still have reached the server. The second argument looks the job up
      // again and the third decides whether the find counts as success, which it does when the
      // taker is this user.
      const job = await orFound<Job>(
        kind === 'contract' ? acceptContract(id) : acceptTask(id),
        () => fetchJob(kind, id),
        (found) => jobFacts(kind, found).takerId === userId,
      )
      selectionHaptic()
      // Awaited before the outcome is set: the link to the own jobs would otherwise appear while
      // their list still lacks this one.
      await jobChanged(kind, job)
      setOutcome({})
    },
  )
  // `hasEnded` is true after a failure as well, so a caller that means success has to check more
  // than that.
  return {busy, run, hasEnded: outcome !== undefined, failure: outcome?.failure}
}

/** The like is a sign for oneself: it lasts as long as the page. */
function HeaderActions({title, description}: {title: string; description: string}) {
  const {colors} = useAppTheme()
  // Kept in this component alone: nothing is sent or stored, and a page opened anew starts without
  // the like.
  const [liked, setLiked] = useState(false)
  return (
    <View style={styles.headerActions}>
      <IconButton
        label="分享"
        onPress={() => void shareText(`${title}\n${description}`)}
        style={styles.headerAction}
      >
        <ShareIos size={19} color={colors.text} />
      </IconButton>
      <IconButton
        label={liked ? '取消点赞' : '点赞'}
        onPress={onceATap(() => setLiked(!liked))}
        style={styles.headerAction}
      >
        {liked ? (
          <HeartSolid size={19} color={colors.destructive} />
        ) : (
          <Heart size={19} color={colors.text} />
        )}
      </IconButton>
    </View>
  )
}

type AcceptFooterProps = {
  kind: JobKind
  primary: PrimaryButton
  /** Who offers the job, unless it already has a chat among the user's messages. */
  strangerId?: string
  /**
   * Asks first: the job is taken on only after the dialog has been confirmed.
   */
  onPrimary: () => void
  onMore: () => void
  /** Leads to the jobs of one's own, once this one belongs to them. */
  onOpenOwnJobs?: () => void
}

function AcceptFooter(props: AcceptFooterProps) {
  const {kind, primary, strangerId, onPrimary, onMore, onOpenOwnJobs} = props
  const {colors} = useAppTheme()
  const openTab = useOpenTab()
  const chat = useDirectChat('私信打开失败')
  // The main button is drawn in every state, because its label also tells why it can't be pressed.
  // The link comes below the row and makes the footer taller only when there is a handler for it.
  return (
    <>
      <View style={styles.row}>
        <Button
          label={primary.label}
          soft={primary.soft}
          disabled={!primary.enabled}
          onPress={onPrimary}
          style={styles.primary}
          pressedOpacity={0.72}
        />
        <Button
          soft
          label="联系"
          busy={chat.busy}
          onPress={() => (strangerId ? void chat.run(strangerId) : openTab('/messages'))}
          style={styles.contact}
        />
        <IconButton
          label="更多操作"
          onPress={onMore}
          style={[styles.more, {backgroundColor: colors.primaryButtonSoft}]}
        >
          <CappedText largest={1.3} style={[styles.label, {color: colors.primaryButtonSoftText}]}>
            •••
          </CappedText>
        </IconButton>
      </View>
      {onOpenOwnJobs && (
        <Pressable accessibilityRole="link" onPress={onOpenOwnJobs} style={styles.link}>
          <Text style={[styles.label, {color: colors.tint}]}>
            查看我的{kind === 'contract' ? '合约' : '任务'}
          </Text>
        </Pressable>
      )}
    </>
  )
}

/**
 * Just what the mail needs to identify the job, so the functions below don't depend on the page or
 * its state.
 */
type ReportedJob = {kind: JobKind; id: string; title: string}

function showMoreActions(job: ReportedJob, isPublisher: boolean, openShareCover: () => void) {
  // Publishers get no entry for reporting their own job. `as const` keeps the style a literal
  // type, where it could otherwise widen to string.
  showDialog('更多操作', undefined, [
    {text: '生成分享封面', onPress: openShareCover},
    ...(isPublisher ? [] : [{text: '举报', style: 'destructive' as const, onPress: () => askForReason(job)}]),
    {text: '取消', style: 'cancel'},
  ])
}

/**
 * Each text is used twice, as the label of a button and word for word in the mail.
 */
const reasons = ['内容不实', '不当内容', '骚扰或广告']

function askForReason(job: ReportedJob) {
  // Choosing a reason opens the mail at once, without a further question. For the task 搬瓦上房顶 with
  // id t/1 and the first reason the text reads 举报原因：内容不实, then 任务：搬瓦上房顶, then 编号：t/1, each on its
  // own line.
  showDialog('举报内容', '请选择举报原因', [
    ...reasons.map((reason) => ({text: reason, onPress: () => void report(job, reason)})),
    {text: '取消', style: 'cancel'},
  ])
}

/** The server takes no reports: they go to the people of the platform by mail. */
const report = ({kind, id, title}: ReportedJob, reason: string) =>
  openFeedbackMail(`举报原因：${reason}\n${kind === 'contract' ? '合约' : '任务'}：${title}\n编号：${id}`)

/**
 * `more` swaps a fixed height for a `minHeight`, so it can grow with its content. `label` is
 * shared by the dots and the link, so a change affects both.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 24},
  failure: type(16, '600'),
  // Reaches into the title's empty end, which keeps the title in the middle.
  headerActions: {flexDirection: 'row', marginLeft: -36},
  headerAction: {width: 40},
  row: {flexDirection: 'row', gap: 8},
  // It tells how far the job is, also when there is nothing to press.
  primary: {flex: 1, opacity: 1, paddingHorizontal: 2},
  contact: {width: 92, paddingHorizontal: 2},
  more: {width: 72, height: 'auto', minHeight: 52, borderRadius: radii.control},
  label: type(17, '700'),
  link: {minHeight: 48, alignItems: 'center', justifyContent: 'center'},
})
