/** A value of the stand-in device that survives a reload of the page. */
import { fromJson, toJson } from '@/platform/values';

const PREFIX = 'stand_in.';

export class Stored<T> {
  value: T;

  constructor(
    private readonly name: string,
    initial: T,
  ) {
    const text = localStorage.getItem(PREFIX + name);
    this.value = text === null ? initial : (fromJson(JSON.parse(text)) as T);
  }

  save(): void {
    localStorage.setItem(PREFIX + this.name, JSON.stringify(toJson(this.value)));
  }
}

export function forgetStored(): void {
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith(PREFIX)) localStorage.removeItem(key);
  }
}
