/*
 * Loads a service offer and lets its texts, team, place, radius and pictures be edited, with one
 * save for everything. The form holds just the edits and lays them over an offer: the loaded one
 * for display, a newly fetched one when saving. Picture edits are kept as functions and not as a
 * finished list, so that they can be applied to either. After a save the edits that were sent are
 * cleared, and the screen goes back unless more was changed meanwhile.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams} from 'expo-router'
import {type ReactNode, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {fetchAbility, updateAbility} from '@/api/abilities'
import {hasSavedAbilityCoordinates} from '@/api/offer-place'
import {abilityQuery} from '@/api/queries/abilities'
import {keep} from '@/api/queries/changed'
import type {Ability, AbilityChanges} from '@/api/schema/ability'
import {parseServiceRadiusKm} from '@/api/schema/publication'
import {failureText} from '@/api/wire/failure-text'
import {PublishTeamPicker} from '@/features/teams/publish-team-picker'
import {IconButton} from '@/shell/controls/icon-button'
import {useAction} from '@/shell/controls/use-action'
import {WaitingLine} from '@/shell/controls/waiting-line'
import {ArrowLeft, Check, Page} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {useLeaveEdited} from '@/shell/windows/ask-to-give-up'
import {AbilityFieldEditor} from './ability-field-editor'
import {CoverCard, type ServicePictures} from './cover-card'
import {LocationCard, type ServicePlace} from './location-card'

const TITLE = '编辑能力集'

/** How the publisher edits a service offer. */
export function AbilityManageScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  const ability = useQuery(abilityQuery(id))
  // The key gives another offer a form without edits instead of carrying over those of the last
  // one. Data that is there is shown even if a later load fails.
  if (ability.data) return <ManageForm key={ability.data.id} ability={ability.data} />
  return (
    <GlassScreen title={TITLE}>
      <ListState query={ability} failed={{title: '能力集加载失败', line: failureText(ability.error)}} />
    </GlassScreen>
  )
}

type Form = ServicePlace & {title: string; content: string; teamId: string; pictures: ServicePictures}
/** Only what was changed here. Everything else stays as it may have been changed on another phone. */
type Edits = Partial<Omit<Form, 'pictures'>> & {
  pictures: ((pictures: ServicePictures) => ServicePictures)[]
}
/**
 * One shared object, because `save` recognises a form without edits by identity and not by
 * content.
 */
const nothingEdited: Edits = {pictures: []}

/**
 * A radius of 5000 metres becomes the text `5`, and a missing or zero radius becomes the empty
 * string.
 */
function formOf({title, content, location, latitude, longitude, publication}: Ability): Form {
  const {serviceRadiusMeters, teamId, imageUrl, mediaItems} = publication
  const items = mediaItems ?? []
  // A cover that is missing from the media items is put in front of them: cover `a` with the item
  // `b` gives `a`, `b`. Without a cover the items stay as they are.
  const isListed = !imageUrl || items.some(({mediaUrl}) => mediaUrl === imageUrl)
  return {
    title,
    content,
    location,
    point: hasSavedAbilityCoordinates(latitude, longitude)
      ? {latitude: latitude as number, longitude: longitude as number}
      : undefined,
    radiusKm: serviceRadiusMeters ? String(serviceRadiusMeters / 1000) : '',
    teamId: teamId ?? '',
    pictures: {
      cover: imageUrl ?? '',
      items: isListed ? items : [{mediaType: 'image', mediaUrl: imageUrl}, ...items],
    },
  }
}

/**
 * The changes are spread last, so an edited field hides the saved one. The picture functions run
 * in the order in which they were added, each on the result of the one before, beginning with the
 * pictures of the offer passed in.
 */
function edited(ability: Ability, {pictures, ...changes}: Edits): Form {
  const saved = formOf(ability)
  return {...saved, ...changes, pictures: pictures.reduce((left, change) => change(left), saved.pictures)}
}

function changesOf(ability: Ability, edits: Edits): AbilityChanges {
  const {title, content, location, point, radiusKm, teamId, pictures} = edited(ability, edits)
  const {publication} = ability
  // The publication goes out as one object, so an edit of the team alone also sends the radius and
  // pictures of the offer passed in. With an outdated offer that would undo changes made
  // elsewhere.
  const isCardEdited = 'radiusKm' in edits || 'teamId' in edits || edits.pictures.length > 0
  // A key in `edits` is enough for a field to be sent, even if its value is the old one. The
  // coordinates go out along with `location`, as null if there is no point. A new cover serves as
  // its own thumbnail, and without a cover both are undefined.
  return {
    ...('title' in edits && {title}),
    ...('content' in edits && {content}),
    ...('location' in edits && {
      location,
      latitude: point?.latitude ?? null,
      longitude: point?.longitude ?? null,
    }),
    ...(isCardEdited && {
      publication: {
        ...publication,
        serviceRadiusMeters: parseServiceRadiusKm(radiusKm),
        teamId: teamId || undefined,
        imageUrl: pictures.cover || undefined,
        // The small picture belongs to the cover that it was made of.
        thumbnailUrl:
          (pictures.cover === publication.imageUrl && publication.thumbnailUrl) ||
          pictures.cover ||
          undefined,
        mediaItems: pictures.items,
      },
    }),
  }
}

