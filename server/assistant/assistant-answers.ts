/*
 * Answers questions to the assistant by fixed rules, from the stored jobs, abilities and campaigns
 * and from ready-made guides. answer tries warnings first, then a job picked from an earlier list,
 * then small talk and guides, and last the topic, which leads to a search, a price estimate or an
 * answer about one job. No state is kept between questions: what was spoken of is read back out of
 * earlier replies, by their numbering and the 「」 around titles. Changing how replies are worded
 * can therefore break follow-up questions.
 */
import {WHOM_TO_CALL} from '@/api/schema/assistant'
import {formatCardAmount} from '@/api/schema/publication'
import {DAY_MS, monthAndDay, readTime, shanghaiDay, shanghaiTime} from '@/api/schema/values/times'
import {serviceRatingOf} from '@/server/abilities/ability-reviews'
import {openAbilities} from '@/server/abilities/ability-rules'
import type {Account} from '@/server/accounts/accounts'
import {openContracts} from '@/server/jobs/contract-rules'
import {openTasks} from '@/server/jobs/task-rules'
import {homeOf} from '@/server/land/land-records'
import {kilometersApart, regionTree, spokenPlaces} from '@/server/places/county'
import type {Server} from '@/server/server'
import {asksAboutWork, createWorkAnswers, factsOf} from './about-work'
import {allGuides, contractAdvice, guideFor, NOT_WRITTEN, smallTalk} from './how-to'
import {
  inCommonWords,
  type OfferedWork,
  payText,
  rateOf,
  tradesIn,
  tradesWithMachines,
  workOfContract,
  workOfTask,
} from './offered-work'
import {OFFERS_HANDS, PRICE, topicOf} from './topics'
import {warningFor} from './warnings'
import {listed, numbered} from './wording'
import {daysIn, isOn, isOver, undatedIn} from './work-days'
import {reviewWork} from './work-review'

/**
 * workInList understands only first to third, so a longer list would have lines that nobody can
 * pick by number.
 */
const SHOWN = 3
/** How much farther somebody would go for work that they are good at. */
const SKILL_KM = 5

/** What still counts as being near a place that somebody asks about. */
const AROUND_KM = 12

/** Of "李家庄乡" and "李家庄" the longer one is meant. A village of two letters may be anything. */
const placeNames = [
  ...spokenPlaces.map(({name}) => name).filter((name) => name.length > 2),
  ...regionTree.towns.flatMap(({name}) => [name, name.replace(/[镇乡]$/, '')]),
].sort((a, b) => b.length - a.length)

function placeIn(question: string) {
  // A name of two characters counts only at the start or after a word like 在 or 到, and only when
  // 有, 的, 附近 or 那 follows. Longer names are accepted anywhere in the question.
  const [, short] = /(?:^|[在到去离])(..)(?=有|的|附近|那)/.exec(question) ?? []
  return (
    placeNames.find((name) => question.includes(name)) ?? spokenPlaces.find(({name}) => name === short)?.name
  )
}

/** A village that the table doesn't have. */
const UNKNOWN_VILLAGE =
  /(?:^|[在到去离])((?:(?![我俺咱你他们本这那哪别邻隔外农全个每各近几在到去离的])\p{Script=Han}){2,4}村)(?=有|的|附近|那)/u

/** A week without a weekday is all of it, from today on. */
function daysAsked(question: string) {
  // The lookahead leaves "下周三" and "下周末" to daysIn; only a bare "下周" or "这周" is handled here.
  const [, week] = /([下这本])个?(?:周|星期|礼拜)(?![一二三四五六日天末])/.exec(question) ?? []
  // Adds a missing 日, so "8月15" becomes "8月15日". The digit in the lookahead keeps the pattern from
  // stopping after the 1.
  if (!week) return daysIn(question.replace(/(\d月\d+)(?![\d日号])/, '$1日'))
  const sunday = readTime(`${daysIn(`${week}周日`)[0]}T00:00`)
  // Counts back from Sunday to give Monday to Sunday in order.
  const days = [6, 5, 4, 3, 2, 1, 0].map((before) => shanghaiDay(sunday - before * DAY_MS))
  // Past days fall away, and comparing as text works because year, month and day have fixed
  // places. If that Sunday is four days ahead, five days remain, today included.
  return days.filter((day) => day >= shanghaiDay())
}

/**
 * Needs at least one day. The Set merges first and last when they are the same, so a single day is
 * named once.
 */
