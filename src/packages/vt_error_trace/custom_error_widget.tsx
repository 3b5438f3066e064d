/** Replaces a view that threw: renders nothing, and closes the page if the gap is too large. */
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

  /** A failed view closes at most one page, and only its own. */
  override afterBuild() {
    if (this._measured) return;
    const { ratio, onExceed } = this.widget;
    const { route } = this.context;
    const closePage = () => {
      if (!route || route.isCurrent) onExceed();
    };
    if (shareOfScreen(this._space) > ratio) this.after(0, closePage);
    this.setState(() => (this._measured = true));
  }
}

const Gap = view(GapState);

/** Returns the share of the screen that the view could have covered. An axis without a size counts as unbounded. */
function shareOfScreen(space: GlobalKey): number {
  const { width, height } = space.box!;
  const { size } = screen.metrics;
  return ((width || Number.POSITIVE_INFINITY) * (height || Number.POSITIVE_INFINITY)) / (size.width * size.height);
}

/** With a ratio of 0, the toolkit's error view is used and no page is closed. */
export function replaceErrorWidget(ratio: () => number, onExceed: () => void) {
  return (details: ViewErrorDetails): ReactNode => {
    const limit = ratio();
    return limit === 0 ? standardErrorView(details) : <Gap ratio={limit} onExceed={onExceed} />;
  };
}
