import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { TapShield } from '@/infra/widget/tap_shield';
import { Box } from '@/toolkit';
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

/** Frames the view of a card's type. */
export function LearnInfoView({ learnInfo }: { learnInfo: LearnInfo | undefined }) {
  if (!learnInfo) return null;
  return (
    <Box width={Infinity} margin={{ horizontal: 16 }} radius={16} color={Palette.white} shadow={SHADOW} clip>
      {/* Keeps taps from reaching the map. */}
      <TapShield behavior="opaque">{viewOf(learnInfo)}</TapShield>
    </Box>
  );
}

function viewOf(info: LearnInfo): ReactNode {
  switch (info.type) {
    case 'lesson':
      return <LearnInfoLessonView data={info.data} />;
    case 'gradingTest':
      return <LearnInfoGradingTestView data={info.data} />;
    case 'levelTest':
      return <LearnInfoLevelTestView data={info.data} />;
    case 'makePlan':
      return <LearnInfoMakePlanView data={info.data} />;
    case 'notLogin':
      return <LearnInfoNotLoginView />;
    case 'skipLessons':
      return <LearnInfoSkipLessonView data={info.data} />;
    case 'runOut':
      return <LearnInfoRunOutView data={info.data} />;
    case 'highLevel':
      return <LearnInfoHighLevelView data={info.data} />;
    case 'campReport':
      return <LearnInfoCampReportView data={info.data} />;
  }
}
