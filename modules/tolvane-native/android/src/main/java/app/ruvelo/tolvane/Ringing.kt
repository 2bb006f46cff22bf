package app.ruvelo.tolvane

import android.content.Context
import android.media.AudioAttributes
import android.media.AudioManager
import android.media.MediaPlayer
import android.net.Uri
import android.os.Handler
import android.os.Looper

/**
 * The sound of a call that nobody has answered yet. For who is called it is as loud as the phone rings, also while the
 * screen is dark. Who calls hears it in the call's own sound.
 */
internal class Ringing(private val context: Context) {
  private val sounds = context.getSystemService(Context.AUDIO_SERVICE) as AudioManager
  private val clock = Handler(Looper.getMainLooper())
  private var player: MediaPlayer? = null

  @Synchronized
  @Suppress("DEPRECATION")
  fun start(sound: String, isCalled: Boolean) {
    stop()
    if (isCalled) sounds.requestAudioFocus(null, AudioManager.STREAM_RING, AudioManager.AUDIOFOCUS_GAIN_TRANSIENT)
    val usage =
      if (isCalled) AudioAttributes.USAGE_NOTIFICATION_RINGTONE
      else AudioAttributes.USAGE_VOICE_COMMUNICATION_SIGNALLING
    // A sound that was built into the app is told by its name alone.
    val address = if (':' in sound) sound else "android.resource://${context.packageName}/raw/$sound"
    player = MediaPlayer().apply {
      setAudioAttributes(AudioAttributes.Builder().setUsage(usage).build())
      setDataSource(context, Uri.parse(address))
      isLooping = true
      prepare()
      start()
    }
    // An app in the dark that has lost its signal never hears that the call is over.
    clock.postDelayed(::stop, LONGEST_MS)
  }

  @Synchronized
  @Suppress("DEPRECATION")
  fun stop() {
    clock.removeCallbacksAndMessages(null)
    player?.release() ?: return
    player = null
    sounds.abandonAudioFocus(null)
  }

  private companion object {
    const val LONGEST_MS = 60_000L
  }
}
