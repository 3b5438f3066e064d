/** Dialog routes: a dimmed barrier over the page, and the dialog faded in above it. */
import type { ReactNode } from 'react';
import type { BuildContext } from '../core/context';
import { SafeArea } from '../layout/safe_area';
import { fadeTransition, type PageBuilder } from './page_route';
import { ModalRoute, type RouteSettings } from './route';

export interface DialogOptions {
  settings?: RouteSettings;
  /** Defaults to black at 54 %. */
  barrierColor?: number;
  barrierDismissible?: boolean;
  duration?: number;
  transition?: (route: ModalRoute, child: ReactNode) => ReactNode;
}

const DIALOG_DURATION_MS = 150;
const DIMMED = 0x8a000000;

export class DialogRoute<T = unknown> extends ModalRoute<T> {
  override opaque = false;

  constructor(
    readonly builder: PageBuilder,
    private readonly options: DialogOptions = {},
  ) {
    super(options.settings, options.duration ?? DIALOG_DURATION_MS);
    this.barrierColor = options.barrierColor ?? DIMMED;
    this.barrierDismissible = options.barrierDismissible ?? true;
  }

  buildPage(context: BuildContext): ReactNode {
    return this.builder(context);
  }

  override buildTransitions(_context: BuildContext, child: ReactNode): ReactNode {
    return (this.options.transition ?? fadeTransition)(this, child);
  }
}

export interface ShowDialogOptions extends DialogOptions {
  useRootNavigator?: boolean;
}

/**
 * Pushes a dialog, a sheet or another see-through route over the page of `context`. If a later page covers that one, it
 * waits for the later one to close. Resolves with its result when it closes, or with nothing if the page that opened it
 * closes first.
 */
export async function pushOver<T>(
  context: BuildContext,
  route: ModalRoute<T>,
  { useRootNavigator = false } = {},
): Promise<T | undefined> {
  const page = context.route;
  const navigator = () => (useRootNavigator ? context.rootNavigator : context.navigator);
  // A page of a nested navigator is also covered by what lies above the route that contains the navigator.
  for (let below = page; below; below = below.navigator?.context.route ?? null) {
    if (!below.isUnderPage) continue;
    navigator()?.didDefer(route);
    if (!(await Promise.race([below.whenUncovered(), route.popped]))) return void route.close();
  }
  if (page?.isActive) void page.popped.then(() => route.close());
  // A page that is sliding out. A dialog may open another one as it closes.
  else if (page?.opaque) return undefined;
  return navigator()?.push(route);
}

/** Opens a dialog with `pushOver`, by default on the root navigator. */
export function showGeneralDialog<T = unknown>(
  context: BuildContext,
  builder: PageBuilder,
  { useRootNavigator = true, ...options }: ShowDialogOptions = {},
): Promise<T | undefined> {
  return pushOver(context, new DialogRoute<T>(builder, options), { useRootNavigator });
}

/** Like `showGeneralDialog`, but inside a `SafeArea`. */
export function showStandardDialog<T = unknown>(
  context: BuildContext,
  builder: PageBuilder,
  options?: ShowDialogOptions,
): Promise<T | undefined> {
  return showGeneralDialog<T>(context, (page) => <SafeArea>{builder(page)}</SafeArea>, options);
}
