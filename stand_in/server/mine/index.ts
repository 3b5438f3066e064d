/** The mine tab's entries and the app's settings on the server. */
import {
  CRMMemberGroupStatus,
  Entrance,
  GroupMentorType,
  IMLessonType,
  LessonID,
  PreviewLesson,
  RespOfGetMyTabInfo,
  RespOfInitSettings,
  StudyGroupEntrance,
  UserLessonPreview,
} from '@/protocol/common';
import { profile } from '../account';
import { pageRoute, pageUrl } from '../addresses';
import type { Answers } from '../operations';

export const answers: Answers = {
  InitSettings: () => RespOfInitSettings.from({ errNo: 0, appPass: false, appFeedbackUrl: pageUrl('service') }),

  GetMyTabInfo: (_, user) =>
    RespOfGetMyTabInfo.from({
      errNo: 0,
      userInfo: profile(user),
      hasWxGroup: true,
      showCampEntry: true,
      scholarshipSchema: pageRoute('scholarship', { title: '我的奖学金' }),
      studyPlanSchema: '//make_plan',
      internalMessageSchema: pageRoute('messages', { title: '消息中心' }),
      studyTeamEntrance: Entrance.from({
        descText: '三人成团，一起打卡',
        schemaUrl: pageRoute('study-team', { title: '组队打卡' }),
      }),
      studyGroupEntrance: StudyGroupEntrance.from({
        wxGroupSchema: pageRoute('add-group', { title: '学习群' }),
        mentorType: GroupMentorType.MENTOR_TYPE_CAMP,
        groupStatus: CRMMemberGroupStatus.MEMBER_GROUP_STATUS_INIT,
      }),
      userLessonPreview: UserLessonPreview.from({
        isPreviewUser: true,
        previewLessons: [previewLesson('1001', '第一课 你好'), previewLesson('1002', '第二课 点咖啡')],
      }),
    }),
};

function previewLesson(id: string, title: string): PreviewLesson {
  return PreviewLesson.from({ lessonId: LessonID.from({ id, type: IMLessonType.LESSON_TYPE_MAIN }), title });
}
