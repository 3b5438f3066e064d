/** Makes `Date.now()` and `new Date()` read this clock. */
export function fakeDate(now: () => number): void {
  Date.now = now;
  globalThis.Date = new Proxy(Date, {
    construct: (real, args, target) => Reflect.construct(real, args.length ? args : [now()], target),
  });
}
