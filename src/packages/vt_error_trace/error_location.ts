/** Says where on the screen and in the source an error happened. */
import * as React from 'react';
import type { BuildContext } from '@/toolkit';
import type { CustomNavigatorObserver } from './custom_navigator_observer';

/** Such as "name:lesson_detail,nearWidget:LessonDetail->Scaffold->AppBar". */
export function getPageRoute({ currentRoute }: CustomNavigatorObserver): string {
  const page = currentRoute?.pageContext;
  const root = page && viewsBelow(page)[0];
  return `name:${currentRoute?.settings.name ?? 'empty'},nearWidget:${getNearWidget(root)}`;
}

/** The view, and two levels of the views in it. */
function getNearWidget(node: BuildContext | null | undefined): string {
  if (!node) return 'null';
  const near = viewsBelow(node).flatMap((child) => [child, ...viewsBelow(child)]);
  return [node, ...near].map(nameOf).join('->');
}

function nameOf({ state }: BuildContext): string {
  return state ? state.constructor.name.replace(/State$/, '') : 'null';
}

function viewsBelow(node: BuildContext): BuildContext[] {
  return [...node.children].flatMap((child) => (child.state ? [child] : viewsBelow(child)));
}

/** Where the view that is being built was created; only development builds know. Ask while it is being built. */
export function getCreationLocation(): string {
  const stack = (React as { captureOwnerStack?: () => string | null }).captureOwnerStack?.() ?? '';
  return stack.trim().split('\n')[0].trim();
}
