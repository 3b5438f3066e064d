/** One entry of the mine tab. */
import type { BuildContext } from '@/toolkit';

export type TapAction = (context: BuildContext) => void;

export interface MineSettingItemOptions {
  /** An asset path. */
  icon: string;
  title: string;
  /** The tap's name in analytics events; no event is sent without it. */
  eventKey?: string;
  tapAction: TapAction;
}

export class MineSettingItemModel {
  readonly icon: string;
  readonly title: string;
  readonly eventKey: string | undefined;
  /** Trailing text. */
  content: string | undefined;
  showRedDot = false;
  /** Acknowledges the notice behind the red dot. */
  ackCallBack: (() => void) | undefined;
  private readonly _tapAction: TapAction;

  constructor({ icon, title, eventKey, tapAction }: MineSettingItemOptions) {
    this.icon = icon;
    this.title = title;
    this.eventKey = eventKey;
    this._tapAction = tapAction;
  }

  onTap(context: BuildContext): void {
    this.doAckCallBack();
    this._tapAction(context);
  }

  doAckCallBack(): void {
    if (!this.ackCallBack) return;
    this.ackCallBack();
    this.clearRedDot();
  }

  /** Hides the dot without acknowledging its notice. */
  clearRedDot(): void {
    this.showRedDot = false;
    this.ackCallBack = undefined;
  }
}
