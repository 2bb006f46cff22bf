/*
 * Checks the line height CappedText sets around its largest scale.
 */
import {render, screen} from '@testing-library/react-native'
import {Dimensions} from 'react-native'
import {CappedText} from './capped-text'

// At twice the size 20 * 1.2 / 2 gives 12. At exactly 1.2 nothing is over the limit, so 20 stays.
test.each([
  [1, 20],
  [1.2, 20],
  [2, 12],
])('at %s times the size, lines stand no further apart than their letters need', (fontScale, lineHeight) => {
  const window = {width: 360, height: 640, scale: 2, fontScale}
  Dimensions.set({window, screen: window})
  render(
    <CappedText largest={1.2} style={{lineHeight: 20}}>
      灶房
    </CappedText>,
  )
  expect(screen.getByText('灶房')).toHaveStyle({lineHeight})
})
