/*
 * Picks the view for a question from its exam type and frames it, with room for the header above
 * and the bottom inset below. The props are passed to the view unchanged. Several types share a
 * view, which tells their variants apart by the content.
 */
import type { ComponentType } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { regular } from '@/infra/widget/text/text_styles';
import { Box, Center, Text, useBuildContext } from '@/toolkit';
import { AudioChoice, PicChoiceView, TextChoiceView } from './choice/choice_views';
import { HEADER_HEIGHT } from './exam_look';
import { type ExamType, examTypeOf } from './exam_type';
import { FillCharView, FillWordView } from './fill/fill_views';
import { MatchView } from './match/match_view';
import { ListeningRepeatView, OralFillWordView, OralView } from './oral/oral_views';
import type { QuestionProps } from './question/exam_view_base_state';

/**
 * Being a Record, it must have an entry for each ExamType, so the lookup needs no fallback.
 */
const VIEWS: Record<ExamType, ComponentType<QuestionProps>> = {
  choice1: TextChoiceView,
  choice2: PicChoiceView,
  choice3: PicChoiceView,
  choice4: TextChoiceView,
  audioChoice: AudioChoice,
  fillWord: FillWordView,
  fillChar: FillCharView,
  clickMatch: MatchView,
  readAfter: OralView,
  oralCloze: OralFillWordView,
  listeningRepeat: ListeningRepeatView,
  // Shows a notice only: it ignores its props and submits nothing.
  empty: () => (
    <Center>
      <Text style={regular(16, Palette.textDisabled)}>当前题型暂不支持</Text>
    </Center>
  ),
};

/** One question, in the view of its kind, between the header and the bottom inset. */
export function ExamCommonView(props: QuestionProps) {
  const context = useBuildContext();
  // The components are created once with the module, so the same type gives the same component on
  // each render and React keeps the question's state.
  const View = VIEWS[examTypeOf(props.data)];
  // The header is drawn over this space, so the padding is the notch plus the header's height.
  const top = UIUtil.getNotchTopPadding(context) + HEADER_HEIGHT;
  return (
    <Box color={Palette.white} padding={{ top, bottom: UIUtil.getNotchBottomPadding(context) }}>
      <View {...props} />
    </Box>
  );
}
