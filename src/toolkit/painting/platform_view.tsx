import { platformViews, unwatched } from '@/platform';
import { State } from '../core/state';
import { view } from '../core/view';
import { watchPlacement } from './placement';
import { Texture } from './texture';

export interface PlatformViewProps {
  viewType: string;
  /** Read once, on mount. */
  creationParams: unknown;
  onCreated(viewId: number): void;
  /** Called instead of `onCreated` if the host can't create the view. */
  onError(error: unknown): void;
}

/**
 * Fills its box with a view that the host creates on mount and disposes on unmount. The host may attach it as a
 * texture, or position a native view by the placement that this view reports whenever it changes.
 */
class PlatformViewState extends State<PlatformViewProps> {
  private box: HTMLDivElement | null = null;
  private viewId?: number;

  override initState() {
    platformViews.create(this.widget.viewType, this.widget.creationParams).then(
      (viewId) => this.adopt(viewId),
      (error) => this.mounted && this.widget.onError(error),
    );
  }

  build() {
    return (
      <div className="tk-one tk-fill-w tk-fill-h" ref={this.setBox}>
        {this.viewId !== undefined && <Texture textureId={this.viewId} />}
      </div>
    );
  }

  private readonly setBox = (box: HTMLDivElement | null) => {
    this.box = box;
  };

  private adopt(viewId: number): void {
    const release = () => void unwatched(platformViews.dispose(viewId));
    if (!this.mounted || !this.box) {
      release();
      return;
    }
    this.own(release);
    this.own(watchPlacement(this.box, (placement) => void unwatched(platformViews.place(viewId, placement))));
    this.setState(() => (this.viewId = viewId));
    this.widget.onCreated(viewId);
  }
}

export const PlatformView = view(PlatformViewState);
