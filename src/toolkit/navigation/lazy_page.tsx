import { type ComponentType, isValidElement, type ReactNode } from 'react';
import { State } from '../core/state';
import { view } from '../core/view';

const loaders = new WeakMap<object, () => Promise<void> | undefined>();

/**
 * A page whose code is loaded on first use:
 *
 *     const Coupons = lazyPage(async () => (await import('./coupons')).Coupons);
 *
 * The router awaits `preloadPage` before it pushes, so the transition never shows a blank frame. Rendered before its
 * code has arrived, the page is empty until then. `React.lazy` won't do: a suspended render repeats `initState`.
 */
// @__NO_SIDE_EFFECTS__
export function lazyPage<P extends object>(load: () => Promise<ComponentType<P>>): ComponentType<P> {
  let Page: ComponentType<P> | undefined;
  const ensureLoaded = () => (Page ? undefined : load().then((loaded) => void (Page = loaded)));

  class LazyPageState extends State<P> {
    private failure?: { error: unknown };

    override initState() {
      ensureLoaded()?.then(
        () => this.setState(),
        (error) => this.setState(() => (this.failure = { error })),
      );
    }

    build() {
      if (this.failure) throw this.failure.error;
      return Page ? <Page {...this.widget} /> : null;
    }
  }

  const component = view(LazyPageState);
  loaders.set(component, ensureLoaded);
  return component as ComponentType<P>;
}

/** Loads the code of an element made from a `lazyPage`. Returns `undefined` when there is nothing to wait for. */
export function preloadPage(page: ReactNode): Promise<void> | undefined {
  return isValidElement(page) && typeof page.type !== 'string' ? loaders.get(page.type)?.() : undefined;
}
