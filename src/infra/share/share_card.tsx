/** The check-in card, whose picture is what gets shared, with its close and share buttons. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { DateUtils } from '@/infra/util/date_utils';
import { BlurView } from '@/infra/widget/blur_view';
import { VTImage } from '@/infra/widget/image/vt_image';
import { VTImageClipMode } from '@/infra/widget/image/vt_image_clip_mode';
import { regular, styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { RespOfGenerateSharePic } from '@/protocol/common';
import {
  Box,
  Column,
  clamp,
  FittingText,
  type GlobalKey,
  MediaInfo,
  Padding,
  Picture,
  Positioned,
  RepaintBoundary,
  Row,
  SizedBox,
  Spacer,
  Stack,
  Text,
  useBuildContext,
} from '@/toolkit';
import { ShareTarget } from './share_target';
import { ShareType } from './share_type';

interface Props {
  data: RespOfGenerateSharePic;
  /** Given to the `RepaintBoundary` around the card. */
  cardKey: GlobalKey;
  onClose(): void;
  onShare(shareType: ShareType): void;
}

const HALF_WHITE = 0x80ffffff;
/** Studying after midnight still counts for the day before. */
const DAY_START_HOUR = 2;
/** The height of everything on the card but the English motto. */
const FIXED_HEIGHT = 341;
const MOTTO_LINE_HEIGHT = 32;
/** The strip's margins and its two pictures. */
const STRIP_FIXED_WIDTH = 32 + 127 + 74;

const white = (font: TextFont, fontSize: number) => styleIn(font, fontSize, Palette.white);
const dateStyle = white(TextFont.AvenirNextBold, 40);
const englishStyle = white(TextFont.AvenirNextDemiBold, 24);
const chineseStyle = white(TextFont.PingFangSCMedium, 14);
const figureStyle = white(TextFont.AvenirNextDemiBold, 30);
const labelStyle = regular(12, HALF_WHITE);
const uncropped = new VTImageClipMode({ type: 'object' });

export function ShareCardPage({ data, cardKey, onClose, onShare }: Props) {
  const screen = MediaInfo.of(useBuildContext()).size;
  const target = (type: ShareType, label: string, icon: string) => (
    <ShareTarget label={label} icon={icon} iconSize={56} gap={4} color={Palette.white} onTap={() => onShare(type)} />
  );
  return (
    <BlurView sigmaX={29} sigmaY={29}>
      <Column main="center" gap={32}>
        <Stack>
          <RepaintBoundary globalKey={cardKey}>
            <ShareCard data={data} width={screen.width - 54} height={Math.min(screen.height - 150, 512)} />
          </RepaintBoundary>
          <Positioned top={0} right={3}>
            <VTGestureDetector behavior="opaque" semanticsLabel="关闭" onTap={onClose}>
              <Padding padding={12}>
                <Picture src="assets/images/appbar/back_close.png" width={24} height={24} />
              </Padding>
            </VTGestureDetector>
          </Positioned>
        </Stack>
        <Row main="spaceEvenly">
          {target(ShareType.WX_FRIEND, '微信', 'assets/images/ic_share_wechat_cut.png')}
          {target(ShareType.WX_MOMENTS, '朋友圈', 'assets/images/ic_share_moment_cut.png')}
        </Row>
      </Column>
    </BlurView>
  );
}

function ShareCard({ data, ...size }: { data: RespOfGenerateSharePic; width: number; height: number }) {
  // On a small screen the motto and the strip's padding give way, or the code would be cut off.
  const mottoLines = clamp(Math.floor((size.height - FIXED_HEIGHT) / MOTTO_LINE_HEIGHT), 1, 4);
  const stripPadding = clamp((size.width - STRIP_FIXED_WIDTH) / 2, 0, 24);
  const fallback = <VTImage.asset url="assets/images/share_place_image.jpeg" {...size} />;
  return (
    <SizedBox {...size}>
      <Stack fit="expand">
        <VTImage
          {...size}
          url={data.sharePic.url}
          mode={uncropped}
          placeHolder={fallback}
          netErrorWidgetBuilder={() => fallback}
        />
        <Box color={0x801f2229}>
          <Column cross="start">
            <DateBlock shareTime={data.shareTime} />
            <Spacer />
            <Padding padding={{ horizontal: 16 }}>
              <Column mainSize="min" cross="start" gap={8}>
                <FittingText style={englishStyle} maxLines={mottoLines} minFontSize={12}>
                  {data.engIncentive}
                </FittingText>
                <Text style={chineseStyle}>{data.chiIncentive}</Text>
              </Column>
            </Padding>
            <Spacer />
            <Figures data={data} />
            <Box
              height={106}
              margin={{ top: 11, horizontal: 16, bottom: 16 }}
              padding={{ horizontal: stripPadding }}
              radius={12}
              color={Palette.white}
            >
              <Row main="spaceBetween">
                <VTImage url={data.sloganUrl2} width={127} height={70} fit="fill" mode={uncropped} />
                <VTImage url={data.sloganUrl} width={74} height={74} fit="fill" mode={uncropped} />
              </Row>
            </Box>
          </Column>
        </Box>
      </Stack>
    </SizedBox>
  );
}

/** The month and day of "yyyy-MM-dd", or of the current study day when the server sent no such date. */
export function cardDate(shareTime: string, now = new Date()): [month: string, day: string] {
  const [, month, day] = shareTime.split('-');
  if (month !== undefined && day !== undefined) return [month, day];
  const studyDay = new Date(now);
  if (now.getHours() < DAY_START_HOUR) studyDay.setDate(now.getDate() - 1);
  return cardDate(DateUtils.apiDayFormat(studyDay));
}

function DateBlock({ shareTime }: { shareTime: string }) {
  const [month, day] = cardDate(shareTime);
  return (
    <SizedBox width={200} height={120}>
      <Stack>
        <Positioned left={16} top={12}>
          <Text style={dateStyle}>{month}</Text>
        </Positioned>
        <Positioned left={16} top={70}>
          <Text style={dateStyle}>{day}</Text>
        </Positioned>
        <Positioned left={78} top={26}>
          <Picture src="assets/images/ic_share_day_point.png" width={10} height={16} />
        </Positioned>
        <Positioned left={26} top={50}>
          <Picture src="assets/images/ic_share_day_line.png" width={15} height={15} />
        </Positioned>
      </Stack>
    </SizedBox>
  );
}

function Figures({ data }: { data: RespOfGenerateSharePic }) {
  const divider = <Box width={1} height={22} margin={{ top: 6 }} color={HALF_WHITE} />;
  return (
    <Row cross="start">
      <Spacer flex={2} />
      <Figure value={Math.floor(data.todayStudyDuration / 60)} label="今日学习/分" />
      <Spacer />
      {divider}
      <Spacer />
      <Figure value={Math.round(Number(data.totalStudyDuration) / 3600)} label="总时长/时" />
      <Spacer />
      {divider}
      <Spacer />
      <Figure value={data.totalClockCnt} label="总打卡/天" />
      <Spacer flex={2} />
    </Row>
  );
}

function Figure({ value, label }: { value: number; label: string }) {
  return (
    <Column mainSize="min">
      <Text style={figureStyle} maxLines={1} overflow="ellipsis">
        {value}
      </Text>
      <Text style={labelStyle} maxLines={1} overflow="ellipsis">
        {label}
      </Text>
    </Column>
  );
}
