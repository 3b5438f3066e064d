import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { RouterUtil } from '@/infra/router/router_util';
import { FilterAction } from '@/infra/util/timing/filter_action';
import { AvatarAnimation, BubbleAnimation } from '@/infra/widget/animation/appear_animations';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import type { IMNotice } from '@/protocol/common';
import { Box, Padding, Picture, Positioned, Stack, State, sameValue, view } from '@/toolkit';
import { homePopIMTopACK } from './home_pop_im_top_ack';
import { msUntilExpiry, NoticeType, noticeLog, saveShowNotice, showAfter } from './notice_data';

export interface TeacherBubbleProps {
  imNotice: IMNotice | null;
  /** The appearance is only reported while this is true. */
  isFromHomeReq: boolean;
}

const SHOW_DELAY_MS = 1000;
const SHADOW = { color: 0x141f2229, y: 2, blur: 8 };
const TINT = { colors: [0x00dcebff, 0xffdcebff] };

/** The teacher's one-line message above the card. It stays until it expires or is replaced; a tap opens its link. */
class TeacherBubbleState extends State<TeacherBubbleProps> {
  /** Kept until the exit animation has ended. */
  private _shown?: IMNotice;
  private _isAppear = false;
  private _cancelDelay?: () => void;
  private _cancelExpiry?: () => void;
  private readonly _showLog = new FilterAction();

  override initState() {
    this._check();
  }

  override didUpdateWidget(old: TeacherBubbleProps) {
    const { imNotice, isFromHomeReq } = this.widget;
    if (!sameValue(old.imNotice, imNotice) || old.isFromHomeReq !== isFromHomeReq) this._check();
  }

  build() {
    const notice = this._shown;
    if (!notice) return null;
    return (
      <Box height={56} margin={{ horizontal: 16, bottom: 6 }} alignment="topRight">
        <VTGestureDetector onTap={() => this._onTap(notice)}>
          <Stack>
            <Padding padding={{ top: 6, right: 12 }}>
              <BubbleAnimation isAppear={this._isAppear}>
                <Bubble text={notice.text} />
              </BubbleAnimation>
            </Padding>
            <Positioned top={0} right={0}>
              <AvatarAnimation isAppear={this._isAppear} onDisAppearCompleted={() => this._onDisAppearCompleted()}>
                <Picture src="assets/images/learn/teacher_bubble_avatar.png" width={48} height={44} />
              </AvatarAnimation>
            </Positioned>
          </Stack>
        </VTGestureDetector>
      </Box>
    );
  }

  private _check(): void {
    this._cancelDelay?.();
    const notice = this.widget.imNotice;
    if (!notice?.id) {
      this._dismissBubble();
      return;
    }
    const isShown = this._isAppear && notice.id === this._shown?.id;
    if (notice.id < 0n || isShown || msUntilExpiry(notice) <= 0) return;
    this._dismissBubble();
    this._cancelDelay = showAfter(SHOW_DELAY_MS, this, notice, () => this._showBubble(notice));
    saveShowNotice(notice.id, NoticeType.im).catch(debugPrint);
  }

  private _showBubble(notice: IMNotice): void {
    this.setState(() => {
      this._shown = notice;
      this._isAppear = true;
    });
    this._cancelExpiry = this.after(msUntilExpiry(notice), () => this._dismissBubble());
    if (this.widget.isFromHomeReq) this._showLog.action({ action: () => noticeLog('show', 'teacher_message', notice) });
    void homePopIMTopACK({ imKey: notice.imKey });
  }

  private _dismissBubble(): void {
    if (!this._isAppear || !this._shown) return;
    this._cancelExpiry?.();
    noticeLog('close', 'teacher_message', this._shown);
    this.setState(() => (this._isAppear = false));
  }

  private _onDisAppearCompleted(): void {
    // Animations stand still in the background, so the next notice may be here already.
    if (!this._isAppear) this.setState(() => (this._shown = undefined));
  }

  private _onTap(notice: IMNotice): void {
    if (!notice.schema) return;
    void RouterUtil().navigator(this.context, notice.schema, { params: { log_enter_from: 'teacher_message' } });
    noticeLog('click', 'teacher_message', notice);
  }
}

export const TeacherBubble = view(TeacherBubbleState);

function Bubble({ text }: { text: string }) {
  return (
    <Box color={Palette.white} radius={100} shadow={SHADOW} clip>
      <Stack>
        <Positioned top={0} right={0} bottom={0} width={44}>
          <Box gradient={TINT} />
        </Positioned>
        <Padding padding={{ left: 17, right: 40, vertical: 8 }}>
          <PartnerText text={text} color={Palette.text} font={TextFont.PingFangSCMedium} leading={0.4} />
        </Padding>
      </Stack>
    </Box>
  );
}
