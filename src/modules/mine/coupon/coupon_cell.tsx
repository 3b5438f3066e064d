/** One coupon, drawn as a ticket. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { $zh as strings } from '@/generated/i18n';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { CouponStatus } from '@/protocol/common';
import {
  type BackgroundPicture,
  Box,
  Column,
  Expanded,
  FittedBox,
  Flexible,
  Opacity,
  Picture,
  RichText,
  Row,
  SizedBox,
  Text,
  TextSpan,
  TextStyle,
  ViewSpan,
} from '@/toolkit';
import { amountStyle, descriptionStyle, MIN_AMOUNT_WIDTH, type MineCouponListModel } from './coupon_list_model';

const GREY = 0xff999999;
const LIGHT_GREY = 0xffbbbbbb;

const ticket: BackgroundPicture = {
  src: 'assets/images/coupon/coupon_background.png',
  // The fixed parts must fit a one-line ticket; otherwise they shrink and the perforation runs through the date.
  centerSlice: { left: 30, top: 87, right: 230, bottom: 155, width: 260, height: 179 },
};
const unitStyle = new VTTextStyle({ font: TextFont.PingFangSCSemibold, fontSize: 14, height: 1 });

interface RowProps {
  row: MineCouponListModel;
}

export function CouponCell({ row, onTapFoot }: RowProps & { onTapFoot(): void }) {
  return (
    <Opacity opacity={row.isValid ? 1 : 0.6}>
      <Box picture={ticket} padding={8}>
        <Column mainSize="min" cross="stretch">
          <Head row={row} />
          <VTGestureDetector behavior="opaque" onTap={row.isOverOneLine && !row.expand ? onTapFoot : undefined}>
            <Box padding={{ horizontal: 16, top: 9, bottom: 10 }}>
              <Description row={row} />
            </Box>
          </VTGestureDetector>
        </Column>
      </Box>
    </Opacity>
  );
}

function Head({ row }: RowProps) {
  const { coupon, isValid, amountMaxWidth, titleMaxWidth } = row;
  const titleStyle = medium(16, isValid ? 0xff222222 : LIGHT_GREY);
  const dateStyle = regular(12, isValid ? GREY : LIGHT_GREY);
  return (
    <SizedBox height={72}>
      <Row cross="start">
        <Box minWidth={MIN_AMOUNT_WIDTH} maxWidth={amountMaxWidth} margin={{ left: 16, top: 16, right: 5 }}>
          <FittedBox fit="scaleDown" alignment="centerLeft">
            <Amount row={row} />
          </FittedBox>
        </Box>
        <Expanded>
          <Box padding={{ top: 16, right: 8 }}>
            <Column mainSize="min" cross="start" gap={4}>
              <Box maxWidth={titleMaxWidth}>
                <Text style={titleStyle} maxLines={1} overflow="ellipsis">
                  {coupon.title}
                </Text>
              </Box>
              <FittedBox fit="scaleDown" alignment="centerLeft">
                <Text style={dateStyle}>{deadlineText(coupon.expiredTimeUnixSec)}</Text>
              </FittedBox>
            </Column>
          </Box>
        </Expanded>
        <Badge row={row} />
      </Row>
    </SizedBox>
  );
}

function Amount({ row: { coupon, isReduce, isValid } }: RowProps) {
  const children = isReduce
    ? [
        new TextSpan({ text: coupon.reduceCurrency, style: unitStyle }),
        new ViewSpan(<SizedBox width={4} height={5} />, 'bottom'),
        new TextSpan({ text: coupon.reduceAmountStr, style: amountStyle }),
      ]
    : [
        new TextSpan({ text: coupon.discountStr, style: amountStyle }),
        new TextSpan({ text: strings.coupon_discount, style: unitStyle }),
      ];
  return <RichText text={new TextSpan({ children, style: new TextStyle({ color: isValid ? Palette.mint : GREY }) })} />;
}

function Badge({ row: { coupon, isValid } }: RowProps) {
  const style = medium(10, isValid ? Palette.white : LIGHT_GREY);
  const look = isValid ? { color: Palette.mint, shadow: { color: 0x3300d399, y: 2, blur: 4 } } : { color: 0xffe8e8e8 };
  return (
    <Box width={60} height={24} margin={{ top: 24, right: 16 }} radius={12} alignment="center" {...look}>
      <Text style={style}>
        {coupon.status === CouponStatus.COUPON_STATUS_USED ? strings.coupon_used : strings.coupon_use_now}
      </Text>
    </Box>
  );
}

function Description({ row: { coupon, isOverOneLine, expand } }: RowProps) {
  if (expand) return <Text style={descriptionStyle}>{coupon.description}</Text>;
  return (
    <Row gap={11}>
      <Flexible>
        <Text style={descriptionStyle} maxLines={1} overflow="ellipsis">
          {coupon.description}
        </Text>
      </Flexible>
      {isOverOneLine && <Picture src="assets/images/coupon/coupon_arrow_down.png" width={16} height={16} />}
    </Row>
  );
}

function deadlineText(unixSeconds: bigint): string {
  const date = new Date(Number(unixSeconds) * 1000);
  return `${strings.coupon_deadline}${date.getFullYear()}.${date.getMonth() + 1}.${date.getDate()}`;
}
