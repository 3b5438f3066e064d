/** The cards of the page that leads into the study group: its benefits, and the steps to join it. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTButton, VTButtonStyle } from '@/infra/widget/vt_button';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  Box,
  Column,
  Expanded,
  FittedBox,
  MediaInfo,
  Opacity,
  Padding,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Stack,
  Text,
  useBuildContext,
} from '@/toolkit';
import { CHAT_CARD } from '../guide_look';

/**
 * Shared by the dividers, the button's border and the connector of an unfinished step.
 */
const LINE = 0x2b8495b7;
const DIM_WHITE = 0x4dffffff;

/**
 * The common base of the three title styles. A step's title replaces the white through `copyWith`
 * while the step is dim.
 */
const medium = { font: TextFont.PingFangSCMedium, color: Palette.white };
const cardTitleStyle = new VTTextStyle({ ...medium, fontSize: 20 });
const stepTitleStyle = new VTTextStyle({ ...medium, fontSize: 16 });
const giftStyle = new VTTextStyle({ ...medium, fontSize: 14 });
/**
 * Has no colour of its own: `GuideGroupAction` adds the accent of the step's state.
 */
const numberStyle = new VTTextStyle({ fontSize: 14, lineHeight: 19, font: TextFont.AvenirNextBold });
const subTitleStyle = new VTTextStyle({ fontSize: 12, color: DIM_WHITE });

/**
 * `title` is also the React key in `JoinChat`, so it must be unique within one list. The two flags
 * are independent: a step can be active and finished at once.
 */
export interface GuideGroupActionModel {
  title: string;
  subTitle: string;
  isActive: boolean;
  isFinished: boolean;
  /** Also called for a step that isn't active yet. */
  onCopy(): void;
}

/**
 * The position in the list gives the step its number, starting at 1, and tells the last step to
 * leave out its divider and connector.
 */
export function JoinChat({ joinAction }: { joinAction: readonly GuideGroupActionModel[] }) {
  return (
    <GuideGroupCard groupText="加入微信群">
      <Padding padding={{ top: 22, bottom: 24 }}>
        <Column mainSize="min" cross="stretch" gap={7}>
          {joinAction.map((model, index) => (
            <GuideGroupAction key={model.title} model={model} index={index} isLast={index === joinAction.length - 1} />
          ))}
        </Column>
      </Padding>
    </GuideGroupCard>
  );
}

export function WeChatAward() {
  // The gifts have a fixed width of 60 + 56 = 116, so two of them and the divider need 233. A card
  // 280 wide offers 252 with the padding of 14, but only 232 with 24, which is too little.
  const isNarrow = MediaInfo.of(useBuildContext()).size.width < 360;
  return (
    <GuideGroupCard groupText="入群后可得">
      <Padding padding={{ horizontal: isNarrow ? 14 : 24, vertical: 18 }}>
        <Column mainSize="min" cross="stretch">
          <GiftRow>
            <Gift icon="guide_test" label={'测试\n错题解析'} />
            <Gift icon="guide_isdiscount" label={'限时\n优惠券'} isRight />
          </GiftRow>
          <Box height={1} color={LINE} />
          <GiftRow>
            <Gift icon="guide_teacher" label={'专属\n班主任'} />
            <Gift icon="guide_spoken" label={'口语\n训练'} isRight />
          </GiftRow>
        </Column>
      </Padding>
    </GuideGroupCard>
  );
}

/**
 * Only the title is padded here. The children bring their own padding, since the steps and the
 * gifts need different insets.
 */
function GuideGroupCard({ groupText, children }: { groupText: string; children: ReactNode }) {
  return (
    <Box color={CHAT_CARD} radius={12} margin={{ bottom: 16 }}>
      <Column mainSize="min" cross="stretch">
        <Padding padding={{ left: 24, top: 24 }}>
          <Text style={cardTitleStyle}>{groupText}</Text>
        </Padding>
        {children}
      </Column>
    </Box>
  );
}

function GuideGroupAction({ model, index, isLast }: { model: GuideGroupActionModel; index: number; isLast: boolean }) {
  const { title, subTitle, isActive, isFinished, onCopy } = model;
  // A finished step stays lit even if it is no longer active. A dim step only looks disabled: its
  // button still calls `onCopy`, so that the owner can tell the learner what to do first.
  const isLit = isActive || isFinished;
  const accent = isLit ? Palette.green : DIM_WHITE;
  // The left inset of 46 leaves room for the circle (14 to 30) and the connector at 22. The
  // connector starts at 25, 8 below the circle, and stops at the end of the step. The column's gap
  // of 7 and the next circle's offset of 1 make the same 8 at the other end. It turns green when
  // this step is finished, not when the next one becomes active.
  return (
    <Stack>
      <Padding padding={{ left: 46, right: 15 }}>
        <Column mainSize="min" cross="stretch">
          <Text style={numberStyle.copyWith({ color: accent })}>{`STEP ${index + 1}`}</Text>
          <Row gap={15}>
            <Expanded>
              <Padding padding={{ top: 2, bottom: 8 }}>
                <FittedBox fit="scaleDown" alignment="centerLeft">
                  <Text style={stepTitleStyle.copyWith({ color: isLit ? Palette.white : DIM_WHITE })}>{title}</Text>
                </FittedBox>
              </Padding>
            </Expanded>
            <Opacity opacity={isLit ? 1 : 0.3}>
              <VTButton
                data="复制"
                width={72}
                height={32}
                fontSize={14}
                style={isFinished ? VTButtonStyle.custom : VTButtonStyle.green}
                textColor={Palette.white}
                borderColor={LINE}
                backgroundColors={[Palette.transparent, Palette.transparent]}
                onTap={onCopy}
              />
            </Opacity>
          </Row>
          <SizedBox height={4} />
          <Text style={subTitleStyle}>{subTitle}</Text>
          {!isLast && <Box height={1} color={LINE} margin={{ top: 21, bottom: 17 }} />}
        </Column>
      </Padding>
      <Positioned left={14} top={1} width={16} height={16}>
        <Box shape="circle" border={{ color: accent, width: 4 }} />
      </Positioned>
      {!isLast && (
        <Positioned left={22} top={25} bottom={0} width={1}>
          <Box color={isFinished ? Palette.green : LINE} />
        </Positioned>
      )}
    </Stack>
  );
}

/**
 * The tuple type demands exactly two children, which share the width equally on both sides of the
 * divider.
 */
function GiftRow({ children: [left, right] }: { children: [ReactNode, ReactNode] }) {
  return (
    <SizedBox height={74.5}>
      <Row>
        <Expanded>{left}</Expanded>
        <Box width={1} height={70} color={LINE} />
        <Expanded>{right}</Expanded>
      </Row>
    </SizedBox>
  );
}

function Gift({ icon, label, isRight }: { icon: string; label: string; isRight?: boolean }) {
  // The left gift starts at the card's padding, the right one is centred in its half. The label
  // breaks only at the `\n` in its text, because soft wrapping is off, and text wider than 56 runs
  // over instead of being cut.
  return (
    <Row main={isRight ? 'center' : 'start'}>
      <Picture src={`assets/images/guide/${icon}.png`} width={60} height={60} />
      <SizedBox width={56}>
        <Text style={giftStyle} softWrap={false} overflow="visible">
          {label}
        </Text>
      </SizedBox>
    </Row>
  );
}
