/** Remembers the heights of the most recently shown pictures, so that a remounted one doesn't make its list jump. */
export class BubblePictureHeightLRUCache {
  /** Least recently used first. */
  private readonly _heights = new Map<string, number>();

  constructor(private readonly _capacity: number) {}

  getValue(url: string): number | undefined {
    const height = this._heights.get(url);
    if (height !== undefined) this.setValue(url, height);
    return height;
  }

  setValue(url: string, height: number): void {
    this._heights.delete(url);
    this._heights.set(url, height);
    if (this._heights.size > this._capacity) this._heights.delete(this._heights.keys().next().value!);
  }
}
