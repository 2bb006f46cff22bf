import LottieView, {type AnimationObject} from 'lottie-react-native'

export type LottieProps = {
  animation: AnimationObject
  /** The side of its square. */
  size: number
  /** Plays again and again. Otherwise it rests on its last frame. */
  loop?: boolean
}

/** Plays a drawn animation as soon as it is shown. */
export function Lottie({animation, size, loop = false}: LottieProps) {
  return <LottieView source={animation} autoPlay loop={loop} style={{width: size, height: size}} />
}
