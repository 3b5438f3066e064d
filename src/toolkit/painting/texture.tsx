import { textures } from '@/platform';
import { State } from '../core/state';
import { view } from '../core/view';

export interface TextureProps {
  /** The id under which the host attaches its element: a player's texture id or a platform view's id. */
  textureId: number;
  /** Clockwise. The turned picture still fills the box. */
  quarterTurns?: number;
}

/**
 * Fills its box with an element that the host draws: a video, a web page. The element takes touches; those on an iframe
 * stay in it and never reach a detector around this view. An iframe reloads if this view moves in the tree.
 */
class TextureState extends State<TextureProps> {
  private box: HTMLDivElement | null = null;
  private surface: HTMLDivElement | null = null;
  private shown: { textureId: number; cancel(): void } | null = null;
  private readonly sizes = new ResizeObserver(() => this.fitSurface());

  override afterBuild() {
    const { textureId } = this.widget;
    if (this.surface && this.shown?.textureId !== textureId) {
      this.shown?.cancel();
      const mount = textures.mount(textureId, this.surface);
      this.shown = { textureId, cancel: () => mount.cancel() };
    }
    this.fitSurface();
  }

  override dispose() {
    this.sizes.disconnect();
    this.shown?.cancel();
  }

  build() {
    return (
      <div className="tk-texture tk-hit tk-fill-w tk-fill-h" ref={this.setBox}>
        <div ref={this.setSurface} />
      </div>
    );
  }

  private readonly setBox = (box: HTMLDivElement | null) => {
    this.box = box;
    if (box) this.sizes.observe(box);
  };

  private readonly setSurface = (surface: HTMLDivElement | null) => {
    this.surface = surface;
  };

  /** A surface on its side is as wide as the box is high, which CSS can't say without container units. */
  private fitSurface(): void {
    const { box, surface } = this;
    if (!box || !surface) return;
    const { quarterTurns = 0 } = this.widget;
    const sideways = quarterTurns % 2 !== 0;
    const { width, height } = sideways ? getComputedStyle(box) : { width: '', height: '' };
    Object.assign(surface.style, {
      width: height,
      height: width,
      left: sideways ? `calc((${width} - ${height}) / 2)` : '',
      top: sideways ? `calc((${height} - ${width}) / 2)` : '',
      transform: quarterTurns % 4 === 0 ? '' : `rotate(${quarterTurns * 90}deg)`,
    });
  }
}

export const Texture = view(TextureState);
