/** Shows views in a test page and waits for them. */
import { createElement, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import './toolkit.css';

export interface Shown {
  element: HTMLElement;
  show(views: ReactNode): Promise<void>;
  unmount(): void;
}

/** The page's work of this moment is done: events, promises, builds and one frame. */
export async function settle(frames = 2): Promise<void> {
  for (let i = 0; i < frames; i++) {
    await new Promise((resolve) => requestAnimationFrame(resolve));
    await new Promise((resolve) => setTimeout(resolve));
  }
}

export async function wait(milliseconds: number): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve, milliseconds));
  await settle();
}

export async function show(views: ReactNode): Promise<Shown> {
  const element = document.createElement('div');
  element.className = 'tk-root';
  document.body.append(element);
  const root = createRoot(element);
  const shown: Shown = {
    element,
    async show(next) {
      root.render(createElement('div', { className: 'tk-layer' }, next));
      await settle();
    },
    unmount() {
      root.unmount();
      element.remove();
    },
  };
  await shown.show(views);
  return shown;
}
