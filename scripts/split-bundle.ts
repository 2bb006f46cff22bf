import {createHash} from 'node:crypto'
import {readdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs'
import path from 'node:path'

const FOLDER = '_expo/static/js/web'
/** From this many characters on, code that some screens share is worth a request of its own. */
const LEAST_FILE = 40_000

type Module = {id: string; code: string; needs: string[]; screens: Record<string, string>}
type Group = {screens: Set<string>; modules: Module[]; size: number}

/** The router's own list of screens names the place of each one among the codes that it can ask for. */
const screensOf = (code: string, fileAt: (index: string) => string | undefined) =>
  Object.fromEntries(
    [...code.matchAll(/"\.\/([^"]+)\.tsx":\{[^{}]*?\[(\d+)\],\w\.paths\)/g)].flatMap(
      ([, address = '', index = '']) => {
        const file = fileAt(index)
        return file ? [[address, file]] : []
      },
    ),
  )

/** Each module is a call of its own, which ends with its id and the ids that it needs. */
function modulesOf(script: string): Module[] {
  const modules = script
    .split(/^(?=__d\()/m)
    .filter(Boolean)
    .map((code) => {
      const [, id, list] = /,(\d+),(\[[\d,]*\]|\{.*\})\);\s*(?:__r\(\d+\);\s*)*$/.exec(code) ?? []
      if (!id || !list) throw new Error(`this is no module: ${code.slice(0, 80)}`)
      const {paths = {}, ...needs} = JSON.parse(list) as Record<string, string> & {
        paths?: Record<string, string>
      }
      // What has a path is code on demand, in a file of its own.
      const needed = Object.values(needs).filter((other) => !(other in paths))
      return {
        id,
        code: `${code.trimEnd()}\n`,
        needs: needed.map(String),
        screens: screensOf(code, (index) => paths[needs[index] ?? '']),
      }
    })
  const definitions = script.match(/\b__d\(function/g)?.length ?? 0
  if (definitions !== modules.length)
    throw new Error(`${modules.length} of ${definitions} modules were found`)
  return modules
}

/** All that these modules can't run without, themselves included. */
function closureOf(roots: Module[], known: Map<string, Module>) {
  const needed = new Set(roots)
  for (const {id, needs} of needed)
    for (const other of needs) {
      const module = known.get(other)
      if (!module) throw new Error(`module ${id} needs ${other}, which was not found`)
      needed.add(module)
    }
  return needed
}

/** The page brings the sign-in, which everybody meets first, and the layouts, all of which the router asks for. */
const isFirst = ([name]: [string, Module[]]) => /^(entry|login|_layout)-/.test(name)

function groupByScreens(shared: Module[], needsOf: Map<string, Set<Module>>): Group[] {
  const groups = new Map<string, Group>()
  for (const module of shared) {
    const screens = [...needsOf].filter(([, needs]) => needs.has(module)).map(([name]) => name)
    const group = groups.get(screens.join()) ?? {screens: new Set(screens), modules: [], size: 0}
    group.modules.push(module)
    group.size += module.code.length
    groups.set(screens.join(), group)
  }
  return [...groups.values()]
}

/** The screens that one tap on the tab bar leads to, and what they share with each other. */
const isBehindTab = (name: string) =>
  /^(index|activity|publish-flow|messages|profile|tab-navigator)-[^-]+$/.test(name)

/** What is opened most from there: an offer, a job, a chat. */
const OPENED_NEXT = ['abilities/[id]', 'explore/[kind]/[id]', 'messages/[id]']

/** Everybody comes to the tabs, and waits for them on a weak line. */
const weight = (name: string) => (isBehindTab(name) ? 20 : 1)

/** What screens would load in vain if both were one file. */
function waste(one: Group, other: Group) {
  const strangers = (from: Group, to: Group) =>
    [...from.screens].reduce((sum, name) => sum + (to.screens.has(name) ? 0 : weight(name)), 0)
  return one.size * strangers(other, one) + other.size * strangers(one, other)
}

/** Joins the smallest group with the one that suits it best, until each is worth a file. */
function joinSmall(groups: Group[]): Group[] {
  const [smallest, ...others] = [...groups].sort((one, other) => one.size - other.size)
  const [best, ...rest] = others.sort((one, other) => waste(one, smallest!) - waste(other, smallest!))
  if (!smallest || !best || smallest.size >= LEAST_FILE) return groups
  const joined = {
    screens: new Set([...best.screens, ...smallest.screens]),
    modules: [...best.modules, ...smallest.modules],
    size: best.size + smallest.size,
  }
  return joinSmall([joined, ...rest])
}

/** What tells of things left behind lies above all screens, and can wait for them. Calls can't. */
const isAfterScreens = (name: string) =>
  /^(left-drafts|waiting-land|user-bubble-style-sync)-[^-]+$/.test(name)

/** A screen that has come may ask for a part of its own within this time. */
const BETWEEN_PARTS_MS = 500
/** So long after the last screen has come, the line is free for the next ones. */
const QUIET_MS = 4000

/**
 * Stands before the bundler's own loader in the page. A screen's own file is fetched with what it shares, but runs
 * last: once it has run, the bundler takes the screen to be complete, and a tap shows it at once. What can wait
 * follows the screens. So do the next screens, one file after the other while nobody waits for another one, but not for
 * people who save data.
 */
const loader = (sharedBy: Record<string, string[]>, afterScreens: string[], next: string[]) => `{
  const sharedBy = ${JSON.stringify(sharedBy)}
  const afterScreens = ${JSON.stringify(afterScreens)}
  const next = new Set(${JSON.stringify(next)})
  let load, quiet
  let coming = 0
  const loadAhead = async () => {
    for (const file of next) {
      if (coming || navigator.connection?.saveData) return
      await load(file)
      next.delete(file)
    }
  }
  const loadWhole = async (path) => {
    const shared = sharedBy[path] ?? []
    if (shared.length)
      document.head.append(
        Object.assign(document.createElement('link'), {rel: 'preload', as: 'script', href: path}),
      )
    await Promise.all(shared.map((file) => load(file)))
    await load(path)
  }
  const loadScreen = async (path) => {
    clearTimeout(quiet)
    coming++
    try {
      await loadWhole(path)
    } finally {
      // What fails is tried again after the next screen.
      if (!--coming) quiet = setTimeout(() => loadAhead().catch(() => {}), ${QUIET_MS})
    }
  }
  const loadAfterScreens = async (path) => {
    do await new Promise((resolve) => setTimeout(resolve, ${BETWEEN_PARTS_MS}))
    while (coming)
    await loadWhole(path)
  }
  Object.defineProperty(globalThis, '__loadBundleAsync', {
    set: (original) => (load = original),
    get: () => load && ((path) => (afterScreens.includes(path) ? loadAfterScreens : loadScreen)(path)),
  })
}
`

function scriptFile(name: string, modules: Module[], head = '') {
  const script = head + modules.map(({code}) => code).join('')
  const digest = createHash('sha256').update(script).digest('hex').slice(0, 32)
  return {address: `/${FOLDER}/${name}-${digest}.js`, script}
}

/** A worker brings the bundler's own code and all that it needs, and is no part of the page. */
const isWorker = (file: string) => readFileSync(file, 'utf8').startsWith('var __BUNDLE_START_TIME__')

/** What the page brings at once, what screens share, and which screen needs what of it. */
function divide(common: Module[], files: [string, Module[]][]) {
  const known = new Map(
    [...common, ...files.flatMap(([, modules]) => modules)].map((module) => [module.id, module]),
  )
  const firstFiles = files.filter(isFirst)
  const first = closureOf(
    firstFiles.flatMap(([, modules]) => modules),
    known,
  )
  const screens = files.filter((file) => !firstFiles.includes(file))
  const needsOf = new Map(screens.map(([name, modules]) => [name, closureOf(modules, known)]))

  const groups = joinSmall(
    groupByScreens(
      common.filter((module) => !first.has(module)),
      needsOf,
    ),
  )
  const shared = groups.map(({screens, modules}) => ({screens, ...scriptFile('__shared', modules)}))
  const sharedBy = Object.fromEntries(
    screens.map(([name]) => [
      `/${FOLDER}/${name}`,
      shared.filter((file) => file.screens.has(name)).map(({address}) => address),
    ]),
  )
  const pathsOf = (isWanted: (name: string) => boolean) =>
    screens.filter(([name]) => isWanted(name)).map(([name]) => `/${FOLDER}/${name}`)
  const screenAt = Object.assign({}, ...[...known.values()].map((module) => module.screens))
  const next = [
    ...pathsOf(isBehindTab),
    ...OPENED_NEXT.flatMap((address) => screenAt[address] ?? []),
  ].flatMap((path) => [...(sharedBy[path] ?? []), path])
  const entry = new Set(files.filter(([name]) => name.startsWith('entry-')).flatMap(([, modules]) => modules))
  const start = scriptFile(
    '__first',
    [...first].filter((module) => !entry.has(module)),
    loader(sharedBy, pathsOf(isAfterScreens), [...new Set(next)]),
  )
  return {start, shared}
}

/**
 * The bundler puts whatever two screens share into one file and sends it with the page, so the sign-in would wait
 * longer for every screen that is built. Here the page brings the sign-in with what that needs, and every other
 * screen fetches its own share.
 */
export function splitBundle(output: string) {
  const folder = path.join(output, FOLDER)
  const names = readdirSync(folder).filter((name) => /^(?!__expo-metro-runtime-).*\.js$/.test(name))
  const common = names.find((name) => name.startsWith('__common-'))
  if (!common) return

  try {
    const read = (name: string) => modulesOf(readFileSync(path.join(folder, name), 'utf8'))
    const others = names
      .filter((name) => name !== common && !isWorker(path.join(folder, name)))
      .map((name): [string, Module[]] => [name, read(name)])
    const {start, shared} = divide(read(common), others)
    for (const {address, script} of [start, ...shared]) writeFileSync(path.join(output, address), script)
    const page = path.join(output, 'index.html')
    writeFileSync(page, readFileSync(page, 'utf8').replace(`/${FOLDER}/${common}`, start.address))
    rmSync(path.join(folder, common))
  } catch (error) {
    console.warn(`The browser's code stays in one piece, and starts slowly: ${String(error)}`)
  }
}
