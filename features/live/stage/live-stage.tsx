import {useSharedValue} from 'react-native-reanimated'
import {useLiveOverlay} from '@/features/live/live-overlay'
import {useUnpaintedPage} from '@/platform/screen/beneath'
import {showDialog} from '@/shell/windows/dialog'
import {promptly, Window} from '@/shell/windows/window'
import {FullStage} from './full-stage'
import {MiniStage, type MiniPlace} from './mini-stage'
import {type LiveStageProps, useStage} from './use-stage'

/**
 * One live room, over the whole screen or as a small window above the app. All that goes on in it lives here, above both
 * faces, so nothing starts anew when they change.
 */
export function LiveStage(props: LiveStageProps) {
  const stage = useStage(props)
  const {minimize, restore} = useLiveOverlay()
  const places = {alone: useSharedValue<MiniPlace>(undefined), inCall: useSharedValue<MiniPlace>(undefined)}
  const {isInCall, isSmall, panel, setPanel} = stage
  useUnpaintedPage(!isSmall)
  return (
    <>
      <Window
        animationType={promptly}
        open={!isSmall}
        onClose={panel ? () => setPanel(undefined) : minimize}
        onShow={() => useLiveOverlay.setState({shownId: stage.session.id})}
        aria-label={`直播间：${stage.session.title}`}
      >
        <FullStage {...stage} onMinimise={minimize} />
      </Window>
      {isSmall && (
        <MiniStage
          key={String(isInCall)}
          {...stage}
          place={isInCall ? places.inCall : places.alone}
          atLeft={isInCall}
          onRestore={isInCall ? tellBusy : restore}
        />
      )}
    </>
  )
}

// Large, the room would hide the buttons of the call.
const tellBusy = () => showDialog('正在通话中', '通话结束后再回到直播间。')
