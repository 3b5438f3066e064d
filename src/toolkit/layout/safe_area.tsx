/** Keeps its child clear of notch and bars. */
import { State } from '../core/state';
import { view } from '../core/view';
import { MediaInfo } from '../screen/media_info';
import type { PieceProps } from './piece';

export interface SafeAreaProps extends PieceProps {
  /** Edges to keep clear, by default all. */
  left?: boolean;
  top?: boolean;
  right?: boolean;
  bottom?: boolean;
  /** Kept free at every edge even where nothing covers the screen. */
  minimum?: number;
}

/** Views below see the edges that it keeps clear as uncovered, so that a second one adds nothing. */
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
