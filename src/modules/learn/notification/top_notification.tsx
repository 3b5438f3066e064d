import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { RouterUtil } from '@/infra/router/router_util';
import { UIUtil } from '@/infra/util/ui_util';
import { NotificationAnimation } from '@/infra/widget/animation/appear_animations';
import { VTImage } from '@/infra/widget/image/vt_image';
import { regular } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { debugPrint } from '@/platform';
import type { TopNotice } from '@/protocol/common';
import { Box, Expanded, MediaInfo, Row, State, sameValue, Text, view } from '@/toolkit';
import { homePopIMTopACK } from './home_pop_im_top_ack';
import { isNoticeHasShow, msUntilExpiry, NoticeType, noticeLog, saveShowNotice, showAfter } from './notice_data';

export interface TopNotificationProps {
  notice: TopNotice | undefined;
  /** The appearance is only reported while this is true. */
  isFromHomeReq: boolean;
}

const SHOW_DELAY_MS = 1600;
const SHADOW = { color: 0x1a1f2229, y: 4, blur: 16 };
const textStyle = regular(12);

/** A short notice that drops in over the learn page, and stays until it expires or its button is tapped. */
class TopNotificationState extends State<TopNotificationProps> {
  /** Kept after its dismissal, for the exit animation. */
  private _shown?: TopNotice;
  private _isAppear = false;
  private _checks = 0;
  private _cancelDelay?: () => void;
  private _cancelExpiry?: () => void;

  override initState() {
    this._check().catch(debugPrint);
  }

  override didUpdateWidget(old: TopNotificationProps) {
    const { notice, isFromHomeReq } = this.widget;
    if (!sameValue(old.notice, notice) || old.isFromHomeReq !== isFromHomeReq) this._check().catch(debugPrint);
  }

  build() {
    const notice = this._shown;
    if (!notice) return null;
    const width = MediaInfo.of(this.context).size.width - 32;
    return (
      <NotificationAnimation isAppear={this._isAppear} top={UIUtil.getNotchTopPadding(this.context) + 12}>
        <Box
          width={width}
          height={68}
          margin={{ horizontal: 16 }}
          padding={{ horizontal: 16 }}
          color={Palette.white}
          radius={16}
          shadow={this._isAppear ? SHADOW : undefined}
        >
          <Row gap={12}>
            {notice.icon.url && <VTImage url={notice.icon.url} width={32} height={32} />}
            <Expanded>
              <Text style={textStyle} maxLines={2} overflow="ellipsis">
                {notice.text}
              </Text>
            </Expanded>
            <VTButton.green
              text={notice.has('button') ? notice.button.text : '立即查看'}
              width={72}
              height={32}
              fontSize={12}
              textFont={TextFont.PingFangSCMedium}
              onTap={() => this._onTap(notice)}
            />
          </Row>
        </Box>
      </NotificationAnimation>
    );
  }

  private async _check(): Promise<void> {
    const check = ++this._checks;
    this._cancelDelay?.();
    const { notice } = this.widget;
    if (!notice?.id) return this._dismiss();
    if (notice.id < 0n || (await isNoticeHasShow(notice.id, NoticeType.top, notice.expiredTimeUtc))) return;
    if (check !== this._checks || !this.mounted) return;
    this._dismiss();
    this._cancelDelay = showAfter(SHOW_DELAY_MS, this, notice, () => this._show(notice));
  }

  private _show(notice: TopNotice): void {
    this.setState(() => {
      this._shown = notice;
      this._isAppear = true;
    });
    this._cancelExpiry = this.after(msUntilExpiry(notice), () => this._dismiss());
    if (this.widget.isFromHomeReq) noticeLog('show', 'top_notice', notice);
    void homePopIMTopACK({ topKey: notice.topNoticeKey });
  }

  private _dismiss(): void {
    if (!this._isAppear || !this._shown) return;
    noticeLog('close', 'top_notice', this._shown);
    this._cancelExpiry?.();
    saveShowNotice(this._shown.id, NoticeType.top).catch(debugPrint);
    this.setState(() => (this._isAppear = false));
  }

  private _onTap(notice: TopNotice): void {
    if (!this._isAppear || !notice.has('button')) return;
    void RouterUtil().navigator(this.context, notice.button.schema, { params: { log_enter_from: 'top_notice' } });
    noticeLog('click', 'top_notice', notice);
    this._dismiss();
  }
}

export const TopNotification = view(TopNotificationState);
