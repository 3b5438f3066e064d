import { view } from '../core/view';
import { type Alignment, alignmentPoint } from './geometry';
import { layoutSize, MeasuringState } from './measuring_state';
import type { PieceProps } from './piece';

export interface FittedBoxProps extends PieceProps {
  /** Defaults to 'contain'; 'scaleDown' never enlarges. */
  fit?: 'contain' | 'cover' | 'fitWidth' | 'fitHeight' | 'scaleDown';
  /** Where the scaled child sits in the box; defaults to the centre. */
  alignment?: Alignment;
}

class FittedBoxState extends MeasuringState<FittedBoxProps> {
  private child: HTMLElement | null = null;

  build() {
    return (
      <div className="tk-align">
        <div className="tk-one tk-overflowing tk-free-w tk-free-h" ref={this.setChild}>
          {this.widget.children}
        </div>
      </div>
    );
  }

  protected get measured() {
    return this.child ? [this.child.parentElement!, this.child] : [];
  }

  protected adjust(): void {
    const [box, child] = this.measured;
    if (!box || !child) return;
    const { fit = 'contain', alignment = 'center' } = this.widget;
    child.style.margin = '0';
    const [width, height] = layoutSize(child);
    if (width === 0 || height === 0) return;

    // Margins make the box ask for the scaled size, so that it keeps the child's ratio as far as its limits allow.
    const askFor = (wanted: number) => {
      const growth = (fit === 'scaleDown' ? Math.min(1, wanted) : wanted) - 1;
      if (growth !== 0 || child.style.margin !== '0px') {
        child.style.margin = `${(height * growth) / 2}px ${(width * growth) / 2}px`;
      }
    };
    askFor(layoutSize(box)[0] / width);
    askFor(layoutSize(box)[1] / height);

    const [boxWidth, boxHeight] = layoutSize(box);
    const [across, down] = [boxWidth / width, boxHeight / height];
    const scale = {
      contain: Math.min(across, down),
      cover: Math.max(across, down),
      fitWidth: across,
      fitHeight: down,
      scaleDown: Math.min(1, across, down),
    }[fit];
    const [x, y] = alignmentPoint(alignment);
    const [dx, dy] = [(x * (boxWidth - width * scale)) / 2, (y * (boxHeight - height * scale)) / 2];
    child.style.transform = scale === 1 && !dx && !dy ? '' : `translate(${dx}px,${dy}px) scale(${scale})`;
  }

  private readonly setChild = (element: HTMLElement | null) => {
    this.child = element;
  };
}

/** Lays its child out without limits, then scales it to fit the box. */
export const FittedBox = view(FittedBoxState);
