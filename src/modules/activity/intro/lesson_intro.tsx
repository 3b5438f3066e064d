/** The teacher's card that explains an activity the first time that the learner meets it. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { regular } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTOverlay } from '@/infra/widget/vt_overlay';
import { debugPrint } from '@/platform';
import {
  Box,
  type BuildContext,
  Column,
  Picture,
  Positioned,
  RichText,
  SizedBox,
  Stack,
  TextSpan,
  Transform,
  ViewSpan,
} from '@/toolkit';
import { AnchorAvatar } from '../widget/avatars';
import { isHasShowLessonIntro, type LessonIntroType, saveShowLessonIntro } from './lesson_intro_flags';

/** Shows `intro` until the first tap if it was never shown, then runs `callback`. It stays due on a covered page. */
export async function tryShowLessonIntro(
  context: BuildContext,
  intro: ReactNode,
  type: LessonIntroType,
  callback: () => void,
): Promise<void> {
  if ((await isHasShowLessonIntro(type)) || !context.route?.isCurrent) return callback();
  saveShowLessonIntro(type).catch(debugPrint);
  const overlay = new VTOverlay({ child: intro, onTap: callback });
  overlay.show(context);
  context.state?.own(() => overlay.tryRemoveEntry());
}

export interface LessonIntroProps {
  /** URL of the teacher's picture. */
  avatar: string;
  text: string;
  callback?: () => void;
}

const textStyle = regular(14);
const quotationMark = <Picture src="assets/images/lesson/lesson_intro_quotation.png" width={21} height={16} />;

export function LessonIntro(props: LessonIntroProps) {
  const bottom = 16 + UIUtil.getNotchBottomPadding();
  return (
    <Box color={Palette.scrim} alignment="bottomCenter" padding={{ horizontal: 16, bottom }}>
      <LessonIntroBottomWidget {...props} />
    </Box>
  );
}

function LessonIntroBottomWidget({ avatar, text, callback }: LessonIntroProps) {
  const roomForClosingMark = new ViewSpan(<SizedBox width={21} height={16} />);
  return (
    <Stack alignment="topCenter">
      <Box margin={{ top: 28 }} color={Palette.white} radius={16} padding={{ horizontal: 20, top: 44, bottom: 26 }}>
        <Column mainSize="min" cross="stretch" gap={20}>
          <RichText text={new TextSpan({ text, style: textStyle, children: [roomForClosingMark] })} />
          <VTButton.green text="开始学习" onTap={callback} />
        </Column>
      </Box>
      <AnchorAvatar imageUrl={avatar} />
      <Positioned left={20} top={48}>
        {quotationMark}
      </Positioned>
      <Positioned right={20} bottom={92}>
        <Transform rotate={180}>{quotationMark}</Transform>
      </Positioned>
    </Stack>
  );
}
