/** Runs callback-style tasks concurrently and passes all their results to one callback. */
export type Report<R, E = unknown> = (error?: E | null, result?: R) => void;
export type Task<R, E = unknown> = (report: Report<R, E>) => void;
type Finish<R, E> = (error: E | undefined, results: (R | undefined)[]) => unknown;

/**
 * Starts all tasks synchronously. The callback runs once: with all results in task order, or on the first error with
 * the results so far. The promise settles after the callback.
 */
export async function parallel<R, E = unknown>(
  tasks: readonly Task<R, E>[] | null | undefined,
  callback?: Finish<R, E> | null,
): Promise<void> {
  if (!Array.isArray(tasks) || tasks.length === 0) return;
  const results: (R | undefined)[] = tasks.map(() => undefined);
  const waiting = new Set(tasks.keys());
  let done = false;

  const finish = async (error?: E) => {
    done = true;
    await callback?.(error, results);
  };
  await new Promise<void>((resolve, reject) => {
    const reportOf = (index: number) => (error?: E | null, result?: R) => {
      if (done) return;
      waiting.delete(index);
      results[index] = result;
      const failed = error !== undefined && error !== null;
      if (failed || waiting.size === 0) finish(failed ? error : undefined).then(resolve, reject);
    };
    for (const [index, task] of tasks.entries()) task(reportOf(index));
  });
}