const rangeText = (days: string[]) =>
  [...new Set([days[0], days.at(-1)])].map((day) => monthAndDay(readTime(`${day}T00:00`))).join('到')

/** What kind of work somebody asks for in words that belong to no known trade. */
function themeOf(question: string) {
  // Tries two shapes of sentence, "有没有…的活" and "…的活有没有". If neither fits, words is empty and there
  // is no theme.
  const [, words = ''] =
    /(?:有没有|有什么|有啥|有哪些|想找|找个|找点|推荐)(.+?)的?(?:小活|活|任务|合约)/.exec(question) ??
    /^(.+?)的?(?:小活|活|任务|合约)有(?:没有|哪些|[吗么没])/.exec(question) ??
    []
  const theme = words.replace(
    /附近|离.*近|[今明后]天|大后天|适合我|能接|能干|轻松|轻省|轻快|省力|什么|合适|好|新|点|些|个|儿|我|的|在.*[村镇乡]|[下这本]?个?(?:周|礼拜|星期)[一二三四五六日天末]?/g,
    '',
  )
  // A single character left over says too little to search by. "有没有摘花椒的活" leaves "摘花椒", while
  // "有没有轻松的活" leaves nothing, and the search goes on without a theme.
  return theme.length > 1 ? theme : undefined
}

/**
 * False for every title when no trade is wanted. searchWork tests for that beforehand, while fees
 * then finds nothing to compare with.
 */
const isAbout = (title: string, wanted: ReturnType<typeof tradesIn>) =>
  tradesIn(title).some((trade) => wanted.includes(trade))

/** What is left of such a question is what somebody is to do. */
const ASKING_FOR_HELP =
  /附近|[村镇]里|谁|会|能|有没有人?|愿意|想|找|请|雇|推荐|一?[个位]|帮我|我|的|吗|呢|上门|师傅|阿姨|人/g

/** Chinese writes no spaces: two characters side by side are most often a word. */
const pairsOf = (text: string) => Array.from({length: text.length - 1}, (_, at) => text.slice(at, at + 2))
/** How many words of a question a text has, too. */
const wordsShared = (words: string[], text: string) =>
  words.filter((pair) => inCommonWords(text).includes(pair)).length

