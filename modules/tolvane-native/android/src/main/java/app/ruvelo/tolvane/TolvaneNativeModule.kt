package app.ruvelo.tolvane

import android.content.Context
import android.content.Intent
import android.hardware.display.DisplayManager
import android.net.ConnectivityManager
import android.net.Network
import android.net.Uri
import android.os.Build
import android.os.PowerManager
import android.view.Display
import androidx.core.content.FileProvider
import com.facebook.react.bridge.Arguments
import com.facebook.react.bridge.ReactContext
import com.facebook.react.jstasks.HeadlessJsTaskConfig
import com.facebook.react.jstasks.HeadlessJsTaskContext
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File
import kotlinx.coroutines.Dispatchers
import kotlinx.coroutines.withContext

/** An operation that is not defined here fails in `platform/tolvane-native.ts` with a sentence for the user. */
class TolvaneNativeModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("TolvaneNative")

    AsyncFunction("measureVideo") Coroutine { video: Uri -> withContext(Dispatchers.IO) { measure(fileAt(video)) } }

    AsyncFunction("exportVideo") Coroutine { task: String, video: String, drawing: Drawing ->
      val target = newFile("mp4")
      FilmExports.draw(checkNotNull(appContext.reactContext), task, video, drawing, target)
      Uri.fromFile(target).toString()
    }

    AsyncFunction("replaceVideoAudio") Coroutine { task: String, video: String, audio: String ->
      val target = newFile("mp4")
      FilmExports.replaceSound(checkNotNull(appContext.reactContext), task, video, audio, target)
      Uri.fromFile(target).toString()
    }

    AsyncFunction("extractVideoAudio") Coroutine { video: Uri ->
      val target = newFile("m4a")
      try {
        val hasSound = withContext(Dispatchers.IO) { extractSound(fileAt(video), target) }
        (if (hasSound) Uri.fromFile(target) else video).toString()
      } catch (error: Exception) {
        target.delete()
        throw error
      }
    }

    AsyncFunction("exportProgress") Coroutine { task: String -> FilmExports.progress(task) }
    AsyncFunction("cancelExport") Coroutine { task: String -> FilmExports.cancel(task) }

    AsyncFunction("findEyes") Coroutine { image: Uri -> withContext(Dispatchers.Default) { eyesIn(fileAt(image)) } }

    AsyncFunction("openFile") { file: Uri, type: String ->
      val context = checkNotNull(appContext.reactContext)
      // The file system's library shares the app's folders under this name.
      val lent = FileProvider.getUriForFile(context, "${context.packageName}.FileSystemFileProvider", fileAt(file))
      val view = Intent(Intent.ACTION_VIEW).setDataAndType(lent, type).addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION)
      appContext.throwingActivity.startActivity(view)
    }

    // Android shows no ongoing activity of a live stream, so there is none to end.
    AsyncFunction("endLiveActivity") { _: String -> }

    AsyncFunction("holdCall") {
      CallService.start(checkNotNull(appContext.reactContext))
      callTask = callTask ?: tasks.startTask(HeadlessJsTaskConfig("call", Arguments.createMap(), 0, true))
    }.runOnQueue(Queues.MAIN)
    AsyncFunction("releaseCall") {
      CallService.stop(checkNotNull(appContext.reactContext))
      callTask?.let(tasks::finishTask)
      callTask = null
    }.runOnQueue(Queues.MAIN)

    AsyncFunction("darkenAtEar") { on: Boolean ->
      if (on) darkAtEar?.acquire() else darkAtEar?.release(PowerManager.RELEASE_FLAG_WAIT_FOR_NO_PROXIMITY)
    }

    AsyncFunction("startRinging") { sound: String, isCalled: Boolean -> ringing?.start(sound, isCalled) }
    AsyncFunction("stopRinging") { ringing?.stop() }

    // A shared screen has a second display, which belongs to the app. Older phones never refuse it.
    AsyncFunction("isScreenShared") {
      val displays = appContext.reactContext?.getSystemService(Context.DISPLAY_SERVICE) as DisplayManager
      Build.VERSION.SDK_INT < 34 || displays.displays.any { it.displayId != Display.DEFAULT_DISPLAY }
    }

    AsyncFunction("currentPosition") Coroutine { ->
      val position = checkNotNull(appContext.reactContext).currentPosition()
      position?.let { mapOf("latitude" to it.latitude, "longitude" to it.longitude) }
    }

    Function("replaceFile") { address: String, text: String -> replaceFile(address, text) }

    Events("onNetwork")
    OnStartObserving("onNetwork") { connectivity?.registerDefaultNetworkCallback(foundNetwork) }
    OnStopObserving("onNetwork") { stopWatchingNetwork() }
    OnDestroy {
      stopWatchingNetwork()
      ringing?.stop()
      darkAtEar?.release()
    }
  }

  /** In the dark an app's timers stand still unless a task runs, and a call that lost its line would not look for it. */
  private var callTask: Int? = null
  private val tasks get() = HeadlessJsTaskContext.getInstance(appContext.reactContext as ReactContext)

  private val darkAtEar by lazy {
    val power = appContext.reactContext?.getSystemService(Context.POWER_SERVICE) as PowerManager?
    power?.takeIf { it.isWakeLockLevelSupported(PowerManager.PROXIMITY_SCREEN_OFF_WAKE_LOCK) }
      ?.newWakeLock(PowerManager.PROXIMITY_SCREEN_OFF_WAKE_LOCK, "ruvelo:call")
      ?.apply { setReferenceCounted(false) }
  }

  private val ringing by lazy { appContext.reactContext?.let(::Ringing) }

  private val connectivity
    get() = appContext.reactContext?.getSystemService(Context.CONNECTIVITY_SERVICE) as ConnectivityManager?

  /** Called with the first network, and with each that takes the place of another. */
  private val foundNetwork = object : ConnectivityManager.NetworkCallback() {
    override fun onAvailable(network: Network) = sendEvent("onNetwork")
  }

  private fun stopWatchingNetwork() {
    // The system refuses to let go of what it doesn't watch.
    runCatching { connectivity?.unregisterNetworkCallback(foundNetwork) }
  }

  private fun fileAt(address: Uri) = File(checkNotNull(address.path))

  /** The name tells since when, for whoever clears up after an app that was ended at work. */
  private fun newFile(ending: String) =
    File(appContext.cacheDirectory, "film-${System.currentTimeMillis()}-${System.nanoTime()}.$ending")
}
