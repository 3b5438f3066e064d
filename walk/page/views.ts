/** Reads which components are mounted from React's own tree, so that the app needs no marks for the walk. */

interface Fiber {
  type: unknown;
  memoizedProps: Record<string, unknown> | null;
  return: Fiber | null;
  child: Fiber | null;
  sibling: Fiber | null;
  stateNode: any;
}

export interface View {
  name: string;
  props: Record<string, unknown>;
}

function fiberOf(element: Element, prefix: string): Fiber | null {
  const key = Object.keys(element).find((name) => name.startsWith(prefix));
  return key ? Reflect.get(element, key) : null;
}

function viewOf({ type, memoizedProps }: Fiber): View[] {
  if (typeof type !== 'function') return [];
  // The bundler tells equal names apart with a suffix.
  const name = ((type as { displayName?: string }).displayName ?? type.name).replace(/(State)?\$\d+$/, '');
  return [{ name, props: memoizedProps ?? {} }];
}

/** The components around an element, innermost first. */
export function viewsAround(element: Element | null): View[] {
  if (!element) return [];
  const own = fiberOf(element, '__reactFiber$');
  if (!own) return viewsAround(element.parentElement);
  const views: View[] = [];
  for (let fiber: Fiber | null = own; fiber; fiber = fiber.return) views.push(...viewOf(fiber));
  return views;
}

/** The components of a route's page, outermost first. */
export function viewsOfRoute(route: object): View[] {
  const views: View[] = [];
  const visit = (first: Fiber | null, isInside: boolean) => {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      const [view] = viewOf(fiber);
      if (view && isInside) views.push(view);
      if (isInside || view?.name !== 'RoutePage') visit(fiber.child, isInside);
      else if (view.props.route === route) visit(fiber.child, true);
    }
  };
  visit(fiberOf(document.getElementById('app')!, '__reactContainer$')?.stateNode.current ?? null, false);
  return views;
}
