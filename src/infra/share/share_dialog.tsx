import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { TapShield } from '@/infra/widget/tap_shield';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  BackScope,
  Box,
  type BuildContext,
  Center,
  Column,
  Hairline,
  MediaInfo,
  Padding,
  Row,
  SizedBox,
  Text,
  useBuildContext,
} from '@/toolkit';
import { ShareTarget } from './share_target';
import { ShareType } from './share_type';
import { type LinkShare, ShareUtil } from './share_util';

export interface ShareDialogProps extends Pick<LinkShare, 'title' | 'logParams' | 'callback'> {
  description?: string;
  thumbUrl?: string;
  pageUrl?: string;
  /** Called as soon as a target is tapped, before the share starts. */
  shareDone?(toFriend: boolean): void;
}

const color = Palette.textSecondary;
const headingStyle = new VTTextStyle({ font: TextFont.PingFangSCMedium, fontSize: 12, lineHeight: 22, color });
const cancelStyle = regular(16, color);

/** Offers to share a link to a WeChat friend or to moments. */
export function ShareDialog({ description, thumbUrl, pageUrl, shareDone, ...link }: ShareDialogProps) {
  const context = useBuildContext();
  const close = () => context.route?.close();
  const target = (shareType: ShareType, label: string, icon: string) => {
    const share = () => {
      shareDone?.(shareType === ShareType.WX_FRIEND);
      void ShareUtil.doShare({ ...link, shareType, webUrl: pageUrl, imgUrl: thumbUrl, summary: description });
      close();
    };
    return <ShareTarget label={label} icon={icon} iconSize={48} gap={8} color={color} onTap={share} />;
  };
  const height = 212 + UIUtil.getNotchBottomPadding(context);
  return (
    <TapShield>
      <Box width={Infinity} height={height} color={Palette.white} radius={{ topLeft: 16, topRight: 16 }}>
        <Column>
          <Padding padding={{ top: 20, bottom: 16 }}>
            <Text style={headingStyle}>分享至</Text>
          </Padding>
          <Row main="spaceAround">
            {target(ShareType.WX_FRIEND, '微信', 'assets/images/ic_share_wechat.png')}
            {target(ShareType.WX_MOMENTS, '朋友圈', 'assets/images/ic_share_moment.png')}
          </Row>
          <Padding padding={{ top: 20, bottom: 12 }}>
            <Hairline color={Palette.background} />
          </Padding>
          <VTGestureDetector behavior="opaque" onTap={close}>
            <Box height={26} alignment="center">
              <Text style={cancelStyle}>取消</Text>
            </Box>
          </VTGestureDetector>
        </Column>
      </Box>
    </TapShield>
  );
}

/** Opens a bottom sheet, or in landscape a centred dialog that the back key can't close. Resolves when it closes. */
ShareDialog.showDialog = (context: BuildContext, props: ShareDialogProps): Promise<unknown> => {
  const panel = <ShareDialog {...props} />;
  if (MediaInfo.read(context).orientation === 'portrait') {
    return showKXModalBottomSheet(context, () => panel, { barrierDismissibleFlag: false });
  }
  const builder = () => (
    <BackScope onBack={() => false}>
      <Center>
        <SizedBox width={350}>{panel}</SizedBox>
      </Center>
    </BackScope>
  );
  return UIUtil.showDialogWithoutSafeArea({ context, builder, barrierDismissible: false });
};
