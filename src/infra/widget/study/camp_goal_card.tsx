/** The learner's progress towards the training camp's goal, for the calendar and the unit summary. */
import { Fragment, type ReactNode, useState } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { Account } from '@/packages/account';
import type { CampGoalProgress, CampGoalTip } from '@/protocol/common';
import {
  Box,
  Column,
  Expanded,
  Padding,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Stack,
  Text,
  useBuildContext,
} from '@/toolkit';
import { RouterUtil } from '../../router/router_util';
import { Util } from '../../util/util';
import { VTImage } from '../image/vt_image';
import { TemplateText } from '../text/template_text';
import { latinBold, medium, regular } from '../text/text_styles';
import { VTGestureDetector } from '../vt_gesture_detector';
import { VTTextStyle } from '../vt_text_style';

const SHADOW = { color: Palette.shadowStrong, y: 4, blur: 16 };
const AVATAR_SHADOW = { color: Palette.shadow, y: 1, blur: 4 };

/** Renders nothing for a goal without lessons. Keeps the message that it was mounted with. */
export function CampGoalCard({ campGoalProgress }: { campGoalProgress?: CampGoalProgress }) {
  const [goal] = useState(campGoalProgress);
  if (!goal || goal.lessonCount <= 0) return null;
  return (
    <Box color={Palette.white} radius={16} shadow={SHADOW} padding={{ horizontal: 16, top: 16, bottom: 8 }}>
      <Column mainSize="min" cross="stretch">
        <Text style={medium(12, Palette.green)}>{goal.title}</Text>
        <SizedBox height={2} />
        <TemplateText
          marker="$"
          template={goal.subtitle.format}
          values={goal.subtitle.args}
          normalStyle={medium(16, Palette.text)}
          valueStyle={latinBold(16, Palette.text)}
        />
        <ProgressRow goal={goal} />
        {goal.tips.map((tip) => (
          <Tip key={tip.format} tip={tip} />
        ))}
      </Column>
    </Box>
  );
}

/** A node for each lesson, the last one being the goal. The lines share the room that the nodes leave. */
function ProgressRow({ goal: { lessonCount, userPos, iconUrl } }: { goal: CampGoalProgress }) {
  const isDone = userPos + 1 >= lessonCount;
  const node = (i: number): ReactNode => {
    if (i === userPos) return <UserNode percent={Math.round(((userPos + 1) * 100) / lessonCount)} />;
    const src =
      i < userPos ? 'assets/images/lesson/ic_lesson_complete.png' : 'assets/images/lesson/ic_lesson_locked.png';
    return <Picture src={src} width={12} height={12} />;
  };
  return (
    <Padding padding={{ top: isDone ? 16 : 33, bottom: 23 }}>
      <Row>
        {Array.from({ length: lessonCount - 1 }, (_, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the index is the lesson.
          <Fragment key={i}>
            {node(i)}
            <Expanded>
              <Box
                height={1}
                margin={{ left: i === userPos ? 0 : 3, right: i + 1 === userPos && !isDone ? 0 : 3 }}
                color={i < userPos ? Palette.green : Palette.divider}
              />
            </Expanded>
          </Fragment>
        ))}
        <VTImage url={Util.formatAvatarUrl(iconUrl)} transform={false} width={23} height={23} />
      </Row>
    </Padding>
  );
}

function UserNode({ percent }: { percent: number }) {
  const percentStyle = new VTTextStyle({
    font: TextFont.PingFangSCMedium,
    fontSize: 10,
    lineHeight: 17,
    color: Palette.white,
  });
  return (
    <Stack>
      <Box width={24} height={24} radius={12} border={{ color: Palette.green, width: 2 }} shadow={AVATAR_SHADOW} clip>
        <VTImage url={Account.instance.avatar} transform={false} width={20} height={20} />
      </Box>
      <Positioned top={-23} left={-20} right={-20}>
        <Column mainSize="min">
          <Box color={Palette.green} radius={4} padding={{ horizontal: 4, bottom: 1 }}>
            <Text style={percentStyle}>{`${percent}%`}</Text>
          </Box>
          <Picture src="assets/images/others/ic_position.png" width={9} height={3} />
        </Column>
      </Positioned>
    </Stack>
  );
}

function Tip({ tip: { iconUrl, format, args, schema } }: { tip: CampGoalTip }) {
  const context = useBuildContext();
  return (
    <Padding padding={{ bottom: 8 }}>
      <Row gap={4}>
        <Padding padding={{ bottom: 2 }}>
          <VTImage url={Util.formatAvatarUrl(iconUrl)} transform={false} width={16} height={16} />
        </Padding>
        <Expanded>
          <VTGestureDetector onTap={schema ? () => RouterUtil().navigator(context, schema) : undefined}>
            <TemplateText
              marker="$"
              template={format}
              values={args}
              normalStyle={regular(14, Palette.textSecondary)}
              valueStyle={regular(14, Palette.redStrong)}
              trailing={schema && <Picture src="assets/images/ic_right.png" width={16} height={16} />}
            />
          </VTGestureDetector>
        </Expanded>
      </Row>
    </Padding>
  );
}
