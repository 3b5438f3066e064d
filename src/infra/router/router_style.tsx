/** The route transition for lessons: the page slides up from the bottom. */
import type { ReactNode } from 'react';
import { riseCurve } from '@/constants/movements';
import { Moving, PageRouteBuilder } from '@/toolkit';

export const SLIDE_ROUTE = 'slide';

export function slideTransition<T = unknown>(page: ReactNode, args?: unknown): PageRouteBuilder<T> {
  return new PageRouteBuilder<T>(() => page, {
    settings: { name: SLIDE_ROUTE, arguments: args },
    duration: 300,
    transition: ({ animation }, child) => (
      <Moving
        by={animation}
        style={() => ({ transform: `translate3d(0,${(1 - riseCurve(animation.value)) * 100}%,0)` })}
      >
        {child}
      </Moving>
    ),
  });
}
