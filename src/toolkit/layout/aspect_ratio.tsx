import { view } from '../core/view';
import { layoutSize, MeasuringState } from './measuring_state';
import type { PieceProps } from './piece';

export interface AspectRatioProps extends PieceProps {
  /** Width divided by height. */
  ratio: number;
}

class AspectRatioState extends MeasuringState<AspectRatioProps> {
  private box: HTMLElement | null = null;

  build() {
    const { ratio, children } = this.widget;
    return (
      <div className="tk-ratio tk-fill-w" style={{ aspectRatio: ratio }} ref={this.setBox}>
        <div className="tk-fill">{children}</div>
      </div>
    );
  }

  protected get measured() {
    return this.box ? [this.box] : [];
  }

  /** CSS derives the height from the width. This covers the other direction: the height is the tighter limit. */
  protected adjust(): void {
    const { box } = this;
    if (!box) return;
    const { ratio } = this.widget;
    box.style.width = box.style.height = '';
    const [width, height] = layoutSize(box);
    if (width > 0 && height > width / ratio - 1) return;
    // Filling the height keeps the observer firing when the limit grows.
    box.style.height = 'var(--fh)';
    box.style.width = `${layoutSize(box)[1] * ratio}px`;
  }

  private readonly setBox = (element: HTMLElement | null) => {
    this.box = element;
  };
}

/** The largest box of the given ratio that fits the limits. A tight size wins over the ratio. */
export const AspectRatio = view(AspectRatioState);
