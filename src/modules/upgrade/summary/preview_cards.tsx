/** The cards that preview what follows a finished unit, milestone or level. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTImage } from '@/infra/widget/image/vt_image';
import { medium, regular, semibold, styleIn } from '@/infra/widget/text/text_styles';
import type { NextStagePreview } from '@/protocol/common';
import {
  BackdropBlur,
  Box,
  Column,
  Expanded,
  Padding,
  Positioned,
  PositionedFill,
  Row,
  Stack,
  Text,
  withOpacity,
} from '@/toolkit';

const SHADOW = { color: Palette.shadowStrong, y: 4, blur: 16 };
const headingStyle = semibold(18);
const descStyle = regular(14, Palette.textSecondary);
const rowStyle = medium(16);

export const whiteStyle = (fontSize: number, font = TextFont.PingFangSCRegular) =>
  styleIn(font, fontSize, Palette.white);

/** The next stage, with a picture card for each of its units. */
export function StagePreviewCard({ preview }: { preview: NextStagePreview }) {
  return (
    <Card>
      <Padding padding={{ horizontal: 16, vertical: 20 }}>
        <Column mainSize="min" cross="stretch" gap={12}>
          <Text style={headingStyle}>{`${preview.stageName}内容预览`}</Text>
          <Text style={descStyle}>{preview.aimDesc}</Text>
          {preview.infos.map(({ title, desc, coverUrl, lessonCnt }) => (
            <Box key={title} radius={12} clip>
              <Cover title={title} desc={desc} coverUrl={coverUrl} lessonCnt={lessonCnt} />
            </Box>
          ))}
        </Column>
      </Padding>
    </Card>
  );
}

/** The next unit, with a row for each of its lessons. */
export function UnitPreviewCard({ preview }: { preview: NextStagePreview }) {
  const { stageName, title, aimDesc, coverUrl, lessonCnt, infos } = preview;
  return (
    <Card>
      <Column mainSize="min" cross="stretch">
        <Cover title={stageName + title} desc={aimDesc} coverUrl={coverUrl} lessonCnt={lessonCnt} />
        <Padding padding={{ horizontal: 16, vertical: 20 }}>
          <Column mainSize="min" cross="stretch" gap={12}>
            <Text style={headingStyle}>课程详情</Text>
            {infos.map((info) => (
              <Row key={info.title} gap={12}>
                <Box radius={8} clip>
                  <VTImage url={info.coverUrl} width={48} height={48} />
                </Box>
                <Expanded>
                  <Text style={rowStyle}>{info.title}</Text>
                </Expanded>
              </Row>
            ))}
          </Column>
        </Padding>
      </Column>
    </Card>
  );
}

function Card({ children }: { children: ReactNode }) {
  return (
    <Box color={Palette.white} radius={16} shadow={SHADOW} clip>
      {children}
    </Box>
  );
}

/** The texts decide the height, and the picture fills it. */
function Cover(props: { title: string; desc: string; coverUrl: string; lessonCnt: number }) {
  return (
    <Stack>
      <PositionedFill>
        <VTImage url={props.coverUrl} transform={false} />
      </PositionedFill>
      <Box padding={{ horizontal: 16, top: 56, bottom: 16 }} color={withOpacity(Palette.text, 0.3)}>
        <Column mainSize="min" cross="stretch" gap={4}>
          <Text style={whiteStyle(20, TextFont.PingFangSCSemibold)}>{props.title}</Text>
          <Text style={whiteStyle(12)}>{props.desc}</Text>
        </Column>
      </Box>
      <Positioned top={12} right={12}>
        <BackdropBlur sigma={6} radius={12}>
          <Box radius={12} padding={{ horizontal: 10, vertical: 2 }} color={withOpacity(Palette.text, 0.2)}>
            <Text style={whiteStyle(12)}>{`本单元共${props.lessonCnt}节课`}</Text>
          </Box>
        </BackdropBlur>
      </Positioned>
    </Stack>
  );
}
