/** Runs one task at a time and drops the tasks that arrive meanwhile, so that a double tap acts once. */
export class TouchLocker {
  private _locked = false;

  async doTask(task: () => Promise<void>): Promise<void> {
    if (this._locked) return;
    this._locked = true;
    try {
      await task();
    } finally {
      this._locked = false;
    }
  }
}
