/** Scales its child, laid out in its own size, to fit the box. */
import { State } from '../core/state';
import { view } from '../core/view';
import type { PieceProps } from './piece';

export interface FittedBoxProps extends PieceProps {
  /** 'scaleDown' never enlarges. */
  fit?: 'contain' | 'cover' | 'fitWidth' | 'fitHeight' | 'scaleDown';
}

class FittedBoxState extends State<FittedBoxProps> {
  private box: HTMLElement | null = null;
  private child: HTMLElement | null = null;
  private readonly sizes = new ResizeObserver(() => this.fit());

  override initState() {
    this.own(() => this.sizes.disconnect());
  }

  override afterBuild() {
    this.fit();
  }

  build() {
    return (
      <div className="tk-align" ref={this.takeBox}>
        <div className="tk-one tk-overflowing tk-free-w tk-free-h" ref={this.takeChild}>
          {this.widget.children}
        </div>
      </div>
    );
  }

  private readonly takeBox = (element: HTMLElement | null) => {
    this.box = this.watch(element);
  };

  private readonly takeChild = (element: HTMLElement | null) => {
    this.child = this.watch(element);
  };

  private watch(element: HTMLElement | null): HTMLElement | null {
    if (element) this.sizes.observe(element);
    return element;
  }

  private fit(): void {
    const { box, child } = this;
    if (!box || !child) return;
    child.style.margin = '0';
    const { offsetWidth: width, offsetHeight: height } = child;
    if (width === 0 || height === 0) return;
    const [across, down] = [box.clientWidth / width, box.clientHeight / height];
    const scale = {
      contain: Math.min(across, down),
      cover: Math.max(across, down),
      fitWidth: across,
      fitHeight: down,
      scaleDown: Math.min(1, across, down),
    }[this.widget.fit ?? 'contain'];
    child.style.transform = scale === 1 ? '' : `scale(${scale})`;
    // The box takes the height that is seen, where it has none of its own.
    child.style.margin = `${(height * (scale - 1)) / 2}px 0`;
  }
}

export const FittedBox = view(FittedBoxState);
