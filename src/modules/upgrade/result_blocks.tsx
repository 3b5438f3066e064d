/** The blocks of the level-up test's result page. */
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { latinBold, medium, regular, semibold } from '@/infra/widget/text/text_styles';
import { ExamColors } from '@/modules/exam/exam_look';
import { Account } from '@/packages/account';
import type { RespOfAdvanceTestResult } from '@/protocol/common';
import {
  Box,
  type Canvas,
  ClipOval,
  type Color,
  Column,
  CustomPaint,
  DashedOutline,
  Expanded,
  Flexible,
  type LinearGradient,
  Padding,
  Positioned,
  Row,
  type Size,
  SizedBox,
  Stack,
  sweepGradient,
  Text,
} from '@/toolkit';

/**
 * Each block takes the whole reply and picks its own fields from it.
 */
interface Props {
  result: RespOfAdvanceTestResult;
}

/**
 * The stroke is centred on the edge of the 66 pixel canvas, so half of this width falls outside
 * it. The painter's `bleed` leaves room for that.
 */
const RING_WIDTH = 10;
const ONE_LINE = { maxLines: 1, overflow: 'ellipsis' } as const;
const downwards = (...colors: Color[]): LinearGradient => ({ colors, begin: 'topCenter', end: 'bottomCenter' });

/** By `levelId`. Higher levels have neither colours nor a badge. */
const LEVELS: Record<number, { name: string; gradient: LinearGradient } | undefined> = {
  1: { name: 'A1', gradient: downwards(0xff8075ff, 0xff6b22ff) },
  2: { name: 'A2', gradient: downwards(0xffff8300, 0xffff6600) },
  3: { name: 'B1', gradient: downwards(Palette.emeraldLight, Palette.emerald) },
};

/** Draws the score clockwise from the top. It starts late enough for its round cap to stay behind the top. */
function paintProgress(canvas: Canvas, { width }: Size, progress: number): void {
  // The canvas is taken to be square; its height is not read.
  const radius = width / 2;
  // A score above 100% is capped at one full turn.
  const sweep = 2 * Math.PI * Math.min(1, progress);
  // At this angle the centre of the cap lies half a stroke to the right of the top, so the cap
  // just touches the vertical through it. With radius 33 that is asin(5 / 33), about 0.152
  // radians.
  const start = Math.asin(RING_WIDTH / 2 / radius);
  // Scores up to 2% draw nothing: 2% sweeps 0.126 radians, 3% sweeps 0.188. Without this return,
  // the end would lie before the start and the clockwise arc would run almost all the way round.
  if (sweep <= start) return;
  // Canvas angles begin at three o'clock and grow clockwise, so the top is minus a quarter turn.
  const top = -Math.PI / 2;
  const colors = [0x94ffffff, Palette.white];
  // The gradient spans the score rather than the full circle, so the ring turns from translucent
  // to opaque white exactly at its end, however short it is.
  canvas.strokeStyle = sweepGradient(canvas, { x: radius, y: radius }, [top, top + sweep], colors);
  canvas.lineWidth = RING_WIDTH;
  canvas.lineCap = 'round';
  canvas.beginPath();
  // At 50% this runs from about -1.42 to 1.57, the bottom of the ring. At 100% the end returns to
  // the top, and the round caps close the small gap left by the late start.
  canvas.arc(radius, radius, radius, top + start, top + sweep);
  canvas.stroke();
}

/**
 * `testResult` decides both the colours and the verdict. The ring is capped at a full turn but the
 * printed percentage is not, so the two differ for a rate above 100.
 */
export function ResultBlock({ result: { testResult, correctRate, testName } }: Props) {
  const gradient = testResult ? downwards(Palette.emeraldLight, Palette.emerald) : { colors: [0xffff5a2c, 0xffffa332] };
  // Screens narrower than 360 get a smaller verdict, which shares its row with the ring.
  const verdictSize = UIUtil.getScreenSizeWidth() < 360 ? 20 : 24;
  // `correctRate` is a percentage, while the painter expects a fraction: 75 becomes 0.75, three
  // quarters of a turn.
  const paint = (canvas: Canvas, size: Size) => paintProgress(canvas, size, correctRate / 100);
  return (
    <Box padding={24} radius={16} gradient={gradient}>
      <Row gap={20}>
        <Stack alignment="center">
          <VTImage.asset url="assets/images/upgrade/upgrade_process.png" width={82} height={82} />
          <CustomPaint width={66} height={66} bleed={RING_WIDTH} painter={{ paint }} />
          <Text style={latinBold(17, Palette.white)}>{`${correctRate}%`}</Text>
        </Stack>
        <Expanded>
          <Column mainSize="min" cross="start" gap={4}>
            <Text style={medium(15, Palette.white)}>{testName}</Text>
            <Text style={semibold(verdictSize, Palette.white)}>{testResult ? '已成功通过！' : '很遗憾未通过'}</Text>
          </Column>
        </Expanded>
      </Row>
    </Box>
  );
}

