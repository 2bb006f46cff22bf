/** Four rows (red, green, blue, alpha) of five columns; the last column is an offset from 0 to 1. */
export type ColorMatrix = readonly number[]

/** Whole numbers from 0 to 100. */
export type BeautySettings = Record<
  'smooth' | 'whiten' | 'rosy' | 'clarity' | 'slimFace' | 'bigEyes' | 'nose' | 'mouth',
  number
>

/** What a photo or film is drawn with: colours, and how far faces are made more beautiful. */
export type Look = {matrix?: ColorMatrix; beauty?: Partial<BeautySettings>}

type Place = readonly [x: number, y: number]
/** Where somebody looks out of a picture, from 0 to 1 across it and down. */
export type Face = Record<'leftEye' | 'rightEye' | 'nose' | 'mouth', Place>

/**
 * The one text that photos and films are drawn with, in browsers and on phones. Each of them adds how a colour of
 * the picture is read, `colorAt`, and what becomes of the colour that `drawn` answers. Places run from 0 to 1.
 */
const LOOK = `
uniform vec2 size;    // in pixels
uniform mat4 factors;
uniform vec4 offsets;
uniform vec4 skin;    // smooth, white, rosy, clear
uniform vec4 shape;   // slim face, large eyes, nose, mouth
uniform vec4 eyes;    // the left one, the right one
uniform vec4 middle;  // nose, mouth

vec3 colorAt(vec2 place);

// People's skin differs in brightness far more than in hue.
float skinness(vec3 color) {
  float light = dot(color, vec3(0.299, 0.587, 0.114));
  vec2 hue = vec2(color.b - light, color.r - light) * vec2(0.564, 0.713);
  return (1.0 - smoothstep(0.045, 0.11, distance(hue, vec2(-0.09, 0.11)))) * smoothstep(0.12, 0.3, light);
}

// Reads nearer to the centre, so that what is there grows; with a negative strength it shrinks.
vec2 grown(vec2 point, vec2 centre, float radius, float strength) {
  float near = max(0.0, 1.0 - dot(point - centre, point - centre) / (radius * radius));
  return centre + (point - centre) * (1.0 - strength * near * near);
}

// Where the colour comes from that stands at a place of the shaped face. All is measured by how far apart the eyes are.
vec2 unshaped(vec2 place) {
  if (dot(shape, vec4(1.0)) == 0.0) return place;
  vec2 leftEye = eyes.xy * size;
  vec2 rightEye = eyes.zw * size;
  float unit = distance(leftEye, rightEye);
  vec2 across = (rightEye - leftEye) / unit;
  vec2 down = vec2(-across.y, across.x);

  vec2 point = grown(place * size, leftEye, unit * 0.42, shape.y * 0.3);
  point = grown(point, rightEye, unit * 0.42, shape.y * 0.3);
  point = grown(point, middle.zw * size, unit * 0.62, shape.w * -0.22);

  vec2 fromNose = vec2(dot(point - middle.xy * size, across), dot(point - middle.xy * size, down)) / unit;
  float nose = exp(-fromNose.x * fromNose.x / 0.06 - fromNose.y * fromNose.y / 0.1);
  point += across * fromNose.x * unit * nose * shape.z * 0.35;

  vec2 fromEyes = point - (leftEye + rightEye) * 0.5;
  fromEyes = vec2(dot(fromEyes, across), dot(fromEyes, down)) / unit;
  float cheeks = smoothstep(0.15, 0.9, fromEyes.y) * (1.0 - smoothstep(1.5, 2.3, fromEyes.y)) *
    (1.0 - smoothstep(0.95, 1.7, abs(fromEyes.x)));
  return (point + across * fromEyes.x * unit * cheeks * shape.x * 0.2) / size;
}

vec3 beautified(vec3 color, vec2 place) {
  float isSkin = skinness(color);
  if (skin.x + skin.w > 0.0) {
    // Colours around it, on a spiral. Only like ones smooth it, so that edges stay.
    vec2 step = max(size.x, size.y) / 900.0 / size;
    vec3 around = vec3(0.0);
    vec3 alike = color;
    float weight = 1.0;
    for (int i = 0; i < 24; i++) {
      float angle = float(i) * 2.39996;
      float far = sqrt(float(i) + 0.5) * 1.6;
      vec3 other = colorAt(place + vec2(cos(angle), sin(angle)) * far * step);
      float like = exp(dot(other - color, other - color) * -90.0);
      around += other / 24.0;
      alike += other * like;
      weight += like;
    }
    color = mix(color, alike / weight, skin.x * isSkin) + (color - around) * skin.w * 0.8 * (1.0 - isSkin * 0.6);
  }
  color = max(color, 0.0);
  color = mix(color, log(color * 2.0 + 1.0) / log(3.0), skin.y * (0.18 + 0.42 * isSkin));
  return color + vec3(0.07, 0.0, 0.015) * skin.z * isSkin;
}

vec3 drawn(vec2 at) {
  vec2 place = unshaped(at);
  vec3 color = colorAt(place);
  if (dot(skin, vec4(1.0)) > 0.0) color = beautified(color, place);
  return clamp(factors * vec4(color, 1.0) + offsets, 0.0, 1.0).rgb;
}
`

/** For WebGL, and for films on phones. */
export const GL_LOOK = `precision highp float;
varying vec2 at;
uniform sampler2D film;
${LOOK}
vec3 colorAt(vec2 place) { return texture2D(film, place).rgb; }
void main() { gl_FragColor = vec4(drawn(at), 1.0); }
`

/** For photos on phones. */
export const SKIA_LOOK = `uniform shader film;
${LOOK}
vec3 colorAt(vec2 place) { return film.eval(place * size).rgb; }
half4 main(vec2 point) { return half4(half3(drawn(point / size)), 1.0); }
`

const PLAIN: ColorMatrix = [1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0]
const NOWHERE: Face = {leftEye: [0, 0], rightEye: [0, 0], nose: [0, 0], mouth: [0, 0]}

/** All that the text above wants to know, but for the size. Without a face nothing is shaped. */
export function lookValues({matrix = PLAIN, beauty = {}}: Look, face?: Face) {
  const strengths = (...names: (keyof BeautySettings)[]) => names.map((name) => (beauty[name] ?? 0) / 100)
  const {leftEye, rightEye, nose, mouth} = face ?? NOWHERE
  return {
    // Shaders take a matrix column by column.
    factors: Array.from({length: 16}, (_, at) => matrix[(at % 4) * 5 + (at >> 2)] ?? 0),
    offsets: [4, 9, 14, 19].map((at) => matrix[at] ?? 0),
    skin: strengths('smooth', 'whiten', 'rosy', 'clarity'),
    shape: face ? strengths('slimFace', 'bigEyes', 'nose', 'mouth') : [0, 0, 0, 0],
    eyes: [...leftEye, ...rightEye],
    middle: [...nose, ...mouth],
  }
}

export const isShaped = ({beauty = {}}: Look) =>
  (['slimFace', 'bigEyes', 'nose', 'mouth'] as const).some((name) => (beauty[name] ?? 0) > 0)
