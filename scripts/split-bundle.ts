import {createHash} from 'node:crypto'
import {readdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs'
import path from 'node:path'

const FOLDER = '_expo/static/js/web'
const ENTRY = /^entry-/
/**
 * What everybody meets first. The router reads a layout's settings at the start, and only from a layout that is
 * there by then.
 */
const FIRST_SCREENS = /^(_layout|login)-/

type Module = {id: string; code: string; needs: string[]}

/** Each module is a call of its own, which ends with its id and the ids that it needs. */
function modulesOf(script: string): Module[] {
  return script.split(/^(?=__d\()/m).flatMap((code) => {
    const [, id, list] = /,(\d+),(\[[\d,]*\]|\{.*\})\);\s*(?:__r\(\d+\);\s*)*$/.exec(code) ?? []
    if (!id || !list) return []
    const {paths = {}, ...needs} = JSON.parse(list) as Record<string, string> & {paths?: object}
    return [
      {
        id,
        code: `${code.trimEnd()}\n`,
        needs: Object.values(needs)
          .map(String)
          .filter((needed) => !(needed in paths)),
      },
    ]
  })
}

/**
 * The bundler puts whatever two screens share into one file and sends it with the page, so the sign-in would
 * wait longer for every screen that is built. Here the page brings the sign-in with what that needs, and the
 * rest comes with the first other screen.
 */
export function splitBundle(output: string) {
  const folder = path.join(output, FOLDER)
  const files = readdirSync(folder).filter((name) => name.endsWith('.js'))
  const shared = files.find((name) => name.startsWith('__common-'))
  if (!shared) return

  const modulesIn = (...names: string[]) =>
    names.flatMap((name) => modulesOf(readFileSync(path.join(folder, name), 'utf8')))
  const common = modulesIn(shared)
  const firstScreens = modulesIn(...files.filter((name) => FIRST_SCREENS.test(name)))
  const entry = modulesIn(...files.filter((name) => ENTRY.test(name)))

  const known = new Map([...common, ...firstScreens, ...entry].map((module) => [module.id, module]))
  const needed = new Set<string>()
  const need = (id: string) => {
    if (needed.has(id)) return
    needed.add(id)
    known.get(id)?.needs.forEach(need)
  }
  for (const {id} of [...firstScreens, ...entry]) need(id)

  const write = (name: string, modules: Module[]) => {
    const script = modules.map(({code}) => code).join('')
    const file = `${name}-${createHash('sha256').update(script).digest('hex').slice(0, 32)}.js`
    writeFileSync(path.join(folder, file), script)
    return `/${FOLDER}/${file}`
  }
  const first = write('__first', [...common.filter(({id}) => needed.has(id)), ...firstScreens])
  const later = write(
    '__later',
    common.filter(({id}) => !needed.has(id)),
  )
  rmSync(path.join(folder, shared))

  const loader = `<script>
    {
      let load
      Object.defineProperty(globalThis, '__loadBundleAsync', {
        set: (original) => (load = original),
        get: () => load && ((path) => load('${later}').then(() => load(path))),
      })
    }
  </script>`
  const page = path.join(output, 'index.html')
  const html = readFileSync(page, 'utf8').replace(`/${FOLDER}/${shared}`, first)
  writeFileSync(page, html.replace('<script', `${loader}<script`))
}
