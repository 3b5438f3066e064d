/** Pads its child by the insets of the notch and the system bars. */
import { State } from '../core/state';
import { view } from '../core/view';
import { MediaInfo } from '../screen/media_info';
import type { PieceProps } from './piece';

export interface SafeAreaProps extends PieceProps {
  /** The edges to pad; all by default. */
  left?: boolean;
  top?: boolean;
  right?: boolean;
  bottom?: boolean;
  /** Minimum padding on every edge. */
  minimum?: number;
}

/** Descendants see zero insets on the padded edges, so a nested `SafeArea` adds nothing. */
class SafeAreaState extends State<SafeAreaProps> {
  build() {
    const { left = true, top = true, right = true, bottom = true, minimum = 0, children } = this.widget;
    const media = MediaInfo.of(this.context);
    const { padding } = media;
    const kept = {
      left: Math.max(minimum, left ? padding.left : 0),
      top: Math.max(minimum, top ? padding.top : 0),
      right: Math.max(minimum, right ? padding.right : 0),
      bottom: Math.max(minimum, bottom ? padding.bottom : 0),
    };
    const rest = {
      left: left ? 0 : padding.left,
      top: top ? 0 : padding.top,
      right: right ? 0 : padding.right,
      bottom: bottom ? 0 : padding.bottom,
    };
    return (
      <div className="tk-one" style={{ padding: `${kept.top}px ${kept.right}px ${kept.bottom}px ${kept.left}px` }}>
        <MediaInfo.Provider value={{ ...media, padding: rest }}>{children}</MediaInfo.Provider>
      </div>
    );
  }
}

export const SafeArea = view(SafeAreaState);
