/** The route transition for lessons: the page slides up from the bottom. */
import type { ReactNode } from 'react';
import { riseCurve } from '@/constants/movements';
import { Moving, PageRouteBuilder } from '@/toolkit';

export function slideTransition<T = unknown>(page: ReactNode, args?: unknown): PageRouteBuilder<T> {
  return new PageRouteBuilder<T>(() => page, {
    settings: { name: 'slide', arguments: args },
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
