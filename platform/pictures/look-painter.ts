/*
 * Sets up one WebGL program, triangle and texture, then reuses them for each picture that comes
 * in. Every pass uploads a picture, sets the look's values and draws onto the shared canvas, so a
 * result has to be taken before the next draw replaces it. Once closed, the painter can't draw
 * again.
 */
import {type Face, GL_LOOK, isShaped, type Look, lookValues} from './look-shader'

/**
 * Turns y round, since a picture's first row lies at 0: the top left corner (-1, 1) reads from (0,
 * 0).
 */
const CORNERS = `
attribute vec2 corner;
varying vec2 at;
void main() {
  at = vec2(corner.x, -corner.y) * 0.5 + 0.5;
  gl_Position = vec4(corner, 0.0, 1.0);
}
`

type Picture = Exclude<TexImageSource, ImageData>

/** Draws pictures through a look in a browser, each onto the same canvas. */
export function lookPainter() {
  const canvas = document.createElement('canvas')
  // The drawing must outlast its pass: further faces and the caller read it back from the canvas.
  const gl = canvas.getContext('webgl', {alpha: false, antialias: false, preserveDrawingBuffer: true})
  if (!gl) throw new Error('这个浏览器不能处理照片和视频，请更新后重试。')
  const program = gl.createProgram()
  for (const [type, text] of [
    [gl.VERTEX_SHADER, CORNERS],
    [gl.FRAGMENT_SHADER, GL_LOOK],
  ] as const) {
    const shader = gl.createShader(type)
    if (!shader) throw new Error('The browser has taken its canvas away')
    gl.shaderSource(shader, text)
    gl.compileShader(shader)
    gl.attachShader(program, shader)
  }
  gl.linkProgram(program)
  if (!gl.getProgramParameter(program, gl.LINK_STATUS)) throw new Error(gl.getProgramInfoLog(program) ?? '')
  gl.useProgram(program)

  // One triangle that is larger than the canvas covers it all.
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 3, -1, -1, 3]), gl.STATIC_DRAW)
  const corner = gl.getAttribLocation(program, 'corner')
  gl.enableVertexAttribArray(corner)
  gl.vertexAttribPointer(corner, 2, gl.FLOAT, false, 0, 0)

  // Stays bound for every upload. WebGL 1 reads pictures of arbitrary size only without mipmaps
  // and with clamped edges; otherwise they come out black.
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR)
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE)
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE)

  // The length picks the kind: 16 numbers are a matrix, 4 a vec4, the rest a vec2.
  function set(name: string, value: number[]) {
    const place = gl!.getUniformLocation(program, name)
    if (value.length === 16) gl!.uniformMatrix4fv(place, false, value)
    else if (value.length === 4) gl!.uniform4fv(place, value)
    else gl!.uniform2fv(place, value)
  }

  function paint(picture: Picture, look: Look, face?: Face) {
    gl!.texImage2D(gl!.TEXTURE_2D, 0, gl!.RGBA, gl!.RGBA, gl!.UNSIGNED_BYTE, picture)
    for (const [name, value] of Object.entries(lookValues(look, face))) set(name, value)
    gl!.drawArrays(gl!.TRIANGLES, 0, 3)
  }

  return {
    canvas,
    draw(picture: Picture, width: number, height: number, look: Look, faces: Face[] = []) {
      canvas.width = width
      canvas.height = height
      gl.viewport(0, 0, width, height)
      set('size', [width, height])
      const [first, ...others] = isShaped(look) ? faces : []
      paint(picture, look, first)
      const {slimFace, bigEyes, nose, mouth} = look.beauty ?? {}
      // The shader shapes one face per pass, so three faces take three. Later passes leave out the
      // matrix and skin settings, which would otherwise be applied twice.
      for (const face of others) paint(canvas, {beauty: {slimFace, bigEyes, nose, mouth}}, face)
    },
    /** A browser has few of these, and would take one away from somebody else. */
    close: () => gl.getExtension('WEBGL_lose_context')?.loseContext(),
  }
}
