import { lifecycle } from '@/platform';
import type { BuildContext } from '@/toolkit';

/** False while a sheet or dialog covers the page, or the app is in the background. */
export function isInView(context: BuildContext): boolean {
  return context.route?.isCurrent !== false && lifecycle.state !== 'paused';
}
