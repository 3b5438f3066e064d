/** A stand-in device value that persists across page reloads, until the device is reset. */
import { fromJson, toJson } from '@/platform/link/values';

const PREFIX = 'stand_in.';

/** Incremented on every reset. Values read before a reset, e.g. by an app about to restart, are no longer saved. */
let generation = 0;

export class Stored<T> {
  value: T;
  private readonly _generation = generation;

  constructor(
    private readonly _name: string,
    initial: T,
  ) {
    const text = localStorage.getItem(PREFIX + _name);
    this.value = text === null ? initial : (fromJson(JSON.parse(text)) as T);
  }

  save(): void {
    if (this._generation !== generation) return;
    localStorage.setItem(PREFIX + this._name, JSON.stringify(toJson(this.value)));
  }
}

export function forgetStored(): void {
  generation += 1;
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith(PREFIX)) localStorage.removeItem(key);
  }
}
