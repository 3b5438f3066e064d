/** The route transition for lessons: the page slides up from the bottom. */
import type { ReactNode } from 'react';
import { cubic, Moving, PageRouteBuilder } from '@/toolkit';

const RISE = cubic(0.32, 0.94, 0.6, 1);

export function slideTransition<T = unknown>(page: ReactNode): PageRouteBuilder<T> {
  return new PageRouteBuilder<T>(() => page, {
    settings: { name: 'slide' },
    duration: 300,
    transition: ({ animation }, child) => (
      <Moving by={animation} style={() => ({ transform: `translate3d(0,${(1 - RISE(animation.value)) * 100}%,0)` })}>
        {child}
      </Moving>
    ),
  });
}
