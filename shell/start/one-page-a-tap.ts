import {router} from 'expo-router'
import {mayLeadOn} from '@/shell/controls/last-touch'

const push = router.push
// On a slow phone the row is still there while its page is drawn, and a second tap would open that twice.
router.push = (...way) => {
  if (mayLeadOn()) push(...way)
}
