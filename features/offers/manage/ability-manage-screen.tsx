import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams} from 'expo-router'
import {type ReactNode, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {updateAbility} from '@/api/abilities'
import {keep} from '@/api/changed'
import {hasSavedAbilityCoordinates} from '@/api/offer-place'
import {abilityQuery} from '@/api/queries/abilities'
import type {Ability} from '@/api/schema/ability'
import {parseServiceRadiusKm} from '@/api/schema/publication'
import {useBackToClose} from '@/platform/back'
import {askToGiveUp} from '@/shell/ask-to-give-up'
import {GlassScreen} from '@/shell/glass-screen'
import {IconButton} from '@/shell/icon-button'
import {ArrowLeft, Check, Page} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/list-state'
import {pageColumn} from '@/shell/page-column'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {useAction} from '@/shell/use-action'
import {useGoBack} from '@/shell/use-go-back'
import {AbilityFieldEditor} from './ability-field-editor'
import {CoverCard, type ServicePictures} from './cover-card'
import {LocationCard, type ServicePlace} from './location-card'
import {PublishTeamPicker} from '@/features/teams/publish-team-picker'

const TITLE = '编辑能力集'

/** How the publisher edits a service offer. */
export function AbilityManageScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  const ability = useQuery(abilityQuery(id))
  // A later answer for the same offer must not overwrite what was edited meanwhile.
  if (ability.data) return <ManageForm key={ability.data.id} ability={ability.data} />
  return (
    <GlassScreen title={TITLE}>
      <ListState query={ability} failed={{title: '能力集加载失败'}} />
    </GlassScreen>
  )
}

type Form = ServicePlace & {title: string; content: string; teamId: string; pictures: ServicePictures}

function formOf({title, content, location, latitude, longitude, publication}: Ability): Form {
  const {serviceRadiusMeters, teamId, imageUrl, mediaItems} = publication
  const items = mediaItems ?? []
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

function ManageForm({ability}: {ability: Ability}) {
  const {colors, isDark} = useAppTheme()
  const goBack = useGoBack()
  const [saved] = useState(() => formOf(ability))
  const [form, setForm] = useState(saved)
  const [isUploading, setIsUploading] = useState(false)
  const change = (changes: Partial<Form>) => setForm((form) => ({...form, ...changes}))
  const {title, content, location, point, teamId, pictures} = form
  const serviceRadiusMeters = parseServiceRadiusKm(form.radiusKm)

  const save = useAction('保存失败', async () => {
    const {imageUrl, thumbnailUrl} = ability.publication
    const answer = await updateAbility(ability.id, {
      title,
      content,
      location,
      latitude: point?.latitude ?? null,
      longitude: point?.longitude ?? null,
      publication: {
        ...ability.publication,
        serviceRadiusMeters,
        teamId: teamId || undefined,
        imageUrl: pictures.cover || undefined,
        // The small picture belongs to the cover that it was made of.
        thumbnailUrl: (pictures.cover === imageUrl && thumbnailUrl) || pictures.cover || undefined,
        mediaItems: pictures.items,
      },
    })
    await keep(abilityQuery(ability.id), answer, 'ability')
    goBack()
  })
  const isComplete = [title, content, location].every((text) => text.trim()) && serviceRadiusMeters
  const canSave = isComplete && !isUploading && !save.busy

  const isEdited = JSON.stringify(form) !== JSON.stringify(saved)
  function leave() {
    if (save.busy) return
    if (!isEdited && !isUploading) return goBack()
    askToGiveUp(goBack)
  }
  useBackToClose(isEdited || isUploading || save.busy, leave)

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
    >
      <CoverCard
        pictures={pictures}
        onChange={(next) => setForm((form) => ({...form, pictures: next(form.pictures)}))}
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

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 14},
  dimmed: {opacity: 0.35},
  save: {width: 40, height: 40, borderRadius: radii.round},
  card: {borderRadius: radii.panel, padding: 16},
  title: {minHeight: 28},
  row: {flexDirection: 'row', gap: 12},
  words: {flex: 1, gap: 2},
})
