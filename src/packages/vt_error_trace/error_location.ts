/** Describes where an error happened, on screen and in the source. */
import * as React from 'react';
import type { BuildContext } from '@/toolkit';
import type { CustomNavigatorObserver } from './custom_navigator_observer';

/** Such as "name:lesson_detail,nearWidget:LessonDetail->Scaffold->AppBar". */
export function getPageRoute({ currentRoute }: CustomNavigatorObserver): string {
  const page = currentRoute?.pageContext;
  const root = page && viewsBelow(page)[0];
  return `name:${currentRoute?.settings.name ?? 'empty'},nearWidget:${getNearWidget(root)}`;
}

/** Names the view and two levels of its descendants. */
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

/** Returns where the view being built was created. Works only in development builds, and only during the build. */
export function getCreationLocation(): string {
  const stack = (React as { captureOwnerStack?: () => string | null }).captureOwnerStack?.() ?? '';
  return stack.trim().split('\n')[0].trim();
}
