/**
 * The open pages of the login, from bottom to top. Once a user is in, they are all in the way, including those opened
 * while a slow host was still logging the user in from another page.
 */
import { leavePage } from '@/infra/router/leave_page';
import type { State } from '@/toolkit';

const pages = new Set<State>();

/** Call from `initState`. */
export function closeAfterLogin(page: State): void {
  pages.add(page);
  page.own(() => void pages.delete(page));
}

/** Each page closes its own route. */
export function closeLoginPages(result?: unknown): void {
  for (const page of [...pages]) leavePage(page.context, { result });
}
