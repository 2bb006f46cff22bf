import {router} from 'expo-router'
import {mayLeadOn, noteLeading} from '@/shell/controls/last-touch'

const {push, navigate, replace, dismissTo, back} = router

// On a slow phone the row is still there while its page is drawn, and a second tap would open that twice. On a quick
// one it would open what the next page has there.
router.push = (...way) => {
  if (mayLeadOn()) push(...way)
}
router.navigate = (...way) => {
  if (mayLeadOn()) navigate(...way)
}

const noted =
  <Way extends unknown[]>(lead: (...way: Way) => void) =>
  (...way: Way) => {
    noteLeading()
    lead(...way)
  }
router.replace = noted(replace)
router.dismissTo = noted(dismissTo)
router.back = noted(back)
