/*
 * Pins the limits of the refund rules from both sides: amounts, the form's note and reason, and
 * the size and length of evidence. Undefined means that nothing is wrong, except for
 * `refundAmountCents`, where it means no amount.
 */
import {refundAmountCents, refundAmountError, refundFormError, refundMediaError} from './refund-rules'

// Ten digits before the point are the most that is read; eleven are refused below.
test.each([
  [' 12.5 ', 1250],
  ['007.5', 750],
  ['0.01', 1],
  ['9999999999.99', 999999999999],
])('%j is %s hundredths', (text, cents) => expect(refundAmountCents(text)).toBe(cents))

test.each(['12.', '.5', '1.234', '-1', '1,000', '12345678901', '', '1e3'])('%j is no amount', (text) =>
  expect(refundAmountCents(text)).toBeUndefined(),
)

/**
 * A form that passes. The cases below change it to trigger one message at a time.
 */
const form = {pending: false, note: '师傅没有按约定的时间过来', request: true, reasonType: 'quality'}
const MB = 1024 * 1024

// The nine-character note has spaces around it that would lift it over ten if they counted. A
// video without a duration gets the same message as one that is too long.
test.each([
  [refundAmountError('120', '120.00'), undefined],
  [refundAmountError('120.01', '120.00'), '不能超过剩余可退金额 ¥120.00'],
  [refundAmountError('0.00', '120.00'), '请输入大于0的金额，最多两位小数'],
  [refundFormError(form), undefined],
  [refundFormError({...form, pending: true, note: ''}), '请等待凭证上传完成，失败的文件请重试或删除'],
  [refundFormError({...form, note: '  九个字的说明不够长  '}), '请填写10～500字的具体说明'],
  [refundFormError({...form, note: '字'.repeat(501)}), '请填写10～500字的具体说明'],
  [refundFormError({...form, reasonType: ''}), '请选择退款原因'],
  [refundFormError({...form, request: false, reasonType: ''}), undefined],
  [refundMediaError('image', 10 * MB), undefined],
  [refundMediaError('image', 10 * MB + 1), '单张图片不能超过10MB'],
  [refundMediaError('image', 0), '无法读取文件大小，请重新选择'],
  [refundMediaError('video', 50 * MB, 60000), undefined],
  [refundMediaError('video', 50 * MB + 1, 1000), '视频不能超过50MB'],
  [refundMediaError('video', MB, 60001), '视频须在60秒以内'],
  [refundMediaError('video', MB), '视频须在60秒以内'],
])('%#: %s', (actual, expected) => expect(actual).toBe(expected))
