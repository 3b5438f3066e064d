/** The form behind the player's 反馈 button. The report goes out as an analytics event, not as a request. */
import { Palette } from '@/constants/palette';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { uuid } from '@/infra/util/uuid';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { VTImage } from '@/infra/widget/image/vt_image';
import { medium } from '@/infra/widget/text/text_styles';
import { type Activity, FeedbackSource, type UserLessonDetail } from '@/protocol/common';
import { type BuildContext, Center, Padding, Positioned, Text } from '@/toolkit';
import type { ActivityModel } from '../../data/activity_model';
import { AnchorAvatar } from '../avatars';
import { type FeedbackAnswer, FeedbackForm, FormCloseButton, FRAME_TOP } from './feedback_form';
import { feedbackOptionsLoader } from './feedback_options';

const loadOptions = feedbackOptionsLoader(FeedbackSource.FEEDBACK_ACTIVITY);
const promptStyle = medium(14, Palette.green);

export const ActivityFeedback = {
  /**
   * Opens the form if the server has options for the current activity and the learner is still there when they arrive.
   * Does not wait for it to close.
   */
  async show(context: BuildContext, model: ActivityModel): Promise<void> {
    const entry = model.currentActivity();
    if (!entry) return;
    const { activity } = entry;
    const lesson = model.data;
    const options = await loadOptions(context, activity);
    if (!options?.length || model.currentActivity() !== entry) return;
    void showKXModalBottomSheet(context, () => (
      <FeedbackForm
        options={options}
        otherText="其他"
        heading={
          <Padding padding={{ top: 52 }}>
            <Text style={promptStyle}>遇到任何问题，都可以告诉老师哦～</Text>
          </Padding>
        }
        ornaments={(close) => <Ornaments avatar={lesson.teacherIcon.url} close={close} />}
        chipWidth={() => Math.floor((UIUtil.getScreenSizeWidth() - 56) / 3)}
        onCommit={(answer) => report(answer, activity, lesson)}
      />
    ));
  },
};

function Ornaments({ avatar, close }: { avatar: string; close(): void }) {
  return (
    <>
      <Positioned left={0} right={0} top={0}>
        <Center>
          <AnchorAvatar imageUrl={avatar} borderWidth={4} />
        </Center>
      </Positioned>
      <Positioned left={16} top={FRAME_TOP + 32}>
        <VTImage.asset url="assets/images/message/message_feedback_quotation_mark.png" width={16} height={12} />
      </Positioned>
      <Positioned right={4} top={FRAME_TOP + 4}>
        <FormCloseButton icon="assets/images/message/message_dialog_close.png" size={24} onTap={close} />
      </Positioned>
    </>
  );
}

function report({ options, comment }: FeedbackAnswer, activity: Activity, lesson: UserLessonDetail): void {
  const content = JSON.stringify({
    feedbackType: 1,
    requestId: uuid(),
    activityFeedback: {
      lessonId: lesson.id.id,
      lessonType: lesson.id.type,
      activityId: activity.id,
      activityType: activity.type,
      exerciseType: activity.exerciseActivity.exercise.exerciseType,
      selectedOpts: options.map(({ optionId, feedback }) => ({ optionId: String(optionId), feedback })),
      userComment: comment ?? null,
    },
  });
  void TallyoUtil.onEventV3('click', { target: 'feedback', content });
}
