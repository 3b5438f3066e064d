import { Fragment, type ReactNode } from 'react';
import { riseCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { NO_NETWORK_TIP, POOR_NETWORK_TIP } from '@/constants/tips';
import { askServer } from '@/infra/util/ask_server';
import { hasNetwork } from '@/infra/util/net_util';
import { UIUtil } from '@/infra/util/ui_util';
import { answerScaleAnimator } from '@/infra/widget/animation/answer_animators';
import { medium } from '@/infra/widget/text/text_styles';
import { keepLoadingToast, ToastUtil } from '@/infra/widget/toast/toast_util';
import { debugPrint } from '@/platform';
import type { ReqOfSetUserInfo, RespOfGetNewUserLabel } from '@/protocol/common';
import {
  AnimationController,
  Box,
  Column,
  type Curve,
  FittedBox,
  Flexible,
  Moving,
  Padding,
  Picture,
  Positioned,
  Row,
  State,
  Text,
} from '@/toolkit';
import { ItemStatus } from '../chat_steps';
import { logClick, logShow } from '../guide_events';
import { isOffline, MAX_FAILURES, putOffOnboarding } from '../open_camp';
import { SelectButton } from './select_button';

/** With fewer options the card stays empty. */
export const OPTION_COUNT = 4;
const OPEN_MS = 540;
const CLOSE_MS = 300;
/** How long an accepted pick stays on show. */
const CLOSE_DELAY_MS = 860;
/** The part of a chooser's height that is free space around its card. */
const SURROUND = 68;

const headingStyle = medium(22);

export interface ChooserProps {
  respOfGetNewUserLabel: RespOfGetNewUserLabel;
  /** Called before each pick is sent. With false it is not sent, and counts as failed. */
  mayStore(): Promise<boolean>;
  /** Called with the pick that the server has accepted, before `ItemStatus.end`. */
  confirmCallback(index: number): void;
  itemCallback(status: ItemStatus): void;
}

export interface Question {
  icon: string;
  heading: string;
  /** Names the card in analytics. */
  eventContent: string;
  /** Name the options in analytics, by position. */
  eventLabels: readonly string[];
  closeCurve: Curve;
}

/**
 * A card with four options that slides up from the bottom of the enclosing stack. It stores the pick on the server,
 * then reports it and slides down. A failed pick is cleared, so that the learner can try again.
 */
export abstract class ChooserState extends State<ChooserProps> {
  protected abstract readonly question: Question;
  protected abstract get height(): number;
  protected abstract get options(): readonly { title: string; desc?: string }[];
  protected abstract requestFor(index: number): ReqOfSetUserInfo;
  protected didStore(_index: number): void {}
  protected buildFooter(): ReactNode {
    return null;
  }

  private readonly _slide = this.own(new AnimationController());
  private _position: 'closed' | 'open' | 'closing' = 'closed';
  /** Compared by identity, so that a response for an abandoned pick is ignored. */
  private _pick?: { index: number };
  private _failures = 0;

  open(): void {
    logShow('card', this.question.eventContent, 'new_guide');
    this.setState(() => {
      this._position = 'open';
      this._pick = undefined;
    });
    void this._slide.animateTo(1, { duration: OPEN_MS, curve: riseCurve });
    this.widget.itemCallback(ItemStatus.start);
  }

  /** Hides the card without a report and abandons a pick that is under way. */
  dismiss(): void {
    this.setState(() => (this._pick = undefined));
    void this._close();
  }

  private async _close(): Promise<void> {
    if (this._position !== 'open') return;
    this._position = 'closing';
    await this._slide.animateTo(0, { duration: CLOSE_MS, curve: this.question.closeCurve });
    this.setState(() => (this._position = 'closed'));
  }

  private async _select(index: number): Promise<void> {
    if (this._pick || this._position !== 'open') return;
    const pick = { index };
    this.setState(() => (this._pick = pick));
    const isCurrent = () => this.mounted && this._pick === pick;
    const fail = async (message: string) => {
      if (!isCurrent()) return;
      this.setState(() => (this._pick = undefined));
      ToastUtil.showShortToast(message);
      if (!(await isOffline()) && ++this._failures === MAX_FAILURES) putOffOnboarding(this.context);
    };
    const endLoading = keepLoadingToast({ isPatient: true });
    try {
      if (!(await hasNetwork())) return fail(NO_NETWORK_TIP);
      const mayStore = await this.widget.mayStore();
      if (!isCurrent()) return;
      const response = mayStore ? await askServer((api) => api.SetUserInfo(this.requestFor(index))) : undefined;
      if (response?.errNo !== 0) {
        void fail(POOR_NETWORK_TIP);
      } else if (isCurrent()) {
        this.didStore(index);
        this.after(CLOSE_DELAY_MS, () => isCurrent() && this._confirm(index));
      }
    } catch (error) {
      debugPrint(error);
      void fail('呀，服务器开小差了');
    } finally {
      endLoading();
    }
    logClick('option', this.question.eventLabels[index]!, 'occupation');
  }

  private _confirm(index: number): void {
    void this._close();
    this.widget.confirmCallback(index);
    this.widget.itemCallback(ItemStatus.end);
  }

  build() {
    if (this._position === 'closed' || this.options.length < OPTION_COUNT) return null;
    const bottom = UIUtil.getNotchBottomPadding(this.context) + 46;
    const travel = this.height + bottom - 30;
    return (
      <Positioned left={16} right={16} bottom={bottom} height={this.height - SURROUND}>
        <Moving
          by={this._slide}
          className="tk-one"
          style={() => ({ transform: `translate3d(0,${(1 - this._slide.value) * travel}px,0)` })}
        >
          <Box color={Palette.white} radius={20} padding={{ horizontal: 20 }}>
            <Column cross="stretch">
              <Padding padding={{ top: 24, bottom: 20 }}>
                <Row gap={10}>
                  <Picture src={this.question.icon} width={36} height={36} />
                  <Flexible>
                    <FittedBox fit="scaleDown">
                      <Text style={headingStyle}>{this.question.heading}</Text>
                    </FittedBox>
                  </Flexible>
                </Row>
              </Padding>
              <Column mainSize="min" gap={12}>
                {this.options.slice(0, OPTION_COUNT).map((_, index) => this._buildButton(index))}
              </Column>
              {this.buildFooter()}
            </Column>
          </Box>
        </Moving>
      </Positioned>
    );
  }

  private _buildButton(index: number): ReactNode {
    const { title, desc } = this.options[index]!;
    const isSelected = this._pick?.index === index;
    const button = (
      <SelectButton title={title} subTitle={desc} isSelected={isSelected} callback={() => void this._select(index)} />
    );
    return <Fragment key={index}>{isSelected ? answerScaleAnimator(button) : button}</Fragment>;
  }
}