export function createAssistantAnswers(server: Server) {
  const tasks = openTasks(server.records)
  const contracts = openContracts(server.records)
  const {hometown} = server.rules
  const aboutWork = createWorkAnswers(server)

  // Reads the records anew at each call, newest first, and brings both kinds into one shape so
  // that the rest need not tell them apart.
  const worksOf = (kind: OfferedWork['kind']) =>
    kind === 'task' ? tasks.newest().map(workOfTask) : contracts.newest().map(workOfContract)

  // Undefined when there is no record of that kind with this id.
  function workOf(kind: OfferedWork['kind'], id: string) {
    const task = kind === 'task' ? tasks.get(id) : undefined
    const contract = kind === 'contract' ? contracts.get(id) : undefined
    return task ? workOfTask(task) : contract && workOfContract(contract)
  }

  /** Open work for this person, as far as the question says which. */
  function searchWork(user: Account, question: string) {
    const isForOwner = OFFERS_HANDS.test(question)
    // Words for a contract win over everything else. Somebody who offers their hands is shown both
    // kinds, anybody else the small jobs.
    const [name, works] = /合约|合同|大活/.test(question)
      ? ['合约', worksOf('contract')]
      : isForOwner
        ? ['活', [...worksOf('task'), ...worksOf('contract')]]
        : ['小活', worksOf('task')]
    const place = placeIn(question)
    const days = daysAsked(question)
    // Collects what the question names but the search can't filter by: a village not in the table,
    // or a time without a date. The reply says so openly instead of passing over it.
    const unknown = [
      place ? undefined : UNKNOWN_VILLAGE.exec(question)?.[1],
      days.length ? undefined : undatedIn(question),
    ].flatMap((name) => name ?? [])
    // Names of places and times come out before the trade is read, since their characters could be
    // taken for a kind of work.
    const kindOfWork = [place ?? '', ...unknown].reduce((rest, name) => rest.replace(name, ''), question)
    const wanted = isForOwner ? tradesWithMachines(kindOfWork) : tradesIn(kindOfWork)
    // A theme is tried only when no known trade was found; otherwise the trade is the filter.
    const theme = wanted.length ? undefined : themeOf(inCommonWords(kindOfWork))
    const skills = tradesIn(user.helperTags ?? '')
    const home = homeOf(server.records, user)
    // Keeps waiting jobs of other people that aren't over, then narrows by trade, theme and day. A
    // theme fits if the text has it whole or the title has all its characters in any order. With a
    // place asked for, jobs of unknown distance drop out, because Infinity is not below 12. The
    // review runs before the cut, so a job with a bad point doesn't use up one of the three lines.
    const open = works
      .filter((work) => work.status === 'waiting' && work.publisherId !== user.id && !isOver(work))
      .filter(({title}) => !wanted.length || isAbout(title, wanted))
      .filter(
        ({title, text}) =>
          !theme ||
          inCommonWords(text).includes(theme) ||
          [...theme].every((letter) => inCommonWords(title).includes(letter)),
      )
      .filter((work) => !days.length || days.some((day) => isOn(day, work)))
      .map((work) => {
        // Measured from the place asked about, or else from home; the distance shown in the reply
        // is always from home.
        const distance = kilometersApart(place || home, work.place)
        const isSkilled = isAbout(work.title, skills)
        const farther = isSkilled && !place ? SKILL_KM : 0
        // A job at 9 km that suits the person's skills has an effort of 4 and goes before another
        // at 5 km. An unknown distance is Infinity and sorts last. The sort checks for equality
        // first, as Infinity minus Infinity would be NaN.
        return {work, distance, isSkilled, effort: (distance ?? Infinity) - farther}
      })
      .filter(({distance = Infinity}) => !place || distance < AROUND_KM)
      .sort((a, b) => (a.effort === b.effort ? 0 : a.effort - b.effort))
      // What it would warn of itself is nothing to send people to.
      .filter(({work}) => reviewWork(work, false).points.every(({tone}) => tone !== 'bad'))
      .slice(0, SHOWN)
    // The filter removes what wasn't asked for: an undefined place, the 0 from an empty list of
    // days, an empty trade.
    const which = [
      place && `${place}附近`,
      days.length && rangeText(days),
      theme ? `提到“${theme}”` : wanted.map(([trade]) => trade).join('、'),
    ].filter(Boolean)
    if (!open.length)
      return which.length
        ? `这会儿没有${which.join('、')}的${name}。想看别的，可以问“附近有什么小活”。`
        : `这会儿没有能接的${name}。过一阵再来看看，也可以把自己会的手艺发布出去，让邻居来找你。`

    const lines = open.map(({work, isSkilled}) =>
      listed([`「${work.title}」`, ...factsOf(home, work), isSkilled ? '正好是你会的' : '']),
    )
    // If no distance is known at all, the list is still in order of newness, and the reply must
    // not call it near.
    const isNear = open.some(({distance}) => distance !== undefined)
    const order = which.length ? `${which.join('、')}，` : isNear ? '离你家近、' : '最近发布、'
    const ending =
      isNear || place
        ? '看中哪个就在“探索”里点开它，先问清楚再接。'
        : '在个人资料里写上住在哪个村，我就能按远近帮你挑。'
    const proviso = unknown.length
      ? `我没法按“${unknown.join('、')}”来挑，接下面的活之前，先看清地点和时间。\n`
      : ''
    return `${proviso}${order}现在能接的${name}有：\n${numbered(lines)}\n${ending}`
  }

  /** Neighbours who offer what somebody looks for. */
  function findHelp(user: Account, question: string) {
    const wanted = tradesIn(question)
    // Once the asking words are gone, "修水管" gives the pairs 修水 and 水管. Fewer than two characters
    // give no pairs, and then nothing can match without a known trade.
    const said = pairsOf(inCommonWords(question).replace(ASKING_FOR_HELP, ''))
    // With a known trade, closeness is 1 for a mention in the offer and 2 when the title has it
    // too; otherwise it is the number of shared pairs. Offers with 0 are dropped, and equals stay
    // newest first.
    const offers = openAbilities(server.records)
      .newest(({status, publisherId}) => status === 'published' && publisherId !== user.id)
      .map((offer) => {
        const text = `${offer.title} ${offer.content}`
        // What stands in the title is what somebody mainly does.
        const closeness = wanted.length
          ? Number(isAbout(text, wanted)) + Number(isAbout(offer.title, wanted))
          : wordsShared(said, text)
        return {offer, closeness}
      })
      .filter(({closeness}) => closeness > 0)
      .sort((a, b) => b.closeness - a.closeness)
      .map(({offer}) => offer)
      .slice(0, SHOWN)
    // Empty when no trade was recognised, and the replies below then avoid naming one.
    const name = wanted.map(([trade]) => trade).join('、')
    if (!offers.length) {
      const publish = '你可以点底部的“发布”，写清楚要做什么，等会的邻居来接。'
      return name
        ? `社区里还没有人提供${name}的服务。${publish}`
        : `社区里有没有这样的人，我不知道。${publish}\n${WHOM_TO_CALL}`
    }
    const lines = offers.map(({title, publisherId, amount, publication, location}) => {
      const {serviceRating} = serviceRatingOf(server.records, publisherId)
      return listed([
        `「${title}」`,
        `${server.accounts.faceOf(publisherId).name}提供`,
        formatCardAmount(amount, publication.amountUnit),
        location && `在${location}`,
        serviceRating ? `邻居评分 ${serviceRating.toFixed(1)}` : '还没有邻居评分',
      ])
    })
    return `${name ? `会${name}的邻居有` : '可能帮得上的邻居有'}：\n${numbered(lines)}\n在“探索”的“能力集”里点开就能联系和预约。`
  }

  function fees(question: string, about: OfferedWork | undefined) {
    const asked = tradesIn(question)
    // A trade in the question goes before the job being discussed, so asking about another kind of
    // work isn't answered with this job's price.
    const wanted = asked.length ? asked : tradesIn(about?.title ?? '')
    const own = about && !asked.length ? `「${about.title}」写的是${payText(about)}。\n` : ''
    if (!wanted.length && !own)
      return '这个价格我不知道。我知道的是活的价格：说清楚做什么、有多少，比如“收割一亩大概多少钱”，我照社区里类似的价格帮你估。'

    const words = pairsOf(inCommonWords(asked.length ? question : (about?.title ?? '')))
    const closeness = ({title}: OfferedWork) => wordsShared(words, title)
    // Jobs of any status serve as examples, finished ones too, as long as they name a price. The
    // job in question is left out so that it isn't compared with itself. Sorting by shared pairs
    // puts the most similar titles first.
    const similar = [...worksOf('task'), ...worksOf('contract')]
      .filter(({id, pay}) => pay > 0 && id !== about?.id)
      .filter(({title}) => isAbout(title, wanted))
      .sort((a, b) => closeness(b) - closeness(a))
    const name = wanted.map(([trade]) => trade).join('、')
    if (!similar.length)
      return `${own}社区里还没有${name || '类似'}的活可以参考。建议先问两三位做过的邻居，再定价格。`

    const [, unit] = /[一每]个?(亩|天|小时|趟|间|吨|桌|月)/.exec(question) ?? []
    // Only rates for the unit asked about can be compared. Without a unit in the question this
    // stays empty, and prices are listed as they were written.
    const rated = similar.flatMap((work) => {
      const rate = rateOf(work)
      return unit && rate?.per.endsWith(unit) ? {work, price: Math.round(rate.price)} : []
    })
    const prices = rated.map(({price}) => price)
    // For an empty list these are Infinity and -Infinity, so they may be used only where rated has
    // entries, as below.
    const [low, high] = [Math.min(...prices), Math.max(...prices)]
    // Prices of 80, 100 and 120 give "80 到 120", equal ones a single number. The range covers all
    // rated jobs, though at most three are listed.
    const opening = rated.length
      ? `照社区里类似的活看，${name}一${unit}大概 ${low === high ? low : `${low} 到 ${high}`} 元：`
      : `${unit ? `没有按一${unit === '月' ? '个月' : unit}算的价格可以参考。` : ''}社区里${name}的活，有这些价格：`
    const lines = (rated.length ? rated.map(({work}) => work) : similar)
      .slice(0, SHOWN)
      .map((work) => listed([`「${work.title}」`, payText(work)]))
    return `${own}${opening}\n${numbered(lines)}\n价格还要看路好不好走、活急不急，建议动工前先说定。`
  }

  function campaigns(user: Account) {
    // A place already reserved is mentioned first, even when no campaign has room any more.
    const claimed = hometown.claimedBy(user).find(({status}) => status === 'reserved')
    const reminder = claimed
      ? `你手上还有一条「${claimed.title}」没交，截止时间是 ${timeText(claimed.claimedUntil)}。点开任务包再按一次“抢助农任务”，就能接着提交。\n`
      : ''
    const progressOf = hometown.progressFor(user)
    // Full campaigns and the person's own are removed before the cut, so every line shown can
    // still be claimed.
    const open = hometown
      .paidCampaigns()
      .filter(({sponsorId}) => sponsorId !== user.id)
      .map((campaign) => ({campaign, available: progressOf(campaign).available}))
      .filter(({available}) => available > 0)
      .slice(0, SHOWN)
    if (!open.length) return `${reminder}这会儿的助农任务都抢完了，过一阵再来看看。`
    const lines = open.map(({campaign: {title, places, reward}, available}) =>
      listed([`「${title}」`, `做一条得 ${reward} 元`, `还剩 ${available} 条`, `帮的是${places.join('、')}`]),
    )
    return `${reminder}现在还有名额的助农任务：\n${numbered(lines)}\n在“探索”的“活动”里点开就能领，做完写几句经过，审核通过后奖励记入钱包。现在是测试，不会真的付钱。`
  }

  // Needs the exact title. Where several jobs share it, tasks go before contracts and newer before
  // older; without a title nothing is found.
  const workCalled = (title?: string) =>
    [...worksOf('task'), ...worksOf('contract')].find((work) => work.title === title)

  /** "第二个" means the line of the last list that the assistant has given. */
  function workInList(question: string, said: string[]) {
    const [, count] = /第([一二三123])[个条项]/.exec(question) ?? []
    if (!count) return undefined
    // For 二 the index 1 becomes 2. A digit isn't in the string, so -1 + 1 gives 0 and Number reads
    // it instead.
    const number = '一二三'.indexOf(count) + 1 || Number(count)
    // Finds the latest reply with a line that starts "1. 「", which is how the lists of jobs begin.
    // A number beyond the end of that list gives no title and so no job.
    const list = said.findLast((text) => /^1\. 「/m.test(text))
    const [, title] = new RegExp(`^${number}\\. 「(.+?)」`, 'm').exec(list ?? '') ?? []
    return workCalled(title)
  }

  /** Who goes on with "管饭吗" means the job of which the assistant has just spoken. */
  function workSpokenOf(question: string, said: string[]) {
    // Takes the latest reply with a title in it. Replies without one, such as a quoted detail,
    // don't break the thread.
    const last = said.findLast((text) => text.includes('「')) ?? ''
    // The title must open the reply, as it does in a review. After a list, which opens with other
    // words, no single job is meant.
    return asksAboutWork(question) || PRICE.test(question)
      ? workCalled(/^「(.+?)」/.exec(last)?.[1])
      : undefined
  }

  function answer(user: Account, question: string, subject: OfferedWork | undefined, said: string[]) {
    // Comes before everything else, so that no job, guide or price can be given in place of a
    // warning.
    const warning = warningFor(question)
    if (warning) return warning
    // A numbered choice goes before the job passed in as subject, because it names another one
    // outright.
    const meant = workInList(question, said)
    if (meant)
      return PRICE.test(question) ? fees(question, meant) : aboutWork.answer(user, question, meant, said)
    const known = smallTalk(question) ?? guideFor(question)
    if (known) return known
    // The job passed in counts before one that is merely found in earlier replies.
    const about = subject ?? workSpokenOf(question, said)
    // Without a job, 'this job' gives undefined. For something unwritten, the job's own publisher
    // also gets undefined instead of the standard reply.
    switch (topicOf(question, about?.kind)) {
      case 'campaigns':
        return campaigns(user)
      case 'this job':
        return about && aboutWork.answer(user, question, about, said)
      case 'prices':
        return fees(question, about)
      case 'who hires':
      case 'work':
        return searchWork(user, question)
      case 'who helps':
        return findHelp(user, question)
      case 'contracts':
        return contractAdvice
      case 'unwritten':
        return about?.publisherId === user.id ? undefined : NOT_WRITTEN
      default:
        return undefined
    }
  }

  // factsFor passes an empty history, so the review is never shortened as a repetition. With no
  // job it searches with an empty question, that is, without a place, day or trade.
  return {
    workOf,

    /** Nothing where the rules know no answer. */
    answer,

    /** What somebody may be told who asks something that no rule foresees. */
    factsFor: (user: Account, about: OfferedWork | undefined) =>
      [
        about ? `${aboutWork.review(user, about, [])}\n说明：${about.text}` : searchWork(user, ''),
        allGuides,
      ].join('\n\n'),
  }
}

/**
 * Declared below its use, which works because campaigns runs only after the whole module has
 * loaded.
 */
const timeText = (time: number | undefined) => {
  // Picks month, day and clock out of the text: "-03-05T09:30" becomes "3月5日 09:30", as Number
  // drops the leading zeros.
  const [, month, day, clock] = /-(\d+)-(\d+)T(\d+:\d+)/.exec(shanghaiTime(time)) ?? []
  return `${Number(month)}月${Number(day)}日 ${clock}`
}
