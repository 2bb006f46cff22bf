package app.ruvelo.tolvane

import android.view.WindowManager
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** An operation that is not defined here fails in `platform/tolvane-native.ts` with a sentence for the user. */
class TolvaneNativeModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("TolvaneNative")

    // Android shows no ongoing activity of a live stream, so there is none to end.
    AsyncFunction("endLiveActivity") { _: String -> }

    AsyncFunction("holdCall") { keepsScreenOn: Boolean ->
      CallService.start(checkNotNull(appContext.reactContext))
      if (keepsScreenOn) keepScreenOn(true)
    }
    AsyncFunction("releaseCall") {
      CallService.stop(checkNotNull(appContext.reactContext))
      keepScreenOn(false)
    }

    AsyncFunction("currentPosition") Coroutine { ->
      val position = checkNotNull(appContext.reactContext).currentPosition()
      position?.let { mapOf("latitude" to it.latitude, "longitude" to it.longitude) }
    }
  }

  private fun keepScreenOn(on: Boolean) {
    val activity = appContext.currentActivity ?: return
    activity.runOnUiThread {
      if (on) activity.window.addFlags(WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON)
      else activity.window.clearFlags(WindowManager.LayoutParams.FLAG_KEEP_SCREEN_ON)
    }
  }
}
