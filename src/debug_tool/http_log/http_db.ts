import initSqlJs, { type Database } from 'sql.js';
import wasmUrl from 'sql.js/dist/sql-wasm-browser.wasm?url';
import { Mirel } from '@/packages/vt_mirel';
import { readStoredFile, writeStoredFile } from './stored_file';

const TAG = 'HttpDB';
/** The name of both the file and its table. */
const NAME = 'http_db';
const SCHEMA_VERSION = 1;
const SAVE_DELAY_MS = 500;

// Without auto_vacuum the file, which is saved whole, would keep its largest size after `clear`.
const CREATE = `
  pragma auto_vacuum = full;
  create table ${NAME} (
    _id integer primary key autoincrement,
    time integer not null,
    url text not null,
    response text not null,
    response_export text not null
  )`;
const INSERT = `insert into ${NAME} (url, response, response_export, time) values (?, ?, ?, ?)`;
const NEWEST = `select _id, time, url, response, response_export from ${NAME} order by time desc, _id desc limit 40`;

export interface HttpRow {
  _id: number;
  /** Milliseconds since the epoch. */
  time: number;
  url: string;
  /** The response as readable text. */
  response: string;
  /** The response as JSON keyed by field number. */
  response_export: string;
}

/**
 * The SQLite database of the HTTP log. It opens on first use, and every operation rejects if that fails. SQLite works
 * on a copy in memory; the file is saved whole, so the inserts of a burst of responses share one save.
 */
export class HttpDB {
  /** A second open instance would overwrite this one's saves. */
  static readonly shared = new HttpDB();

  private _db?: Promise<Database>;
  private _pendingSave?: ReturnType<typeof setTimeout>;

  async insert(url: string, response: string, responseExport: string): Promise<void> {
    const db = await this._checkDB();
    db.run(INSERT, [url, response, responseExport, Date.now()]);
    this._pendingSave ??= setTimeout(() => this._save(db).catch(logError), SAVE_DELAY_MS);
  }

  /** Resolves with the 40 newest rows, newest first. */
  async queryAllResponse(): Promise<HttpRow[]> {
    const statement = (await this._checkDB()).prepare(NEWEST);
    try {
      const rows: HttpRow[] = [];
      while (statement.step()) rows.push(statement.getAsObject() as unknown as HttpRow);
      return rows;
    } finally {
      statement.free();
    }
  }

  /** Resolves with the number of rows deleted. */
  async clear(): Promise<number> {
    const db = await this._checkDB();
    const deleted = db.run(`delete from ${NAME}`).getRowsModified();
    await this._save(db);
    return deleted;
  }

  /** Saves what is pending and closes the database. Never rejects. */
  async close(): Promise<void> {
    const opening = this._db;
    this._db = undefined;
    try {
      const db = await opening;
      if (db) await this._save(db).finally(() => db.close());
    } catch (error) {
      logError(error);
    }
  }

  private _checkDB(): Promise<Database> {
    this._db ??= open().catch((error) => {
      this._db = undefined;
      throw error;
    });
    return this._db;
  }

  private async _save(db: Database): Promise<void> {
    clearTimeout(this._pendingSave);
    this._pendingSave = undefined;
    await writeStoredFile(NAME, db.export());
  }
}

async function open(): Promise<Database> {
  const [sqlite, file] = await Promise.all([initSqlJs({ locateFile: () => wasmUrl }), readStoredFile(NAME)]);
  const db = new sqlite.Database(file);
  try {
    const version = db.exec('pragma user_version')[0].values[0][0];
    if (version === 0) {
      void Mirel.info(TAG, `Database ${NAME} onCreate`);
      db.run(`${CREATE}; pragma user_version = ${SCHEMA_VERSION}`);
    }
    void Mirel.info(TAG, `Database ${NAME} onOpen`);
    return db;
  } catch (error) {
    db.close();
    throw error;
  }
}

function logError(error: unknown): void {
  void Mirel.error(TAG, String(error));
}
