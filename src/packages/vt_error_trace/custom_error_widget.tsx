/** Stands in for a view that failed: draws nothing, and has the page closed when the gap in it is too large. */
import { createRef, type ReactNode } from 'react';
import { errorHooks, State, screen, type ViewErrorDetails, view } from '@/toolkit';

const standardErrorView = errorHooks.errorView;

interface GapProps {
  ratio: number;
  onExceed(): void;
}

class GapState extends State<GapProps> {
  private readonly space = createRef<HTMLDivElement>();
  private measured = false;

  build() {
    return this.measured ? null : <div ref={this.space} style={{ width: '100%', height: '100%' }} />;
  }

  /** One failed view closes one page at most, and only the page that it is on. */
  override afterBuild() {
    if (this.measured) return;
    const { ratio, onExceed } = this.widget;
    const { route } = this.context;
    const closePage = () => {
      if (!route || route.isCurrent) onExceed();
    };
    if (shareOfScreen(this.space.current!) > ratio) this.own(setTimeout(closePage));
    this.setState(() => {
      this.measured = true;
    });
  }
}

const Gap = view(GapState);

/** How much of the screen the element was offered. A place without a height of its own offers any height. */
function shareOfScreen(space: HTMLElement): number {
  const { width, height } = space.getBoundingClientRect();
  const { size } = screen.metrics;
  return (width * (height || Number.POSITIVE_INFINITY)) / (size.width * size.height);
}

/** With a ratio of 0 the failure is shown as the toolkit shows it, and no page is closed. */
export function replaceErrorWidget(ratio: () => number, onExceed: () => void) {
  return (details: ViewErrorDetails): ReactNode => {
    const limit = ratio();
    return limit === 0 ? standardErrorView(details) : <Gap ratio={limit} onExceed={onExceed} />;
  };
}
