/** What the walker sees: where the app is, what covers it, and what can be touched. */

import { isValidElement, type ReactNode } from 'react';
import { navigatorKey } from '@/global';
import { routes } from '@/modules/route_table';
import { Activity } from '@/protocol/common';
import * as toolkit from '@/toolkit';
import type { Point } from '@/toolkit/gestures/arena';
import { activityKinds, kindOf } from '../../stand_in/server/lessons/kinds';
import type { Category } from '../episode';
import { viewsAround, viewsOfRoute } from './views';

/** The areas that have no route of their own, each with a view that only it shows. */
const AREAS = {
  'learning map': 'LearnTab',
  'mine tab': 'MineTab',
  'welcome video': 'GuideVideo',
  'teacher chat': 'ConfirmLabel',
  'lesson player': 'ActivityMain',
  'level test': 'ExamMain',
  'level-up result': 'UpgradeResult',
  'developer tools': 'ProjectMode',
};

const routeTables = import.meta.glob<object>('/src/**/routes.tsx', { eager: true, import: 'routes' });

/** By the page's props: an open route doesn't keep its URL. */
const urlOfPage = new WeakMap<object, string>();
const { findTarget } = routes;
routes.findTarget = (url, bundle) => {
  const page = findTarget(url, bundle);
  if (isValidElement<object>(page)) urlOfPage.set(page.props, url);
  return page;
};

export const REQUIRED: Record<Category, string[]> = {
  areas: Object.keys(AREAS),
  routes: Object.values(routeTables).flatMap(Object.keys),
  // The player skips a recap.
  activities: [...activityKinds.filter((kind) => kind !== 'recap'), 'select_any'],
  dialogs: [],
};

/** Components that say nothing about which screen this is. */
const FRAMES = /^(LazyPage|.*Provider|.*Transition|Moving.*|Inherited.*|VTScaffold|DialogInsets|)$/;

export interface Place extends Record<Category, string[]> {
  name: string;
  /** The home tabs with nothing over them. */
  isHome: boolean;
}

export function whereAmI(): Place {
  const route = navigatorKey.currentState?.routes.at(-1);
  const views = route ? viewsOfRoute(route) : [];
  const names = views.map(({ name }) => name);
  const [page = 'nothing', content] = names.filter((name) => !(name in toolkit) && !FRAMES.test(name));
  const activities = views.flatMap(({ props }) => [props.activity, props.data]).filter((it) => it instanceof Activity);
  const kinds = names.includes('ActivityMain') ? [...new Set(activities.map(kindOf))] : [];
  const isDialog = route?.opaque === false;
  const title = isDialog || page === 'HomeEntryPage' ? [page, content].filter(Boolean).join('/') : page;
  return {
    name: [title, ...kinds].join(' '),
    isHome: names.includes('HomeTabPage') && isUncovered('BottomTabBar'),
    areas: Object.entries(AREAS).flatMap(([area, view]) => (names.includes(view) ? [area] : [])),
    routes: views.flatMap(({ props }) => urlOfPage.get(props) ?? []),
    activities: kinds,
    dialogs: isDialog ? [title] : [],
  };
}

export function pushPage(page: () => ReactNode): void {
  void navigatorKey.currentState!.push(new toolkit.PageRoute(page));
}

/** Changes with what a learner notices, such as the colour of a chosen tab, but not with an endless animation. */
export function screenContent(): string {
  const webPages = [...document.querySelectorAll('iframe')].map((frame) => frame.contentDocument?.body?.innerHTML);
  const views = [...document.querySelectorAll<HTMLElement>('#app *')].map(
    ({ className, childElementCount, textContent, style }) =>
      `${className} ${style?.color} ${childElementCount || textContent}`,
  );
  return [...views, ...webPages, otherAppButtons().length].join('\n');
}

/** Whether a loading toast is up. One that follows another looks the same. */
export function isLoadingToastShown(): boolean {
  return document.querySelector('[role=progressbar]')?.checkVisibility({ visibilityProperty: true }) ?? false;
}

export function isDeveloping(): boolean {
  const routes = navigatorKey.currentState?.routes ?? [];
  return routes.some((route) => viewsOfRoute(route).some(({ name }) => name === AREAS['developer tools']));
}

/** The text of all open pages, also of covered ones, and what the fields contain. */
export function screenText(): string {
  const typed = [...document.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value);
  return [document.getElementById('app')!.textContent, ...typed].join('\n');
}

function isUncovered(view: string): boolean {
  return buttons().some((button) => viewsAround(button).some(({ name }) => name === view) && touchPoint(button));
}

export function isBlockedByToast(): boolean {
  return viewsAround(document.elementFromPoint(innerWidth / 2, 1)).some(({ name }) => name === 'ToastContainer');
}

/** The buttons of another app or the lock screen, if one is in front. */
export function otherAppButtons(): HTMLElement[] {
  return [...document.querySelector('stand-in-device')!.shadowRoot!.querySelectorAll<HTMLElement>('.other button')];
}

function visible<E extends Element>(selector: string): E[] {
  const layers = [...document.querySelectorAll('[role=dialog]')];
  const dialog = navigatorKey.currentState?.routes.at(-1)?.opaque === false ? layers.at(-1) : undefined;
  const isBehind = (element: Element) => dialog?.compareDocumentPosition(element) === Node.DOCUMENT_POSITION_PRECEDING;
  return [...document.querySelectorAll<E>(selector)].filter(
    (element) => element.checkVisibility({ visibilityProperty: true }) && !isBehind(element),
  );
}

export const buttons = () => visible('[role=button], [role=switch], [role=checkbox], [role=slider], button');
export const fields = () => visible<HTMLInputElement>('input, textarea');
export const texts = () => visible('.tk-text');

/** The links and buttons of the web page in front. */
export function webControls(): HTMLElement[] {
  const page = visible<HTMLIFrameElement>('iframe').findLast(touchPoint)?.contentDocument;
  return [...(page?.querySelectorAll<HTMLElement>('a, button, [onclick]') ?? [])];
}

export function labelOf(element: Element): string {
  const label = element.getAttribute('aria-label') ?? element.getAttribute('placeholder') ?? element.textContent;
  return label?.replace(/\s+/g, ' ').trim().slice(0, 24) || '(no label)';
}

/** A point at which a touch hits the element, if it is on screen and not covered. */
export function touchPoint(element: Element): Point | undefined {
  const { left, top, width, height } = element.getBoundingClientRect();
  const points = [0.5, 0.05, 0.95].map((part) => ({ x: left + width / 2, y: top + height * part }));
  return points.find(({ x, y }) => element.contains(document.elementFromPoint(x, y)));
}
