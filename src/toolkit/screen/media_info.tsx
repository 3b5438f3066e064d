/** The screen metrics as an inherited value, which a subtree can override. */
import type { ReactNode } from 'react';
import type { BuildContext } from '../core/context';
import { sameContent } from '../core/equality';
import { inherited } from '../core/inherited';
import { State } from '../core/state';
import { view } from '../core/view';
import { type ScreenMetrics, screen } from './screen';

export interface MediaInfo extends ScreenMetrics {
  readonly orientation: 'portrait' | 'landscape';
  /** Always 1 and false: the design ignores the device's text settings. */
  readonly textScaleFactor: number;
  readonly boldText: boolean;
}

const Inherited = inherited<MediaInfo>((next, old) => !sameContent(next, old));

function mediaInfoOf(metrics: ScreenMetrics): MediaInfo {
  const { width, height } = metrics.size;
  return { ...metrics, orientation: width > height ? 'landscape' : 'portrait', textScaleFactor: 1, boldText: false };
}

export const MediaInfo = {
  /** Overrides the value for descendants: `<MediaInfo.Provider value={{ ...MediaInfo.of(context), padding }}>`. */
  Provider: Inherited.Provider,

  /** Returns the nearest value and rebuilds the calling view when it changes. */
  of(context: BuildContext | null | undefined): MediaInfo {
    return Inherited.of(context) ?? mediaInfoOf(screen.metrics);
  },

  read(context: BuildContext | null | undefined): MediaInfo {
    return Inherited.read(context) ?? mediaInfoOf(screen.metrics);
  },
};

class ScreenMediaState extends State<{ children?: ReactNode }> {
  private info = mediaInfoOf(screen.metrics);

  override initState() {
    this.own(screen.listen(() => this.setState(() => (this.info = mediaInfoOf(screen.metrics)))));
  }

  build() {
    return <MediaInfo.Provider value={this.info}>{this.widget.children}</MediaInfo.Provider>;
  }
}

/** Wraps the whole app and keeps its `MediaInfo` up to date. */
export const ScreenMedia = view(ScreenMediaState);
