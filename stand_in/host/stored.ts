/** A value of the stand-in device that survives a reload of the page, until everything is forgotten. */
import { fromJson, toJson } from '@/platform/values';

const PREFIX = 'stand_in.';

/** Goes up whenever everything is forgotten. What was read before then, such as by an app about to end, is not kept. */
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
