/*
 * Lays out one loaded task or contract as a scrolling page with a title bar, a footer for taking
 * the job on and a rail that leads to its parts. `jobFacts` turns the job into the texts read by
 * the heading, the sections and the cover sheet, while the gallery and the review sheet get the
 * job itself. Accepting goes through a confirmation dialog into `useAcceptJob`, whose outcome
 * returns as a failure text or as the way to one's own jobs.
 */
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {StyleSheet, Text} from 'react-native'
import Animated from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {Job, JobKind} from '@/api/queries/jobs'
import {useAuth} from '@/api/session'
import {TaskMediaGallery} from '@/features/task-media/task-media-gallery'
import {showDialog} from '@/shell/dialog'
import {exploreTitleBarHeight} from '@/shell/explore-title-bar'
import {GlassPage} from '@/shell/glass-page'
import {pageColumn} from '@/shell/page-column'
import {selectionHaptic} from '@/shell/selection-haptic'
import {type, useAppTheme} from '@/shell/theme'
import {AcceptFooter} from './accept-footer'
import {AiEntry} from './ai-entry'
import {AiReviewSheet} from './ai-review-sheet'
import {HeaderActions} from './header-actions'
import {jobFacts, primaryButton} from './job-facts'
import {JobHeading, JobPlace} from './job-heading'
import {JobNotice, Requirements, WorkContent} from './job-sections'
import {showMoreActions} from './more-actions'
import {PublisherSection} from './publisher-section'
import {SectionRail} from './section-rail'
import {ShareCoverSheet} from './share-cover-sheet'
import {useAcceptJob} from './use-accept-job'
import {useSectionScroll} from './use-section-scroll'

type JobPageProps = {
  id: string
  kind: JobKind
  job: Job
  onBack: () => void
  onOpenOwnJobs: () => void
}

export function JobPage({id, kind, job, onBack, onOpenOwnJobs}: JobPageProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const insets = useSafeAreaInsets()
  const userId = useAuth(({user}) => user?.id)
  // `accepted` is undefined until a run ends and false after a failure, so the footer gets
  // `onOpenOwnJobs` after a success alone. A new run clears the old outcome first, which removes
  // the failure text; a second failure is then laid out afresh and scrolled to again.
  const accept = useAcceptJob(kind, id)
  // One value serves both sheets, so they cannot be open together; undefined means neither.
  const [openSheet, setOpenSheet] = useState<'cover' | 'review'>()
  // Content scrolls beneath the title bar, so its top padding includes this height: with a bar of
  // 100 the gallery starts at 118.
  const titleBarHeight = exploreTitleBarHeight(insets.top)
  // What is not picked out by name lands in `rail` and is spread into SectionRail, which needs
  // `active`, `offset` and `titleAnchor` from it.
  const {scroll, updateActiveSection, placeTitle, placeSection, scrollToSection, ...rail} =
    useSectionScroll(titleBarHeight)
  const isContract = kind === 'contract'
  const facts = jobFacts(kind, job)
  const closeSheet = () => setOpenSheet(undefined)

  function handlePrimary() {
    showDialog(
      isContract ? '确认承接合约？' : '确认接下任务？',
      isContract
        ? '接单后将进入履约流程，请确认时间、地点与作业要求。'
        : '接单后发布者将看到你的信息，请尽快联系并按约完成。',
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
  // The sheet's state lives in this page, which can stay mounted beneath the assistant's route.
  // Left at 'review', the sheet would be open again on coming back.
  function continueReview() {
    closeSheet()
    router.navigate({pathname: '/explore-ai', params: {ctx: kind, id}})
  }
  // Without a signed-in user `userId` is undefined and matches no publisher id, so reporting is
  // offered; the job's own publisher does not get it.
  const openMore = () =>
    showMoreActions({kind, id, title: facts.title}, userId === facts.publisherId, () => setOpenSheet('cover'))

  // The placed sections have to keep the order content, requirements, publisher, because
  // `sectionAt` tests the publisher's top first and falls back to content.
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
          onPrimary={handlePrimary}
          onMore={openMore}
          onOpenOwnJobs={accept.accepted ? onOpenOwnJobs : undefined}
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
            {!!accept.failure && (
              <Text
                selectable
                role="alert"
                // The button lies below the page, whose end may be far out of sight.
                onLayout={() => scroll.current?.scrollToEnd({animated: true})}
                style={[styles.failure, {color: colors.destructive}]}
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

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 24},
  failure: type(16, '600'),
})
