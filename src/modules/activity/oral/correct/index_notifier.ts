import { ChangeNotifier } from '@/toolkit';

/** Which item of a correction page is current, which is busy, and which were visited. */
export class IndexNotifier extends ChangeNotifier {
  private _index = 0;
  private _elusiveIndex: number | undefined;
  private readonly _visited = new Set<number>();

  constructor(readonly length: number) {
    super();
  }

  get index(): number {
    return this._index;
  }

  set index(index: number) {
    this._index = index;
    this.notifyListeners();
  }

  /** The word being recorded or scored, or the video started last. */
  get elusiveIndex(): number | undefined {
    return this._elusiveIndex;
  }

  set elusiveIndex(index: number | undefined) {
    this._elusiveIndex = index;
    this.notifyListeners();
  }

  /** The number of distinct visited items. */
  get counter(): number {
    return this._visited.size;
  }

  /** Does nothing on the last item. */
  goNext(): void {
    if (this._index < this.length - 1) this.index++;
  }

  /** Marks an item as visited, without notifying. */
  increaseIndex(index: number): void {
    this._visited.add(index);
  }
}
