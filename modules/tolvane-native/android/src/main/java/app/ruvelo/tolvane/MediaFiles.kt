package app.ruvelo.tolvane

import android.graphics.Bitmap
import android.graphics.BitmapFactory
import android.graphics.PointF
import android.media.FaceDetector
import android.media.MediaCodec
import android.media.MediaExtractor
import android.media.MediaFormat
import android.media.MediaMetadataRetriever
import android.media.MediaMuxer
import java.io.File
import java.nio.ByteBuffer

private const val LARGEST_SAMPLE = 1 shl 20

/** Copies the sound as it is, in moments and without a loss. Answers false for a silent film. */
internal fun extractSound(film: File, target: File): Boolean {
  val source = MediaExtractor().apply { setDataSource(film.path) }
  try {
    val found = (0 until source.trackCount).firstOrNull {
      source.getTrackFormat(it).getString(MediaFormat.KEY_MIME)?.startsWith("audio/") == true
    } ?: return false
    source.selectTrack(found)
    val muxer = MediaMuxer(target.path, MediaMuxer.OutputFormat.MUXER_OUTPUT_MPEG_4)
    try {
      val track = muxer.addTrack(source.getTrackFormat(found))
      muxer.start()
      val sample = ByteBuffer.allocate(LARGEST_SAMPLE)
      val info = MediaCodec.BufferInfo()
      while (true) {
        val size = source.readSampleData(sample, 0)
        if (size < 0) break
        info.set(0, size, source.sampleTime, MediaCodec.BUFFER_FLAG_KEY_FRAME)
        muxer.writeSampleData(track, sample, info)
        source.advance()
      }
      muxer.stop()
    } finally {
      muxer.release()
    }
    return true
  } finally {
    source.release()
  }
}

/** Width and height are those of the upright film. */
internal fun measure(film: File): Map<String, Number> {
  val reader = MediaMetadataRetriever()
  try {
    reader.setDataSource(film.path)
    fun read(key: Int) = reader.extractMetadata(key)?.toIntOrNull() ?: 0
    val sides = listOf(
      read(MediaMetadataRetriever.METADATA_KEY_VIDEO_WIDTH),
      read(MediaMetadataRetriever.METADATA_KEY_VIDEO_HEIGHT),
    )
    val (width, height) = if (read(MediaMetadataRetriever.METADATA_KEY_VIDEO_ROTATION) % 180 == 0) sides else sides.reversed()
    check(width > 0 && height > 0) { "The file holds no film" }
    val seconds = read(MediaMetadataRetriever.METADATA_KEY_DURATION) / 1000.0
    return mapOf("width" to width, "height" to height, "bytes" to film.length(), "seconds" to seconds)
  } finally {
    reader.release()
  }
}

private const val MOST_FACES = 5

/** The phone's own detector finds the eyes of upright faces. */
internal fun eyesIn(picture: File): List<Map<String, Float>> {
  val options = BitmapFactory.Options().apply { inPreferredConfig = Bitmap.Config.RGB_565 }
  val whole = checkNotNull(BitmapFactory.decodeFile(picture.path, options)) { "The file holds no picture" }
  // It takes even widths alone.
  val even = Bitmap.createBitmap(whole, 0, 0, whole.width and 1.inv(), whole.height)
  val found = arrayOfNulls<FaceDetector.Face>(MOST_FACES)
  FaceDetector(even.width, even.height, MOST_FACES).findFaces(even, found)
  return found.filterNotNull().map { face ->
    val middle = PointF().also(face::getMidPoint)
    mapOf("x" to middle.x, "y" to middle.y, "apart" to face.eyesDistance())
  }
}
