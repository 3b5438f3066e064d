/** What a view knows of the screen it stands on. A part of the tree can be given another record. */
import type { ReactNode } from 'react';
import type { BuildContext } from '../core/context';
import { inherited } from '../core/inherited';
import { State } from '../core/state';
import { view } from '../core/view';
import { type ScreenMetrics, screen } from './screen';

export interface MediaInfo extends ScreenMetrics {
  readonly orientation: 'portrait' | 'landscape';
  /** Always 1 and false: the design does not follow the device's text settings. */
  readonly textScaleFactor: number;
  readonly boldText: boolean;
}

const Inherited = inherited<MediaInfo>();

function mediaInfoOf(metrics: ScreenMetrics): MediaInfo {
  const { width, height } = metrics.size;
  return { ...metrics, orientation: width > height ? 'landscape' : 'portrait', textScaleFactor: 1, boldText: false };
}

export const MediaInfo = {
  /** Gives the views below it another record: `<MediaInfo.Provider value={{ ...MediaInfo.of(context), padding }}>`. */
  Provider: Inherited.Provider,

  /** The asking view is built again when the record changes. */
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

/** Stands around the whole app and keeps its `MediaInfo` up to date. */
export const ScreenMedia = view(ScreenMediaState);
