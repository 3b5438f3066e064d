/**
 * For fire-and-forget calls: a failure is logged instead of becoming an unhandled rejection. A caller that awaits the
 * promise still gets the error.
 */
export function unwatched<T>(call: Promise<T>): Promise<T> {
  call.catch((error) => console.log(String(error)));
  return call;
}
