/** Runs callback-style tasks side by side and hands all their results to one callback. */
export type Report<R, E = unknown> = (error?: E | null, result?: R) => void;
export type Task<R, E = unknown> = (report: Report<R, E>) => void;
type Finish<R, E> = (error: E | undefined, results: (R | undefined)[]) => unknown;

/**
 * Starts all tasks in one turn. The callback runs once: when every task has reported a result (in the order of the
 * tasks), or at the first error, with what had been reported by then. The promise waits for the callback.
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
