package app.ruvelo.tolvane

import android.content.Context
import android.opengl.GLES20
import androidx.media3.common.util.GlProgram
import androidx.media3.common.util.GlUtil
import androidx.media3.common.util.Size
import androidx.media3.effect.BaseGlShaderProgram
import androidx.media3.effect.GlEffect
import kotlin.math.min
import kotlin.math.roundToInt

private const val CORNERS = """
attribute vec4 corner;
varying vec2 at;
void main() {
  at = corner.xy * 0.5 + 0.5;
  gl_Position = corner;
}
"""

/** Draws every frame with the shader that photos and browsers use as well. */
internal class ShadedFilm(private val drawing: Drawing) : GlEffect {
  override fun toGlShaderProgram(context: Context, useHdr: Boolean) = Frames(drawing)
}

internal class Frames(private val drawing: Drawing) : BaseGlShaderProgram(false, 1) {
  private val program = GlProgram(CORNERS, drawing.shader).apply {
    setBufferAttribute("corner", GlUtil.getNormalizedCoordinateBounds(), GlUtil.HOMOGENEOUS_COORDINATE_VECTOR_SIZE)
    for ((name, value) in drawing.values) setFloatsUniformIfPresent(name, FloatArray(value.size) { value[it].toFloat() })
  }

  override fun configure(inputWidth: Int, inputHeight: Int): Size {
    val scale = min(1f, drawing.shortSide.toFloat() / min(inputWidth, inputHeight))
    // Encoders want even numbers.
    fun fitting(side: Int) = (side * scale / 2).roundToInt() * 2
    val (width, height) = fitting(inputWidth) to fitting(inputHeight)
    program.setFloatsUniformIfPresent("size", floatArrayOf(width.toFloat(), height.toFloat()))
    return Size(width, height)
  }

  override fun drawFrame(inputTexId: Int, presentationTimeUs: Long) {
    program.use()
    program.setSamplerTexIdUniform("film", inputTexId, 0)
    program.bindAttributesAndUniforms()
    GLES20.glDrawArrays(GLES20.GL_TRIANGLE_STRIP, 0, 4)
  }

  override fun release() {
    super.release()
    program.delete()
  }
}
