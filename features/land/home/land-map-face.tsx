/*
 * Shows the map of the land and decides from `mode` what floats over it: controls, a parcel's
 * panel, a form, the list or a weather preview. The mode belongs to the caller, and what is typed
 * in a form lives inside it, so nearly every action here ends in `onMode`. Parcels and settings
 * come from the land store, and a parcel being created is drawn as a draft among them. Effects tie
 * the weather modes and the hiding of the controls to focus, to the app's state and to a timer.
 */
import {BlurTargetView} from 'expo-blur'
import {useIsFocused, useRouter} from 'expo-router'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {AppState, Keyboard, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {VillageLocation} from '@/api/schema/land/land-parcel'
import {MapGlassSurface} from '@/features/land/map-glass-surface'
import {landColors} from '@/features/land/map/land-colors'
import {type LandMapHandle, StableLandMap} from '@/features/land/map/land-map'
import {MapWeather} from '@/features/land/map/map-weather'
import {useLandStore} from '@/features/land/sync/land-store'
import {SEPARATOR} from '@/features/land/unbroken'
import {mapWeatherEffect} from '@/features/land/weather/map-weather-effect'
import {useParcelWeather} from '@/features/land/weather/use-parcel-weather'
import {weatherLine} from '@/features/land/weather/weather-line'
import {WeatherPreviewBanner} from '@/features/land/weather/weather-preview-banner'
import {WeatherPreviewSheet} from '@/features/land/weather/weather-preview-sheet'
import {useBackToClose} from '@/platform/screen/back'
import {type, useAppTheme} from '@/shell/theme'
import {Beneath} from '@/shell/windows/beneath'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {DRAFT_ID, draftParcel} from './draft-parcel'
import {confirmParcelDelete} from './land-list-row'
import {LandListScreen} from './land-list-screen'
import {creating, formOver, type LandMode, overview, type ParcelForm, type TypedForm} from './land-mode'
import {LandParcelFormSheet} from './land-parcel-form-sheet'
import {LandSyncStatus} from './land-sync-status'
import {MapControls} from './map-controls'
import {PANEL_BOTTOM, ParcelPanel} from './parcel-panel'
import {useHidingControls} from './use-hiding-controls'
import {useParcelVisibility} from './use-parcel-visibility'

/**
 * Added to the time at which an effect is chosen, which gives the preview's `endsAt`.
 */
const PREVIEW_MS = 15000
/** Shows all fields, also while a browser's keyboard takes half of the window. */
const FORM_HEIGHT = 330
/** Above the line at the map's foot. */
const FOOT = 48

type LandMapFaceProps = {
  homeVillage: VillageLocation
  mode: LandMode
  /**
   * A request, not a setter: `LandHomeScreen` may turn down a change to another kind when it comes
   * from a second tap. Code here must not count on the new mode before it arrives as a prop.
   */
  onMode: (mode: LandMode) => void
  onSelect: (parcelId: string) => void
  isLeading: boolean
  onParcelAdded: () => void
  onClose: () => void
}

/** The map of one's land, with everything that floats over it. */
export function LandMapFace(props: LandMapFaceProps) {
  const {homeVillage, mode, onMode, onSelect, isLeading, onParcelAdded, onClose} = props
  const {isDark, colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const router = useRouter()
  const isFocused = useIsFocused()
  const land = useLandStore()
  const {parcels, weatherEffectsEnabled, deleteParcel} = land
  // The window's size serves only until the first layout; from then on `onLayout` gives the size,
  // which may be smaller than the window.
  const [size, setSize] = useState(useWindowDimensions())
  // A first guess until the panel reports its height. Reports that differ by less than 1 are
  // ignored, which spares renders for mere rounding.
  const [panelHeight, setPanelHeight] = useState(220)
  const [caption, setCaption] = useState({text: '拖动地图，探索周边区域', nearHomeVillage: false})
  const controls = useHidingControls()
  const changeVisibility = useParcelVisibility()
  const map = useRef<LandMapHandle>(null)
  // What the glass surfaces blur. They are placed outside this view, as it is their background.
  const ground = useRef<View>(null)
  const isListOpen = mode.kind === 'list'

  // Undefined both in a mode without an id and when the store no longer has the parcel; the code
  // below treats the two alike.
  const selected = 'id' in mode ? parcels.find(({id}) => id === mode.id) : undefined
  // Editing starts with an empty `typed`, which gains only the fields that are written to.
  // `formOver` joins it with the selected parcel to give the whole form.
  const form = 'typed' in mode ? formOver(selected, mode.typed) : undefined
  const draftArea = mode.kind === 'creating' ? form?.area : undefined
  // Tests for undefined and not for truth, because an empty area is still a draft: `draftParcel`
  // reads it as 0, which is out of its range, and draws an area of 1.
  const draft = draftArea === undefined ? undefined : draftParcel(draftArea, homeVillage, parcels)
  // About half of the map, at least 330, but with 60 left free above: a height of 800 gives 416,
  // 600 gives 330 instead of 312, and 380 gives 320.
  const formHeight = Math.min(size.height - 60, Math.max(FORM_HEIGHT, Math.round(size.height * 0.52)))

  // The weather follows the selected parcel, by its village centre where it has one, and otherwise
  // the home village.
  const today = useParcelWeather(selected ? (selected.villageCenter ?? selected.location) : homeVillage)
  const liveEffect = mapWeatherEffect(today.weather)
  // The preview comes before the setting, so an effect can be seen while effects are turned off.
  // At 0 no weather is drawn.
  const effect = mode.kind === 'preview' ? mode.effect : weatherEffectsEnabled ? liveEffect : 0

  function showAll() {
    Keyboard.dismiss()
    onMode(overview)
    controls.show()
    controls.hideLater()
  }
  function closeForm() {
    Keyboard.dismiss()
    // Editing returns to the parcel's panel; creating has no selected parcel and returns to the
    // whole map. The typed text goes with the mode, since it is kept nowhere else.
    onMode(selected ? {kind: 'parcel', id: selected.id} : overview)
  }
  function endPreview() {
    // The controls are told to stay wherever the weather sheet opens, and `hideLater` follows when
    // it closes.
    controls.stay()
    controls.show()
    onMode({kind: 'weather'})
  }
  function setWeatherEffects(enabled: boolean) {
    controls.hideLater()
    // A false result means that the choice was not stored, though it holds for now, as the dialog
    // says.
    if (!land.setWeatherEffectsEnabled(enabled))
      showDialog('设置已生效', '偏好未能保存，下次打开可能恢复默认设置。')
  }

  // Replaces only the fields in `text` and keeps the kind of the mode. That is why the caller's
  // guard against second taps lets each letter through.
  const write = (text: TypedForm) => 'typed' in mode && onMode({...mode, typed: {...mode.typed, ...text}})
  function save({name, area: typedArea, crop}: ParcelForm) {
    const area = Number(typedArea)
    // The React Compiler leaves out a component with these inside of `try`.
    const previewLayout = draft?.layout
    // Only a new parcel is stopped for want of a name, and a name of blanks counts as none.
    if (!selected && !name.trim()) return showDialog('未保存', '请填写区域名称')
    // If the store throws, the mode does not change: the form stays open with its text, and the
    // user can try again.
    try {
      if (selected) {
        land.updateParcelInfo(selected.id, {name, area, crop})
        onMode({kind: 'parcel', id: selected.id})
      } else {
        // The draft's layout goes along so that the parcel can keep the place shown while it was
        // being entered.
        const added = land.addParcel({
          location: homeVillage,
          name,
          area,
          crop,
          tenure: 'owned',
          previewLayout,
        })
        onParcelAdded()
        // Uses the id given by the store, not `DRAFT_ID`. The parcel has to be in the store by the
        // next render, or `LandHomeScreen` finds no such id on the map and falls back to the
        // overview.
        onMode({kind: 'parcel', id: added.id})
      }
      Keyboard.dismiss()
    } catch (error) {
      tellFailure('未保存', error, '请重试')
    }
  }

  // What a step back does in each mode. Overview and weather have no entry, so for them
  // `useBackToClose` gets false and an action that does nothing.
  const back = {
    parcel: showAll,
    editing: closeForm,
    creating: closeForm,
    list: () => onMode(overview),
    preview: endPreview,
  }
  const goBack = mode.kind === 'overview' || mode.kind === 'weather' ? undefined : back[mode.kind]
  useBackToClose(goBack !== undefined, () => goBack?.())

  // Effect events see the mode and controls of the latest render without being dependencies.
  // Otherwise each typed letter, which makes a new mode, would run the focus effect again.
  const leaveWeather = useEffectEvent(() => {
    if (mode.kind === 'weather' || mode.kind === 'preview') onMode(overview)
  })
  const arrive = useEffectEvent(() => {
    controls.show()
    controls.hideLater()
  })
  const leave = useEffectEvent(() => {
    controls.stay()
    leaveWeather()
  })
  useEffect(() => {
    // Losing the focus closes the weather sheet or preview but leaves a form and its text alone.
    // The cleanup of the run before has already removed the listener, so nothing is left to undo
    // here.
    if (!isFocused) return leave()
    arrive()
    const app = AppState.addEventListener('change', (state) => state !== 'active' && leaveWeather())
    return () => app.remove()
  }, [isFocused])

  const previewEnd = mode.kind === 'preview' ? mode.endsAt : undefined
  const endInTime = useEffectEvent(endPreview)
  useEffect(() => {
    if (previewEnd === undefined) return
    // Waits only for the time that is left: 4 seconds into a preview that is 11 seconds. An end
    // already past gives a negative delay, which fires at once. A new preview has another end, so
    // the old timer is cleared and cannot cut it short.
    const timer = setTimeout(() => endInTime(), previewEnd - Date.now())
    return () => clearTimeout(timer)
  }, [previewEnd])

  // Tells the map how much of its foot is covered. The form is tested first, because while editing
  // there is a selected parcel as well, but its panel is not shown.
  const detailHeight = form ? formHeight : selected ? panelHeight + bottom + PANEL_BOTTOM + 4 : 0
  // The list counts as overview, so the caption and the controls need not be built anew when it
  // closes.
  const isOverview = mode.kind === 'overview' || mode.kind === 'weather' || mode.kind === 'list'
  // `hasAddedParcel` keeps the invitation to add a first parcel from coming back after somebody
  // has deleted their last one.
  const isFirstMissing = !land.hasAddedParcel && !parcels.length
  // Together these form the map's key: another home village builds a new map, and nothing of the
  // old one's state is carried over.
  const {latitude, longitude, village} = homeVillage
  return (
    <View
      style={[styles.fill, {backgroundColor: landColors(isDark).ground}]}
      onLayout={({nativeEvent: {layout}}) => {
        // Empty layouts are ignored, so the map keeps its last real size, and an unchanged size
        // causes no render.
        const {width, height} = layout
        if (width > 0 && height > 0 && (width !== size.width || height !== size.height))
          setSize({...size, width, height})
      }}
    >
      <Beneath covered={isListOpen}>
        <BlurTargetView ref={ground} style={StyleSheet.absoluteFill}>
          <StableLandMap
            key={`${latitude}:${longitude}:${village}`}
            mapRef={map}
            homeVillage={homeVillage}
            parcels={draft ? [...parcels, draft] : parcels}
            width={size.width}
            height={size.height}
            topInset={top}
            onSelect={onSelect}
            onBlankTap={controls.toggle}
            onCaptionChange={(text, nearHomeVillage) => setCaption({text, nearHomeVillage})}
            onVillagePress={draft ? undefined : () => router.push('/land-village')}
            onAddFirstParcel={isFirstMissing && !draft ? () => onMode(creating) : undefined}
            revealFirstParcel={isLeading}
            draftParcelId={draft && DRAFT_ID}
            selectedParcelId={draft ? DRAFT_ID : selected?.id}
            detailHeight={detailHeight}
            isFootCovered={form !== undefined}
            weatherBehindParcels={effect === 4}
          >
            {effect !== 0 && mode.kind !== 'weather' && !isListOpen && (
              <MapWeather key={effect} weather={effect} width={size.width} height={size.height} />
            )}
          </StableLandMap>
        </BlurTargetView>
        <View
          pointerEvents="box-none"
          style={[styles.banner, isOverview && controls.visible && styles.besideControls, {top: top + 66}]}
        >
          <LandSyncStatus />
        </View>
        {mode.kind === 'parcel' && selected && (
          <ParcelPanel
            parcel={selected}
            blurTarget={ground}
            maxHeight={size.height * 0.36}
            onHeight={(height) => Math.abs(height - panelHeight) >= 1 && setPanelHeight(height)}
            onBack={showAll}
            onEdit={() => onMode({kind: 'editing', id: selected.id, typed: {}})}
            onDelete={() => confirmParcelDelete(selected, deleteParcel)}
          />
        )}
        {isOverview && controls.isThere && (
          <MapControls
            blurTarget={ground}
            map={map}
            weatherEnabled={weatherEffectsEnabled}
            controls={controls}
            onClose={onClose}
            onList={() => onMode({kind: 'list'})}
            onWeather={() => {
              // One button does both: with effects on it turns them off at once, with effects off
              // it opens the sheet, from which they can be previewed and turned on.
              if (weatherEffectsEnabled) return setWeatherEffects(false)
              controls.stay()
              onMode({kind: 'weather'})
            }}
          />
        )}
        {mode.kind === 'preview' && (
          <WeatherPreviewBanner
            name={mode.name}
            endsAt={mode.endsAt}
            blurTarget={ground}
            bottom={bottom + FOOT}
            onEnd={endPreview}
          />
        )}
        {isOverview && parcels.length > 0 && (
          <MapGlassSurface
            accessible
            accessibilityLabel="地图与天气提示"
            pointerEvents="none"
            blurTarget={ground}
            style={[styles.context, {bottom: bottom + FOOT, maxWidth: size.width - 46}]}
          >
            <Text style={[type(14, '500'), {color: colors.text}]}>
              {caption.nearHomeVillage ? caption.text + SEPARATOR + weatherLine(today) : caption.text}
            </Text>
          </MapGlassSurface>
        )}
        {form && (
          <LandParcelFormSheet
            blurTarget={ground}
            height={formHeight}
            creating={mode.kind === 'creating'}
            {...form}
            onName={(name) => write({name})}
            onArea={(area) => write({area})}
            onCrop={(crop) => write({crop})}
            onClose={closeForm}
            onSave={() => save(form)}
          />
        )}
      </Beneath>
      {isListOpen && (
        <LandListScreen
          parcels={parcels}
          onAdd={() => onMode(creating)}
          onDelete={(id) => {
            // The row hands over only an id, but the question needs the name. If the parcel has
            // gone in the meantime, nothing is asked.
            const parcel = parcels.find((one) => one.id === id)
            if (parcel) confirmParcelDelete(parcel, deleteParcel)
          }}
          onClose={() => onMode(overview)}
          onSearch={() => router.push('/land-search')}
          onSelect={onSelect}
          onVisibilityChange={changeVisibility}
        />
      )}
      <WeatherPreviewSheet
        open={mode.kind === 'weather'}
        blurTarget={ground}
        initialEffect={liveEffect}
        onPreview={(previewed, name) =>
          onMode({kind: 'preview', effect: previewed, name, endsAt: Date.now() + PREVIEW_MS})
        }
        onClose={() => {
          controls.hideLater()
          onMode(overview)
        }}
        onEnable={() => {
          // Closes the sheet first; `setWeatherEffects` then lets the controls hide again and may
          // show its dialog over the map.
          onMode(overview)
          setWeatherEffects(true)
        }}
      />
    </View>
  )
}

/**
 * `besideControls` must come after `banner` in the style array: its right edge of 64 then replaces
 * 8 and leaves a strip free while the controls are visible.
 */
const styles = StyleSheet.create({
  fill: {flex: 1, overflow: 'hidden'},
  banner: {position: 'absolute', left: 8, right: 8},
  besideControls: {right: 64},
  context: {position: 'absolute', left: 12, paddingHorizontal: 14, paddingVertical: 9},
})
