/** One entry of the mine tab. */
import type { BuildContext } from '@/toolkit';

export interface MineSettingItemOptions {
  imgPath: string;
  title: string;
  /** The tap's name in analytics events; no event is sent without it. */
  eventKey?: string;
  /** Trailing text. */
  content?: string;
  tapAction(context: BuildContext): void;
}

export class MineSettingItemModel {
  readonly imgPath: string;
  readonly title: string;
  readonly eventKey: string | undefined;
  content: string | undefined;
  showRedDot = false;
  /** Acknowledges the notice behind the red dot. */
  ackCallBack: (() => void) | undefined;
  private readonly _tapAction: (context: BuildContext) => void;

  constructor({ imgPath, title, eventKey, content, tapAction }: MineSettingItemOptions) {
    this.imgPath = imgPath;
    this.title = title;
    this.eventKey = eventKey;
    this.content = content;
    this._tapAction = tapAction;
  }

  onTap(context: BuildContext): void {
    this.doAckCallBack();
    this._tapAction(context);
  }

  doAckCallBack(): void {
    if (!this.ackCallBack) return;
    this.ackCallBack();
    this.showRedDot = false;
    this.ackCallBack = undefined;
  }
}