function ManageForm({ability}: {ability: Ability}) {
  const {colors, isDark} = useAppTheme()
  const goBack = useGoBack()
  const [edits, setEdits] = useState(nothingEdited)
  const [isUploading, setIsUploading] = useState(false)
  const form = edited(ability, edits)
  const {title, content, location, point, teamId, pictures} = form
  // `point` is written before the changes: a new `location` alone keeps the point shown now, while
  // a change that brings its own `point` wins.
  const change = (changes: Partial<Omit<Form, 'pictures'>>) =>
    setEdits((edits) => ({
      ...edits,
      // The words for a place and its point belong together.
      ...('location' in changes && {point}),
      ...changes,
    }))
  // A falsy result puts the radius among the missing fields below and so blocks saving.
  const serviceRadiusMeters = parseServiceRadiusKm(form.radiusKm)

  const save = useAction(
    '保存失败',
    async () => {
      // Fetched anew so that the edits are laid over the latest state. If two picture changes were
      // sent and a third was made during the save, the slice below leaves the third; edited fields
      // stay in `edits` and go out again with the next save.
      const answer = await updateAbility(ability.id, changesOf(await fetchAbility(ability.id), edits))
      await keep(abilityQuery(ability.id), answer, 'ability')
      // Once more they would add the same pictures again.
      setEdits((now) =>
        now === edits ? nothingEdited : {...now, pictures: now.pictures.slice(edits.pictures.length)},
      )
      // The last function gets this as `saved`. If `edits` is neither the shared empty object nor
      // the one just saved, it holds newer changes, and the screen stays open.
      return edits
    },
    // What was changed meanwhile is not saved yet.
    (saved) => [nothingEdited, saved].includes(edits) && goBack(),
  )
  const missing = [
    title.trim() ? '' : '能力名称',
    location.trim() ? '' : '地点',
    serviceRadiusMeters ? '' : '服务半径',
    content.trim() ? '' : '描述',
  ].filter(Boolean)
  const canSave = !missing.length && !isUploading && !save.busy

  // Compares contents, so a text that was changed and then typed back counts as untouched.
  // `edited` starts from `formOf`, which keeps the keys in the same order for the comparison. A
  // running upload counts as a change when leaving.
  const isEdited = JSON.stringify(form) !== JSON.stringify(formOf(ability))
  const leave = useLeaveEdited(isEdited || isUploading, save.busy, goBack)

  // `CoverCard` hands over a function, which is added through an updater, so that picture changes
  // arriving close together don't overwrite each other.
  return (
    <GlassScreen
      title={TITLE}
      backgroundColor={isDark ? undefined : '#F2F2F7'}
      topSpacing={12}
      contentContainerStyle={styles.content}
      leftAction={
        <IconButton
          label="返回"
          hitSlop={12}
          disabled={save.busy}
          onPress={leave}
          style={save.busy && styles.dimmed}
        >
          <ArrowLeft size={21} color={colors.text} />
        </IconButton>
      }
      rightAction={
        <IconButton
          label={save.busy ? '正在保存' : '保存能力集'}
          disabled={!canSave}
          onPress={() => void save.run()}
          style={[
            styles.save,
            {backgroundColor: colors.primaryButton},
            !canSave && !save.busy && styles.dimmed,
          ]}
        >
          {save.busy ? (
            <ActivityIndicator size="small" color={colors.primaryButtonText} />
          ) : (
            <Check size={22} color={colors.primaryButtonText} strokeWidth={2} />
          )}
        </IconButton>
      }
      footer={missing.length > 0 && <WaitingLine>{`还需填写：${missing.join('、')}`}</WaitingLine>}
    >
      <CoverCard
        pictures={pictures}
        onChange={(next) => setEdits((edits) => ({...edits, pictures: [...edits.pictures, next]}))}
        onUploading={setIsUploading}
      />
      <EditCard>
        <AbilityFieldEditor
          label="能力名称"
          value={title}
          maxLength={100}
          validate={(text) => (text.trim() ? undefined : '请输入能力名称')}
          onChange={(title) => change({title})}
        >
          <Text style={[type(22, '700'), styles.title, {color: title ? colors.text : colors.tertiaryText}]}>
            {title || '能力名称'}
          </Text>
        </AbilityFieldEditor>
      </EditCard>
      <EditCard>
        <PublishTeamPicker compact teamId={teamId} onChange={(teamId) => change({teamId})} />
      </EditCard>
      <LocationCard place={form} onChange={change} disabled={save.busy} />
      <EditCard>
        <AbilityFieldEditor
          multiline
          label="描述"
          value={content}
          maxLength={5000}
          validate={(text) => (text.trim() ? undefined : '请输入能力描述')}
          onChange={(content) => change({content})}
        >
          <View style={styles.row}>
            <Page size={22} color={colors.text} />
            <View style={styles.words}>
              <Text style={[type(14), {color: colors.secondaryText}]}>描述</Text>
              <Text
                numberOfLines={4}
                style={[typography.bodyLarge, {color: content ? colors.text : colors.tertiaryText}]}
              >
                {content || '添加能力描述'}
              </Text>
            </View>
          </View>
        </AbilityFieldEditor>
      </EditCard>
    </GlassScreen>
  )
}

function EditCard({children}: {children: ReactNode}) {
  const {colors} = useAppTheme()
  return <View style={[styles.card, {backgroundColor: colors.surface}]}>{children}</View>
}

/**
 * `dimmed` is for buttons that can't be pressed, but the save button stays bright during a save,
 * when it shows the spinner.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 14},
  dimmed: {opacity: 0.35},
  save: {width: 40, height: 40, borderRadius: radii.round},
  card: {borderRadius: radii.panel, padding: 16},
  title: {minHeight: 28},
  row: {flexDirection: 'row', gap: 12},
  words: {flex: 1, gap: 2},
})
