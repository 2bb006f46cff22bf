/*
 * Takes a photographed note through the client functions and a local server, from recognition to
 * the suggested fields. It also checks that unusable pictures are refused with a sentence that
 * fits the cause.
 */
import {readFileSync} from 'node:fs'
import path from 'node:path'
import {polishPublishText, recognizePublishImage, requirePublicationSupport} from '@/api/publish-assist'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {documentFile, writeFile} from '@/server/test-device/files'

useLocalServer()
const note = readFileSync(path.join(__dirname, 'note.jpg'))

/**
 * Each call overwrites the same document, so a picture must be used before the next one is made.
 */
function photo(content: string | Buffer) {
  writeFile(documentFile('note.jpg'), content)
  return documentFile('note.jpg')
}

test('a photographed note becomes a need that can be published', async () => {
  await actAs('demo1')
  await requirePublicationSupport(true)
  const text = await recognizePublishImage(photo(note))
  expect(text.split('\n')).toEqual([
    '找两个人后天摘苹果',
    '大概要三天',
    '每人每天一百六十元',
    '北岩村村口集合',
    '电话：13800000001',
  ])
  // "每人每天" names the unit person_day, so 160 stays as it is and isn't multiplied by 2 people and 3
  // days.
  expect(await polishPublishText(text)).toMatchObject({
    title: '摘苹果',
    template: 'farm',
    schedule: '后天，3 天',
    people: '2 人',
    location: '昔阳县 · 皋落镇 · 北岩村 · 村口',
    amount: '160',
    amountUnit: 'person_day',
  })
}, 60000)

// The cut-off note still begins like a real JPEG, so its first bytes alone can't decide.
test.each([
  ['what is no picture', 'a letter', '打不开'],
  ['a picture that was cut off', note.subarray(0, 9000), '打不开'],
  [
    'a picture without words',
    readFileSync(path.join(__dirname, '../demo/pictures/portrait-01.jpg')),
    '没有找到文字',
  ],
])(
  '%s is refused with a sentence',
  async (_name, content, sentence) => {
    await actAs('demo1')
    await expect(recognizePublishImage(photo(content))).rejects.toThrow(sentence)
  },
  60000,
)
