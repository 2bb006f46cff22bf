/*
 * Builds the slides of one job from its publication card and its media, shows them in a strip and
 * opens the still ones in a larger preview. The strip and the preview count differently, since
 * videos are left out of the preview, so a pressed slide's position is translated before it is
 * stored. That stored page also tells video slides when to stop being active.
 */
import {type ReactNode, useState} from 'react'
import {Pressable, StyleSheet, useWindowDimensions} from 'react-native'
import type {Contract} from '@/api/schema/contract'
import type {Task} from '@/api/schema/task'
import {PublicationCard} from '@/features/cards/cover/publication-card'
import {
  type GallerySlide,
  gallerySlides,
  previewPageOf,
  slideSize,
} from '@/features/media/view/gallery-slides'
import {usePublishedMedia} from '@/features/media/view/published-media'
import {TaskImagePreview} from '@/features/media/view/task-image-preview'
import {resolveTaskMedia} from '@/features/media/view/task-media'
import type {PreviewSource} from '@/features/media/view/zoomable-images'
import {PatientImage} from '@/shell/looks/patient-image'
import {PAGE_WIDTH} from '@/shell/pages/page-column'
import {useAppTheme} from '@/shell/theme'
import {MediaStrip} from './media-strip'
import {VideoSlide} from './video-slide'

type TaskMediaGalleryProps = {item: Task | Contract; kind: 'task' | 'contract'}

/** The card, pictures and videos at the top of a job's detail. */
export function TaskMediaGallery(props: TaskMediaGalleryProps) {
  // Keyed by the job, so another job starts with a closed preview and a fresh strip.
  return <JobGallery key={props.item.id} {...props} />
}

function JobGallery({item, kind}: TaskMediaGalleryProps) {
  const {colors} = useAppTheme()
  const window = useWindowDimensions()
  const published = usePublishedMedia(kind, item.id)
  // Undefined means closed. Page 0 is a real page, so openness is tested against undefined and not
  // by truthiness.
  const [previewPage, setPreviewPage] = useState<number>()
  const {gallery, cover} = resolveTaskMedia(item, published)
  const slides = gallerySlides(gallery, cover, !!item.publication)
  const size = slideSize(Math.min(window.width, PAGE_WIDTH), !!item.publication)
  const card = item.publication && (
    <PublicationCard card={item.publication} title={item.title} {...amountAndPlace(item, kind)} />
  )
  // For a card, a video and an image this gives two sources, and the image at position 2 becomes
  // source 1.
  const sources = slides.flatMap<PreviewSource>((slide) => {
    if (slide.kind === 'video') return []
    if (slide.kind === 'image') return [slide.picture]
    return card ? [{content: card, ...size}] : []
  })

  function renderSlide(slide: GallerySlide, position: number, isCurrent: boolean) {
    // Opening the preview makes even the slide in front inactive, which pauses its video.
    if (slide.kind === 'video')
      return <VideoSlide uri={slide.uri} active={isCurrent && previewPage === undefined} {...size} />
    const open = () => setPreviewPage(previewPageOf(slides, position))
    if (slide.kind === 'card')
      return (
        <SlideButton label="放大查看封面" size={size} onPress={open}>
          {card}
        </SlideButton>
      )
    return (
      <SlideButton label={`放大查看详情图片 ${position + 1}`} size={size} onPress={open}>
        <PatientImage
          source={slide.picture}
          contentFit="cover"
          transition={160}
          accessibilityLabel={`详情媒体图片 ${position + 1}`}
          style={[styles.picture, {backgroundColor: colors.primaryButtonSoft}]}
        />
      </SlideButton>
    )
  }

  // The key remounts the strip at its first page when the number of slides changes. The index is
  // held within the sources: page 3 of two sources becomes 1. With no sources it would be -1, but
  // then the preview stays closed.
  return (
    <>
      <MediaStrip key={slides.length} slides={slides} {...size} renderSlide={renderSlide} />
      <TaskImagePreview
        open={previewPage !== undefined && sources.length > 0}
        sources={sources}
        initialIndex={Math.min(previewPage ?? 0, sources.length - 1)}
        onClose={() => setPreviewPage(undefined)}
      />
    </>
  )
}

type SlideButtonProps = {
  label: string
  size: {width: number; height: number}
  onPress: () => void
  children: ReactNode
}

const SlideButton = ({label, size, onPress, children}: SlideButtonProps) => (
  <Pressable accessibilityRole="button" accessibilityLabel={label} onPress={onPress} style={size}>
    {children}
  </Pressable>
)

/**
 * The casts check nothing at run time, so kind must match the item. A contract without a location
 * gives an empty text.
 */
const amountAndPlace = (item: Task | Contract, kind: TaskMediaGalleryProps['kind']) =>
  kind === 'contract'
    ? {amount: (item as Contract).amount, location: (item as Contract).location ?? ''}
    : {amount: (item as Task).price, location: (item as Task).dropoffLocation}

const styles = StyleSheet.create({picture: {flex: 1}})
