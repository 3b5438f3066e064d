/** A page's route parameters: any type when passed from code, strings from a URL. The getters never throw. */
import { debugPrint } from '@/platform';
import type { RouteParams } from './uri_util';

const WHOLE = /^\s*[+-]?\d+\s*$/;
const REAL = /^\s*[+-]?(\d+\.?\d*|\.\d+)([eE][+-]?\d+)?\s*$/;

export class SmartBundle {
  constructor(private readonly _params?: RouteParams | null) {}

  /** A copy of all parameters, for handing them on. */
  get params(): RouteParams {
    return { ...this._params };
  }

  get(key: string): unknown {
    return this._params && Object.hasOwn(this._params, key) ? (this._params[key] ?? null) : null;
  }

  getString(key: string, defaultValue = ''): string {
    const value = this.get(key);
    return typeof value === 'string' ? value : defaultValue;
  }

  getInt(key: string, defaultValue = 0): number {
    return this._number(key, defaultValue, WHOLE, Number.isInteger);
  }

  getDouble(key: string, defaultValue = 0): number {
    return this._number(key, defaultValue, REAL, () => true);
  }

  getBoolean(key: string, defaultValue = false): boolean {
    const value = this.get(key);
    if (typeof value === 'string') return value.toLowerCase() === 'true';
    return typeof value === 'boolean' ? value : defaultValue;
  }

  private _number(key: string, defaultValue: number, form: RegExp, fits: (value: number) => boolean): number {
    const value = this.get(key);
    if (typeof value === 'number') return fits(value) ? value : defaultValue;
    if (typeof value !== 'string') return defaultValue;
    if (form.test(value)) return Number(value);
    debugPrint(`The parameter ${key} is not a number`);
    return defaultValue;
  }
}
