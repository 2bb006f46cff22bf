/** A number as it was meant: Chinese keyboards write "。" for the point, and some write wide digits. */
export const typedNumber = (text: string) => text.normalize('NFKC').replace('。', '.')
