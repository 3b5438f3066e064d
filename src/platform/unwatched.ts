/**
 * For calls whose callers go on without waiting: a failure becomes a console line, not an uncaught error. Who does wait
 * still gets the error.
 */
export function unwatched<T>(call: Promise<T>): Promise<T> {
  call.catch((error) => console.log(String(error)));
  return call;
}
