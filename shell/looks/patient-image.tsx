import {Image, type ImageProps} from 'expo-image'
import {useEffect, useState} from 'react'
import {onLineBack} from '@/api/wire/line-back'

/** A picture that could not come for want of a signal comes as soon as there is one. */
export function PatientImage(picture: ImageProps) {
  const [tries, setTries] = useState(0)
  const [hasFailed, setFailed] = useState(false)
  useEffect(() => {
    if (!hasFailed) return
    return onLineBack(() => {
      setFailed(false)
      setTries((count) => count + 1)
    })
  }, [hasFailed])
  return <Image key={tries} onError={() => setFailed(true)} {...picture} />
}
