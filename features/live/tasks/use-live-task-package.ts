import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {liveTaskPackagesQuery} from '@/api/queries/live'

/** The choice of one package of tasks. It may be one that the server doesn't offer: then nothing is selected. */
export function useLiveTaskPackage(enabled = true) {
  const query = useQuery({...liveTaskPackagesQuery, enabled})
  const [rewardTier, setRewardTier] = useState('2-5')
  const [taskCount, setTaskCount] = useState(50)
  const selected = query.data?.find((one) => one.rewardTier === rewardTier && one.taskCount === taskCount)
  return {query, rewardTier, taskCount, selected, setRewardTier, setTaskCount}
}
export type LiveTaskPackageSelection = ReturnType<typeof useLiveTaskPackage>
