package app.ruvelo.tolvane

import android.content.Context
import android.media.AudioAttributes
import android.media.AudioManager
import android.media.MediaPlayer
import android.net.Uri
import android.os.Handler
import android.os.Looper
import android.os.Vibrator

/**
 * The sound of a call that nobody has answered yet. For who is called it is as loud as the phone rings, also while the
 * screen is dark, and the phone trembles along as its settings want it. Who calls hears it in the call's own sound.
 */
internal class Ringing(private val context: Context) {
  private val sounds = context.getSystemService(Context.AUDIO_SERVICE) as AudioManager
  private val vibrator = context.getSystemService(Context.VIBRATOR_SERVICE) as Vibrator
  private val clock = Handler(Looper.getMainLooper())
  private var player: MediaPlayer? = null

  @Synchronized
  @Suppress("DEPRECATION")
  fun start(sound: String, isCalled: Boolean) {
    stop()
    // An app in the dark that has lost its signal never hears that the call is over.
    clock.postDelayed(::stop, LONGEST_MS)
    val usage =
      if (isCalled) AudioAttributes.USAGE_NOTIFICATION_RINGTONE
      else AudioAttributes.USAGE_VOICE_COMMUNICATION_SIGNALLING
    val attributes = AudioAttributes.Builder().setUsage(usage).build()
    if (isCalled) {
      sounds.requestAudioFocus(null, AudioManager.STREAM_RING, AudioManager.AUDIOFOCUS_GAIN_TRANSIENT)
      vibrator.vibrate(TREMBLING_MS, 0, attributes)
    }
    // A sound that was built into the app is told by its name alone.
    val address = if (':' in sound) sound else "android.resource://${context.packageName}/raw/$sound"
    MediaPlayer().also { player = it }.apply {
      setAudioAttributes(attributes)
      setDataSource(context, Uri.parse(address))
      isLooping = true
      prepare()
      start()
    }
  }

  @Synchronized
  @Suppress("DEPRECATION")
  fun stop() {
    clock.removeCallbacksAndMessages(null)
    vibrator.cancel()
    player?.release()
    player = null
    // Also when the sound could not be opened: what played before has stopped for it.
    sounds.abandonAudioFocus(null)
  }

  private companion object {
    const val LONGEST_MS = 60_000L
    /** Waits, trembles and rests, over and over. */
    val TREMBLING_MS = longArrayOf(0, 1000, 1000)
  }
}
