import type {View} from 'react-native'

/**
 * The browser draws the view once more, as part of an SVG picture. That picture may load nothing from outside:
 * it knows the system's fonts, and images only by data address.
 */
export async function captureView(view: View): Promise<string> {
  const element = view as unknown as HTMLElement
  const {offsetWidth: width, offsetHeight: height} = element
  const copy = element.cloneNode(true) as HTMLElement
  Object.assign(copy.style, {width: `${width}px`, height: `${height}px`, margin: '0'})
  const style = document.createElement('style')
  style.textContent = [...document.styleSheets].flatMap(rulesOf).join('\n')
  const page = document.createElement('div')
  // The language decides on the font, and so on where lines end.
  page.lang = document.documentElement.lang
  page.append(style, copy)
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">` +
    `<foreignObject width="100%" height="100%">${new XMLSerializer().serializeToString(page)}</foreignObject></svg>`

  const picture = new Image()
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`
  await picture.decode()
  const sharpness = Math.max(2, devicePixelRatio)
  const canvas = document.createElement('canvas')
  canvas.width = width * sharpness
  canvas.height = height * sharpness
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'))
  if (!file) throw new Error('图片没有生成，请重试。')
  return URL.createObjectURL(file)
}

function rulesOf(sheet: CSSStyleSheet) {
  try {
    return [...sheet.cssRules].map(({cssText}) => cssText)
  } catch {
    // The rules of a sheet from elsewhere are closed to the page.
    return []
  }
}

export const maySavePictures = async () => true

export async function savePicture(address: string, name: string): Promise<'library' | 'downloads'> {
  const link = document.createElement('a')
  link.href = address
  link.download = `${name}.png`
  link.click()
  return 'downloads'
}