/**
 * The fixed 44 pixel circle is shared by the comment and the certificate, which adds a 2 pixel
 * white rim around it.
 */
function Teacher({ url }: { url: string }) {
  return (
    <ClipOval>
      <VTImage url={url} width={44} height={44} fit="cover" />
    </ClipOval>
  );
}

/**
 * The avatar stays at the top when the message wraps over several lines, since the row aligns its
 * children to the start.
 */
export function CommentBlock({ result }: Props) {
  return (
    <Box padding={20} radius={16} color={Palette.white} shadow={{ color: 0x1431374b, y: 4, blur: 20 }}>
      <Row cross="start" gap={12}>
        <Teacher url={result.avatarUrl} />
        <Expanded>
          <Text style={regular(15, ExamColors.ink)}>{result.teacherMessage}</Text>
        </Expanded>
      </Row>
    </Box>
  );
}

/**
 * The student's name comes from the logged-in account, everything else from the result. The badge
 * overhangs the paper by 8 pixels on the right and 14 below, which the card's padding of 16 and 24
 * absorbs.
 */
export function CertificateBlock({ result: { certificate, avatarUrl, levelId } }: Props) {
  // Undefined for a level without an entry. The card then has no gradient, its intro switches from
  // white to ink to stay readable, and the badge is left out. Level 3 gives the emerald gradient
  // and `pass_B1.png`.
  const level = LEVELS[levelId];
  const paper = { colors: [Palette.white, 0xffe9f6ff], begin: 'topLeft', end: 'bottomRight' } as const;
  const body = regular(14, ExamColors.ink);
  return (
    <Box padding={{ horizontal: 16, top: 20, bottom: 24 }} radius={16} gradient={level?.gradient}>
      <Column mainSize="min" cross="stretch" gap={16}>
        <Row gap={12}>
          <Box padding={2} shape="circle" color={Palette.white}>
            <Teacher url={avatarUrl} />
          </Box>
          <Expanded>
            <Text style={medium(14, level ? Palette.white : ExamColors.ink)}>{certificate.certificateIntro}</Text>
          </Expanded>
        </Row>
        <Stack>
          <Box padding={8} radius={14} gradient={paper}>
            <DashedOutline radius={10} strokeWidth={2} color={0x335084d8} dashPattern={[6, 6]}>
              <Padding padding={{ horizontal: 20, vertical: 28 }}>
                <Column mainSize="min" cross="stretch" gap={12}>
                  <Text style={semibold(24, ExamColors.ink)} textAlign="center">
                    {certificate.title}
                  </Text>
                  <SizedBox />
                  <Row gap={6}>
                    <Text style={body}>姓名:</Text>
                    <Flexible>
                      <Text style={semibold(16, ExamColors.ink)} {...ONE_LINE}>
                        {Account.instance.name}
                      </Text>
                    </Flexible>
                    <Text style={body}>{' 同学'}</Text>
                  </Row>
                  <Text style={body}>{certificate.desc}</Text>
                  <SizedBox height={12} />
                  <Row gap={6}>
                    <Text style={body}>认证教师:</Text>
                    <Flexible>
                      <Text style={latinBold(18, ExamColors.ink)} {...ONE_LINE}>
                        {certificate.teacher}
                      </Text>
                    </Flexible>
                  </Row>
                </Column>
              </Padding>
            </DashedOutline>
          </Box>
          {level && (
            <Positioned right={-8} bottom={-14}>
              <VTImage.asset url={`assets/images/upgrade/pass_${level.name}.png`} width={96} height={96} />
            </Positioned>
          )}
        </Stack>
      </Column>
    </Box>
  );
}
