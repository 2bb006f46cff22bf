const PAUSE = '，。；！？、\\s'
/** To be put into patterns. */
export const CLAUSE_START = `(?<=^|[${PAUSE}])`
export const CLAUSE_END = `(?=[${PAUSE}]|$)`

/** What work is done by. */
export const WORK_VERBS =
  '收割掰摘采剪修清搬抬送拉运捎取装卸种栽挖翻浇喷锄砌垒刨插打脱刷铺盖教招租包做洗扫看喂放耕犁砍劈杀缝磨扛背挑陪换撒铡'

/** Words that only look like a no, among them questions such as "有没有", "有人没有" and "去不". */
const NO_NEGATION =
  /(.)[不没]\1|差不多|不[管急限错]|没事|特别|别人|(?:(?<=有.{1,9})没有?|不)(?=[，。；！？\n]?$)/g
const NEGATION = /[不没别歇]|除[了去]/
const CONDITION = /要是|如果|万一|假如/
export const EARLIER =
  /本来|原[来先本]|昨[天日晚]|前[几两]?天|夜来|夜儿|去年|(?<![早晚])上[次回]|上个?(?:月|礼拜|星期|周)|从前|已经/

export const clausesOf = (text: string) => text.split(/(?<=[，。；！？\n])/)

/** Leaves out what was, what isn't and what may not be: its numbers and days are not those of the work. */
export const whatIsWanted = (text: string) =>
  clausesOf(text)
    .filter((clause) => {
      const said = clause.replace(NO_NEGATION, '')
      return ![NEGATION, CONDITION, EARLIER].some((words) => words.test(said))
    })
    .join('')
