/*
 * Checks when a sign-in form counts as whole, starting from one valid form per mode and spoiling
 * one field at a time.
 */
import {isComplete, type LoginForm} from './login-form'

/**
 * The code starts with 0 on purpose: it is text, and as a number it would lose a digit. Spaces
 * count in a password, so ' 123456 ' has eight characters, but not in an account.
 */
const sms: LoginForm = {mode: 'sms', phone: '13800001234', account: '', secret: '012345', agreed: true}
const password: LoginForm = {mode: 'password', phone: '', account: 'abc', secret: '12345678', agreed: true}

test.each<[string, LoginForm, boolean]>([
  ['phone and code', sms, true],
  ['no agreement', {...sms, agreed: false}, false],
  ['ten digits', {...sms, phone: '1380000123'}, false],
  ['a first digit of 2', {...sms, phone: '23800001234'}, false],
  ['a space in the phone', {...sms, phone: '138 0001234'}, false],
  ['a short code', {...sms, secret: '01234'}, false],
  ['account and password', password, true],
  ['an account of two letters and spaces', {...password, account: ' ab '}, false],
  ['a short password', {...password, secret: '1234567'}, false],
  ['a password with spaces at its ends', {...password, secret: ' 123456 '}, true],
])('%s', (_name, form, complete) => expect(isComplete(form)).toBe(complete))
