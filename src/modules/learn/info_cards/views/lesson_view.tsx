/** The card of a lesson or review. */
import type { ReactNode } from 'react';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { navigatorToLessonDetail } from '@/modules/lesson/lesson_entry';
import { IMLessonType } from '@/protocol/common';
import { Box, type BuildContext, Column, Padding } from '@/toolkit';
import {
  type CardViewProps,
  HOME_CARD,
  ifLoggedIn,
  openFromCard,
  openGradingTest,
  openLessonDetail,
  studyLesson,
} from '../card_actions';
import type { LearnInfoLesson } from '../card_info';
import { logFirstLessonClick, logLevelTestNoticeClick, logStudyClick } from '../card_log';
import { LearnInfoComponentsButtons, LearnInfoFirstLessonAniButton } from './components/buttons';
import {
  LearnInfoComponentsDesc,
  LearnInfoComponentsHeader,
  LearnInfoComponentsNoticeHeader,
} from './components/headers';

const REVIEW_BACKGROUND = { src: 'assets/images/learn/home_card_ai_background.png', fit: 'fill' } as const;

export function LearnInfoLessonView({ data, context }: CardViewProps<LearnInfoLesson>) {
  const { card, levelTestNotice, isAIReview } = data;
  const content = (
    <Column mainSize="min" cross="stretch">
      <LearnInfoComponentsHeader
        text={levelTestNotice?.lessonTitle ?? card.title}
        isAIReview={isAIReview}
        duration={card.predictCostSec}
        lessonCoordinate={data.lessonCoordinate}
      />
      <LearnInfoComponentsDesc text={levelTestNotice?.lessonDesc ?? card.description} />
      {buttons(context, data)}
    </Column>
  );
  if (isAIReview) {
    return (
      <Box margin={1} padding={{ horizontal: 15, vertical: 19 }} radius={16} picture={REVIEW_BACKGROUND}>
        {content}
      </Box>
    );
  }
  return (
    <Column mainSize="min" cross="stretch">
      {noticeHeader(data)}
      <Padding padding={{ horizontal: 16, vertical: 20 }}>{content}</Padding>
    </Column>
  );
}

function noticeHeader({ card, vipInfo, levelTestNotice: notice }: LearnInfoLesson): ReactNode {
  if (!card.isFirstLesson) return null;
  if (!vipInfo.isFromAd) return <LearnInfoComponentsNoticeHeader title={card.cardUpperNotice} />;
  return notice && <LearnInfoComponentsNoticeHeader title={notice.title} desc={notice.desc} />;
}

function buttons(context: BuildContext, data: LearnInfoLesson): ReactNode {
  const { card, specialBtn, isFirstLessonAndNotFromAd } = data;
  if (specialBtn) {
    return <LearnInfoComponentsButtons text={specialBtn.text} onTap={() => openFromCard(context, specialBtn.schema)} />;
  }
  if (data.levelTestNotice && !isFirstLessonAndNotFromAd) return levelTestNoticeButtons(context, data);
  if (card.showLessonProfile) return lessonProfileButtons(context, data);
  if (isFirstLessonAndNotFromAd && !data.hasUnFinishInfo) return firstLessonAniButton(context, data);
  return normalButton(context, data);
}

function levelTestNoticeButtons(context: BuildContext, data: LearnInfoLesson): ReactNode {
  const test = () => {
    ifLoggedIn(context, () => openGradingTest(context));
    logLevelTestNoticeClick(data, 'go_test_match');
  };
  const study = () => {
    openLessonDetail(context, data);
    logLevelTestNoticeClick(data, 'study_in_match');
  };
  const secondary = { text: '开始学习', onTap: study };
  return <LearnInfoComponentsButtons text="去做测试" enable={data.enable} onTap={test} secondary={secondary} />;
}

function lessonProfileButtons(context: BuildContext, data: LearnInfoLesson): ReactNode {
  const study = () => {
    studyLesson(context, data);
    logStudyClick(data);
  };
  const openProfile = () => openFromCard(context, '//lesson_profile', { lesson_id: data.card.lessonId });
  const secondary = { text: '查看讲义', onTap: () => ifLoggedIn(context, openProfile) };
  return <LearnInfoComponentsButtons text={studyText(data)} enable={data.enable} onTap={study} secondary={secondary} />;
}

function firstLessonAniButton(context: BuildContext, data: LearnInfoLesson): ReactNode {
  const { toast, lessonId } = data.card;
  const study = () => {
    if (toast) ToastUtil.showShortToast(toast);
    // The router asks for the login, and then opens this very lesson.
    else void navigatorToLessonDetail(context, lessonId, HOME_CARD);
    logFirstLessonClick(data, 'study_in_match');
  };
  return <LearnInfoFirstLessonAniButton text="开始学习" enable={data.enable} onTap={study} />;
}

function normalButton(context: BuildContext, data: LearnInfoLesson): ReactNode {
  const study = () => {
    studyLesson(context, data);
    if (data.isFirstLessonAndNotFromAd) logFirstLessonClick(data, 'study_in_match');
    else logStudyClick(data);
  };
  return <LearnInfoComponentsButtons text={studyText(data)} enable={data.enable} onTap={study} />;
}

function studyText({ card, hasUnFinishInfo, unFinishInfo }: LearnInfoLesson): string {
  if (card.lessonId.type !== IMLessonType.LESSON_TYPE_MAIN) return hasUnFinishInfo ? '继续复习' : '开始复习';
  return hasUnFinishInfo ? `继续${unFinishInfo}` : '开始学习';
}
