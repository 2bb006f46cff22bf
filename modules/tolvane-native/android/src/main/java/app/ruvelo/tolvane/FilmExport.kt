package app.ruvelo.tolvane

import android.content.Context
import androidx.media3.common.MediaItem
import androidx.media3.effect.DefaultVideoFrameProcessor
import androidx.media3.transformer.Composition
import androidx.media3.transformer.DefaultEncoderFactory
import androidx.media3.transformer.EditedMediaItem
import androidx.media3.transformer.EditedMediaItemSequence
import androidx.media3.transformer.Effects
import androidx.media3.transformer.ExportException
import androidx.media3.transformer.ExportResult
import androidx.media3.transformer.ProgressHolder
import androidx.media3.transformer.Transformer
import androidx.media3.transformer.VideoEncoderSettings
import expo.modules.kotlin.records.Field
import expo.modules.kotlin.records.Record
import java.io.File
import kotlin.coroutines.resume
import kotlin.coroutines.resumeWithException
import kotlinx.coroutines.Dispatchers
import kotlinx.coroutines.suspendCancellableCoroutine
import kotlinx.coroutines.withContext

class Drawing : Record {
  /** A larger film becomes smaller. */
  @Field val shortSide: Int = 0
  @Field val bitsPerSecond: Int = 0
  @Field val shader: String = ""
  @Field val values: Map<String, List<Double>> = emptyMap()
}

internal class Cancelled : Exception("The export was cancelled")

/** Films that are being made, each under a name. Media3 wants to be spoken to on one thread alone. */
internal object FilmExports {
  /** Media3 gives up after so long without a picture, also while Android holds the app still behind another one. */
  private const val LONGEST_PAUSE_MS = 10 * 60 * 1000L

  private class Export(val transformer: Transformer, val cancel: () -> Unit)

  private val running = mutableMapOf<String, Export>()

  suspend fun cancel(name: String) = withContext(Dispatchers.Main) {
    running.remove(name)?.run {
      transformer.cancel()
      cancel()
    }
  }

  suspend fun progress(name: String): Double = withContext(Dispatchers.Main) {
    val seen = ProgressHolder()
    running[name]?.transformer?.getProgress(seen)
    seen.progress / 100.0
  }

  private suspend fun run(context: Context, name: String, composition: Composition, target: File, bitsPerSecond: Int?) {
    withContext(Dispatchers.Main) {
      try {
        suspendCancellableCoroutine<Unit> { waiting ->
          val frames = DefaultVideoFrameProcessor.Factory.Builder()
            // Photos are drawn with ordinary colours, not with linear ones.
            .setSdrWorkingColorSpace(DefaultVideoFrameProcessor.WORKING_COLOR_SPACE_ORIGINAL)
            .build()
          val transformer = Transformer.Builder(context)
            .setVideoFrameProcessorFactory(frames)
            .setMaxDelayBetweenMuxerSamplesMs(LONGEST_PAUSE_MS)
            .addListener(object : Transformer.Listener {
              override fun onCompleted(composition: Composition, result: ExportResult) = waiting.resume(Unit)
              override fun onError(composition: Composition, result: ExportResult, error: ExportException) =
                waiting.resumeWithException(error)
            })
            .apply {
              if (bitsPerSecond != null) {
                val settings = VideoEncoderSettings.Builder().setBitrate(bitsPerSecond).build()
                setVideoMimeType("video/avc")
                setEncoderFactory(DefaultEncoderFactory.Builder(context).setRequestedVideoEncoderSettings(settings).build())
              }
            }
            .build()
          running[name] = Export(transformer) { waiting.resumeWithException(Cancelled()) }
          transformer.start(composition, target.path)
        }
      } catch (error: Exception) {
        target.delete()
        throw error
      } finally {
        running.remove(name)
      }
    }
  }

  suspend fun draw(context: Context, name: String, film: String, drawing: Drawing, target: File) {
    val item = EditedMediaItem.Builder(MediaItem.fromUri(film))
      .setEffects(Effects(emptyList(), listOf(ShadedFilm(drawing))))
      .build()
    val composition = Composition.Builder(EditedMediaItemSequence.Builder(item).build())
      .setHdrMode(Composition.HDR_MODE_TONE_MAP_HDR_TO_SDR_USING_OPEN_GL)
      .build()
    run(context, name, composition, target, drawing.bitsPerSecond)
  }

  /** The picture is copied as it is. The sound starts again when it is shorter. */
  suspend fun replaceSound(context: Context, name: String, film: String, sound: String, target: File) {
    val picture = EditedMediaItem.Builder(MediaItem.fromUri(film)).setRemoveAudio(true).build()
    val music = EditedMediaItem.Builder(MediaItem.fromUri(sound)).setRemoveVideo(true).build()
    val composition = Composition.Builder(
      EditedMediaItemSequence.Builder(picture).build(),
      EditedMediaItemSequence.Builder(music).setIsLooping(true).build(),
    ).setTransmuxVideo(true).build()
    run(context, name, composition, target, null)
  }
}
