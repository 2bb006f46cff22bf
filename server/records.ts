import Database from 'libsql'
import type {z} from 'zod'

export type Collection<T extends {id: string}> = {
  get(id: string): T | undefined
  /** Oldest first. */
  all(): T[]
  /** Newest first, those that pass. */
  newest(passes?: (record: T) => boolean): T[]
  put(record: T): T
  delete(id: string): void
}

/** One that a disk has damaged fits no schema, and must not keep a whole village closed. */
function readRecord(value: string): unknown {
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

export type Records = ReturnType<typeof openRecords>

/**
 * All records live in memory and in one SQLite file. A write reaches the file before it is answered, and what
 * one request writes is kept or undone as a whole.
 */
export function openRecords(file: string) {
  // A server that is just being replaced still has the file for a moment.
  const database = new Database(file, {timeout: 2000})
  // Alone with the file: two servers, each with its own memory, would undo each other's work.
  database.exec(`
    PRAGMA locking_mode = EXCLUSIVE;
    PRAGMA journal_mode = WAL;
    CREATE TABLE IF NOT EXISTS records (
      position INTEGER PRIMARY KEY, collection TEXT NOT NULL, id TEXT NOT NULL, value TEXT NOT NULL,
      UNIQUE (collection, id)
    );
  `)
  const isNew = !database.prepare('SELECT 1 FROM records LIMIT 1').all().length
  const select = database.prepare('SELECT id, value FROM records WHERE collection = ? ORDER BY position')
  const write = database.prepare(`
    INSERT INTO records (collection, id, value) VALUES (?, ?, ?)
    ON CONFLICT (collection, id) DO UPDATE SET value = excluded.value
  `)
  const setAside = database.prepare(`
    UPDATE records SET collection = collection || ' left out', id = id || ' ' || position
    WHERE collection = ? AND id = ?
  `)
  const remove = database.prepare('DELETE FROM records WHERE collection = ? AND id = ?')

  /** How to take back in memory what the running transaction has changed. */
  let undo: (() => void)[] | undefined
  /** What others hear of it afterwards. */
  let news: (() => void)[] = []

  /** Runs synchronous work: nothing else can come in between. */
  function transaction<T>(work: () => T): T {
    if (undo) return work()
    database.exec('BEGIN')
    undo = []
    news = []
    let result: T
    try {
      result = work()
      database.exec('COMMIT')
    } catch (error) {
      // A full disk has ended the transaction already.
      if (database.inTransaction) database.exec('ROLLBACK')
      for (const takeBack of undo.reverse()) takeBack()
      throw error
    } finally {
      undo = undefined
    }
    for (const tell of news) tell()
    return result
  }

  /** Tells others once the running transaction is kept: of what fails, nobody must hear. */
  const onceKept = (tell: () => void) => void (undo ? news.push(tell) : tell())

  const opened = new Map<string, unknown>()

  /**
   * Keeps records in the order in which they were first put. What is put must pass the schema. Families that
   * ask for the same name share one collection.
   */
  function collection<S extends z.ZodType<{id: string}>>(name: string, schema: S): Collection<z.infer<S>> {
    const known = opened.get(name) as Collection<z.infer<S>> | undefined
    if (known) return known
    const created = openCollection(name, schema)
    opened.set(name, created)
    return created
  }

  function openCollection<S extends z.ZodType<{id: string}>>(
    name: string,
    schema: S,
  ): Collection<z.infer<S>> {
    const known = new Map<string, z.infer<S>>()
    function load() {
      const rows = select.all(name) as {id: string; value: string}[]
      known.clear()
      for (const {id, value} of rows) {
        const record = schema.safeParse(readRecord(value))
        if (record.success) known.set(id, record.data)
        // It stays in the file, for a version that can read it again.
        else console.error('[server] stored record left out', {collection: name, id}, record.error.issues)
      }
    }
    load()

    return {
      get: (id) => known.get(id),
      all: () => [...known.values()],
      newest: (passes = () => true) => [...known.values()].filter(passes).reverse(),
      put: (record) =>
        transaction(() => {
          const checked = schema.parse(record)
          // Something that was left out may still lie under this id.
          if (!known.has(checked.id)) setAside.run(name, checked.id)
          write.run(name, checked.id, JSON.stringify(checked))
          const before = known.get(checked.id)
          undo?.push(() => (before ? known.set(before.id, before) : known.delete(checked.id)))
          known.set(checked.id, checked)
          return checked
        }),
      delete: (id) =>
        transaction(() => {
          remove.run(name, id)
          // Only the file knows its place among the others.
          undo?.push(load)
          known.delete(id)
        }),
    }
  }

  return {
    /** Whether the file was empty when it was opened. */
    isNew,
    collection,
    transaction,
    onceKept,
    close() {
      // The newest records lie in a second file, and whoever copies the first one alone would lose them.
      try {
        database.exec('PRAGMA wal_checkpoint(TRUNCATE)')
      } catch (error) {
        console.error(`最新的内容还在 ${file}-wal 里，备份时别漏掉它。`, error)
      }
      database.close()
    },
  }
}
