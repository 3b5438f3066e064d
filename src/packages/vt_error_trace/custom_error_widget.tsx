/** Stands in for a view that failed: draws nothing, and has the page closed when the gap in it is too large. */
import type { ReactNode } from 'react';
import { Box, errorHooks, GlobalKey, State, screen, type ViewErrorDetails, view } from '@/toolkit';

const standardErrorView = errorHooks.errorView;

interface GapProps {
  ratio: number;
  onExceed(): void;
}

class GapState extends State<GapProps> {
  private readonly _space = new GlobalKey();
  private _measured = false;

  build() {
    return this._measured ? null : <Box globalKey={this._space} />;
  }

  /** One failed view closes one page at most, and only the page that it is on. */
  override afterBuild() {
    if (this._measured) return;
    const { ratio, onExceed } = this.widget;
    const { route } = this.context;
    const closePage = () => {
      if (!route || route.isCurrent) onExceed();
    };
    if (shareOfScreen(this._space) > ratio) this.after(0, closePage);
    this.setState(() => {
      this._measured = true;
    });
  }
}

const Gap = view(GapState);

/** How much of the screen the view could have covered. A place without a width or height of its own offers any. */
function shareOfScreen(space: GlobalKey): number {
  const { width, height } = space.box!;
  const { size } = screen.metrics;
  return ((width || Number.POSITIVE_INFINITY) * (height || Number.POSITIVE_INFINITY)) / (size.width * size.height);
}

/** With a ratio of 0 the failure is shown as the toolkit shows it, and no page is closed. */
export function replaceErrorWidget(ratio: () => number, onExceed: () => void) {
  return (details: ViewErrorDetails): ReactNode => {
    const limit = ratio();
    return limit === 0 ? standardErrorView(details) : <Gap ratio={limit} onExceed={onExceed} />;
  };
}
