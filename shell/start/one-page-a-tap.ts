import {router} from 'expo-router'
import {mayLeadOn, onceATap} from '@/shell/controls/last-touch'

const push = router.push
// On a slow phone the row is still there while its page is drawn, and a second tap would open that twice.
router.push = (...way) => {
  if (mayLeadOn()) push(...way)
}

// On a quick one the second tap would hit what the next page has there.
router.navigate = onceATap(router.navigate)
router.replace = onceATap(router.replace)
router.dismissTo = onceATap(router.dismissTo)
router.back = onceATap(router.back)
