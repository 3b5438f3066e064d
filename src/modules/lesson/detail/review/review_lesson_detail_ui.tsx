/** The dark preview of a review lesson: how the mastery of its knowledge points has changed, and one button. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTStatusBarModeState } from '@/infra/base';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { VTButton } from '@/infra/widget/vt_button';
import { StudyType } from '@/modules/activity/saved_progress';
import { IMLessonType, type RespOfGetLessonDetail } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  Column,
  MediaInfo,
  Picture,
  Positioned,
  ScrollController,
  ScrollView,
  Stack,
  State,
  Text,
  view,
  withOpacity,
} from '@/toolkit';
import { DetailAppBar, DetailBottomBar, type ScrollingAppBarProps } from '../detail_bars';
import type { LessonDetailActions } from '../lesson_detail_normal_model';
import { lessonTitleStyle } from '../lesson_detail_ui';
import { AILessonTag } from './ai_lesson_tag';
import { ReviewLessonDetailCard } from './review_lesson_detail_card';
import { REVIEW_PAGE_COLOR, reviewHeaderHeight } from './review_look';

const DEFAULT_COST_SEC = 600;

export interface ReviewLessonDetailUIProps {
  response: RespOfGetLessonDetail;
  /** The robot's text. */
  message: string;
  actions: LessonDetailActions;
}

class ReviewLessonDetailUIState extends State<ReviewLessonDetailUIProps> {
  private readonly _controller = this.own(new ScrollController());

  build(context: BuildContext) {
    const { response, message, actions } = this.widget;
    const { lesson, recommendLessons } = response;
    const canSwitch = recommendLessons.length > 0 && !lesson.isPreAdvanceTestReview;
    const hasProgress = lesson.studyProgressId > 0n;
    return (
      <Box color={REVIEW_PAGE_COLOR}>
        <Stack fit="expand">
          <ScrollView controller={this._controller} clamping>
            <Column mainSize="min" cross="stretch">
              {this._header(MediaInfo.of(context).size.width)}
              <ReviewLessonDetailCard lesson={lesson} message={message} />
            </Column>
          </ScrollView>
          <ReviewLessonDetailAppbar
            title={lesson.title}
            controller={this._controller}
            onSwitchLesson={canSwitch ? actions.onSwitchLessonTap : undefined}
          />
          <DetailBottomBar color={REVIEW_PAGE_COLOR} lineColor={withOpacity(Palette.white, 0.05)}>
            <VTButton data={hasProgress ? '继续复习' : '开始复习'} onTap={() => this._study(hasProgress)} />
          </DetailBottomBar>
        </Stack>
      </Box>
    );
  }

  private _header(width: number): ReactNode {
    const { title, modules } = this.widget.response.lesson;
    return (
      <Stack>
        <Picture
          src="assets/images/lesson/review_lesson_ground.png"
          width={width}
          height={reviewHeaderHeight(width)}
          fit="cover"
        />
        <Positioned left={16} right={16} bottom={24}>
          <Column mainSize="min" cross="start" gap={19}>
            <AILessonTag time={modules[0]?.predictCostSec ?? DEFAULT_COST_SEC} />
            <Text style={lessonTitleStyle} maxLines={1} overflow="ellipsis">
              {title}
            </Text>
          </Column>
        </Positioned>
      </Stack>
    );
  }

  private _study(hasProgress: boolean): void {
    const { response, actions } = this.widget;
    if (response.lesson.id.type === IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW) {
      void TallyoUtil.onEventV3('click', { content: 'begin_review', position: 'review_lesson_preview' });
    }
    actions.gotoStudyInterceptor(hasProgress ? StudyType.continueStudy : StudyType.startStudy);
  }
}

export const ReviewLessonDetailUI = view(ReviewLessonDetailUIState);

class ReviewLessonDetailAppbarState extends VTStatusBarModeState<ScrollingAppBarProps> {
  override initState() {
    super.initState();
    this.own(this.widget.controller.listen(() => this.setState()));
  }

  build() {
    return (
      <DetailAppBar
        {...this.widget}
        background={REVIEW_PAGE_COLOR}
        titleColor={Palette.white}
        lineColor={REVIEW_PAGE_COLOR}
        iconColor={Palette.white}
        pillColor={withOpacity(0xff918ca5, 0.1)}
      />
    );
  }
}

const ReviewLessonDetailAppbar = view(ReviewLessonDetailAppbarState);
