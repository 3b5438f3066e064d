/**
 * The app's access point to the preferences store:
 *
 *     const sp = await SpUtil.getInstance();
 *     if (!sp.getBool(SpKeys.learned, false)) sp.putBool(SpKeys.learned, true);
 *
 * Reads are synchronous and see all earlier writes, including those the host hasn't confirmed yet.
 */
import { Preferences, unwatched } from '@/platform';
import { AsyncMutex } from './timing/async_mutex';

type Fallback<T> = T | undefined;

export class SpUtil {
  private static _instance?: SpUtil;
  private static _spf?: Preferences;
  private static readonly _mutex = new AsyncMutex();

  private constructor() {}

  /** Rejects if the store can't be opened; the next call retries. */
  static async getInstance(): Promise<SpUtil> {
    SpUtil._instance ??= new SpUtil();
    const instance = SpUtil._instance;
    await SpUtil._mutex.run(() => instance._init());
    return instance;
  }

  private async _init(): Promise<void> {
    SpUtil._spf = await Preferences.open();
  }

  getBool<F extends Fallback<boolean>>(key: string, fallback: F): boolean | F {
    return SpUtil._spf?.getBool(key) ?? fallback;
  }

  getInt<F extends Fallback<bigint>>(key: string, fallback: F): bigint | F {
    return SpUtil._spf?.getInt(key) ?? fallback;
  }

  getString(key: string): string | undefined {
    return SpUtil._spf?.getString(key);
  }

  getStringList(key: string): string[] | undefined {
    return SpUtil._spf?.getStringList(key);
  }

  get(key: string): unknown {
    return SpUtil._spf?.get(key);
  }

  // Like all writes, resolves with whether the host stored the value. Only a caller that awaits it sees a failure.

  putBool(key: string, value: boolean): Promise<boolean | undefined> {
    return written(SpUtil._spf?.setBool(key, value));
  }

  putInt(key: string, value: bigint): Promise<boolean | undefined> {
    return written(SpUtil._spf?.setInt(key, value));
  }

  putString(key: string, value: string): Promise<boolean | undefined> {
    return written(SpUtil._spf?.setString(key, value));
  }

  putStringList(key: string, value: string[]): Promise<boolean | undefined> {
    return written(SpUtil._spf?.setStringList(key, value));
  }

  remove(key: string): Promise<boolean | undefined> {
    return written(SpUtil._spf?.remove(key));
  }
}

function written(write: Promise<boolean> | undefined): Promise<boolean | undefined> {
  return unwatched(Promise.resolve(write));
}
