/** The buttons at the bottom of a card. */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { VTButton } from '@/infra/widget/vt_button';
import { debugPrint } from '@/platform';
import { AnimationController, Curves, Expanded, interval, Moving, Padding, Row, State, view } from '@/toolkit';

export interface CardButton {
  text: string;
  /** Defaults to true. */
  enable?: boolean;
  onTap(): void;
}

/** The green button, with an optional outlined one to its left. */
export function LearnInfoComponentsButtons({ secondary, ...primary }: CardButton & { secondary?: CardButton }) {
  return (
    <Padding padding={{ top: 20 }}>
      <Row gap={16}>
        {secondary && (
          <Expanded>
            <VTButton.greenBorder {...secondary} />
          </Expanded>
        )}
        <Expanded>
          <VTButton.green {...primary} />
        </Expanded>
      </Row>
    </Padding>
  );
}

const PULSE_MS = 1500;
const shrink = interval(0, 1 / 3, Curves.ease);
const grow = interval(1 / 3, 2 / 3, Curves.easeInOut);

/** Pulses until it has been tapped once on this device. */
class LearnInfoFirstLessonAniButtonState extends State<CardButton> {
  private _showAni = false;
  private readonly _pulse = this.own(new AnimationController({ duration: PULSE_MS }));

  override initState() {
    this._loadShowAni().catch(debugPrint);
  }

  override didUpdateWidget(old: CardButton) {
    if (old.enable !== this.widget.enable) this._setShowAni(this._showAni);
  }

  build() {
    const style = () => ({ transform: `scale(${1 - 0.05 * (shrink(this._pulse.value) - grow(this._pulse.value))})` });
    return (
      <Moving by={this._pulse} className="tk-one" style={style}>
        <LearnInfoComponentsButtons {...this.widget} onTap={() => this._onTap()} />
      </Moving>
    );
  }

  private _onTap(): void {
    if (this._showAni) this._saveTapped().catch(debugPrint);
    this.widget.onTap();
  }

  private async _loadShowAni(): Promise<void> {
    this._setShowAni(!(await SpUtil.getInstance()).getBool(SpKeys.hasShowLessonCardAni, false));
  }

  private async _saveTapped(): Promise<void> {
    await (await SpUtil.getInstance()).putBool(SpKeys.hasShowLessonCardAni, true);
    this._setShowAni(false);
  }

  private _setShowAni(showAni: boolean): void {
    if (!this.mounted) return;
    this._showAni = showAni;
    if (showAni && this.widget.enable !== false) this._pulse.repeat();
    else this._pulse.reset();
  }
}

export const LearnInfoFirstLessonAniButton = view(LearnInfoFirstLessonAniButtonState);
