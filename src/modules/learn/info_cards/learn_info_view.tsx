import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { TapShield } from '@/infra/widget/tap_shield';
import { Box, type BuildContext } from '@/toolkit';
import type { LearnInfo } from './card_info';
import { LearnInfoLessonView } from './views/lesson_view';
import { LearnInfoRunOutView } from './views/run_out_view';
import { LearnInfoSkipLessonView } from './views/skip_lesson_view';
import {
  LearnInfoCampReportView,
  LearnInfoGradingTestView,
  LearnInfoHighLevelView,
  LearnInfoLevelTestView,
  LearnInfoMakePlanView,
  LearnInfoNotLoginView,
} from './views/small_views';

const SHADOW = { color: Palette.shadow, y: 3, blur: 12 };

/** Frames the view of a card's type. `context` is the info card's. */
export function LearnInfoView(props: { learnInfo: LearnInfo | undefined; context: BuildContext }) {
  const { learnInfo, context } = props;
  if (!learnInfo) return null;
  return (
    <Box width={Infinity} margin={{ horizontal: 16 }} radius={16} color={Palette.white} shadow={SHADOW} clip>
      {/* Keeps taps from reaching the map. */}
      <TapShield behavior="opaque">{viewOf(learnInfo, context)}</TapShield>
    </Box>
  );
}

function viewOf(info: LearnInfo, context: BuildContext): ReactNode {
  switch (info.type) {
    case 'lesson':
      return <LearnInfoLessonView data={info.data} context={context} />;
    case 'gradingTest':
      return <LearnInfoGradingTestView data={info.data} context={context} />;
    case 'levelTest':
      return <LearnInfoLevelTestView data={info.data} context={context} />;
    case 'makePlan':
      return <LearnInfoMakePlanView data={info.data} context={context} />;
    case 'notLogin':
      return <LearnInfoNotLoginView context={context} />;
    case 'skipLessons':
      return <LearnInfoSkipLessonView data={info.data} context={context} />;
    case 'runOut':
      return <LearnInfoRunOutView data={info.data} />;
    case 'highLevel':
      return <LearnInfoHighLevelView data={info.data} />;
    case 'campReport':
      return <LearnInfoCampReportView data={info.data} context={context} />;
  }
}
