/** Asks a learner who leaves a lesson early for the reason, once per installation. */
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { SpUtil } from '@/infra/util/sp_util';
import { UIUtil } from '@/infra/util/ui_util';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { medium } from '@/infra/widget/text/text_styles';
import { debugPrint } from '@/platform';
import { type Activity, FeedbackSource, type UserLessonDetail } from '@/protocol/common';
import { Box, type BuildContext, Hairline, Positioned, Text } from '@/toolkit';
import { type FeedbackAnswer, FeedbackForm, FormCloseButton, FRAME_TOP } from './feedback_form';
import { feedbackOptionsLoader } from './feedback_options';

const TITLE_HEIGHT = 56;
const LOADING_LIMIT_MS = 3000;
const loadOptions = feedbackOptionsLoader(FeedbackSource.FEEDBACK_EXIT_LESSON, LOADING_LIMIT_MS);
const titleStyle = medium(16);

export const ActivityLearnNextTimeFeedback = {
  /** Resolves when the form has closed, or at once without one. Never rejects: the player waits for it to leave. */
  async show(context: BuildContext, activity: Activity | undefined, lesson: UserLessonDetail): Promise<void> {
    if (!activity || !(await takeOffer().catch(debugPrint))) return;
    const options = await loadOptions(context, activity);
    const other = options?.at(-1);
    if (!options || !other) return;
    const params = {
      page_name: 'lesson',
      content: 'detain_feedback',
      lesson_id: lesson.id.id,
      activity_id: activity.id,
    };
    void TallyoUtil.onEventV3('show', params);
    await showKXModalBottomSheet(context, () => (
      <FeedbackForm
        options={options.slice(0, -1)}
        otherText={other.feedback}
        heading={
          <Box height={TITLE_HEIGHT} alignment="center">
            <Text style={titleStyle}>为什么现在不学了呢？</Text>
          </Box>
        }
        ornaments={(close) => <Ornaments close={close} />}
        chipWidth={chipWidth}
        centersChips
        onCommit={(answer) => {
          const text = answerText(answer);
          debugPrint(`learnNextTimeFeedback:${text}`);
          void TallyoUtil.onEventV3('click', { ...params, feedback_answer: text });
        }}
      />
    ));
  },
};

/** True only the first time. The offer is used up even if the options then fail to load. */
async function takeOffer(): Promise<boolean> {
  const sp = await SpUtil.getInstance();
  if (!sp.getBool(SpKeys.firstTimeShowDetentionDialog, true)) return false;
  sp.putBool(SpKeys.firstTimeShowDetentionDialog, false).catch(debugPrint);
  return true;
}

/** Half a row for a long label, a third for a short one. */
function chipWidth(label: string): number {
  const screenWidth = UIUtil.getScreenSizeWidth();
  return label.length > 4 ? (screenWidth - 48) / 2 : (screenWidth - 64) / 3;
}

function answerText({ options, comment = '' }: FeedbackAnswer): string {
  return `${options.map(({ optionId }) => `${optionId};`).join('')}${comment}`.replace(/;$/, '');
}

function Ornaments({ close }: { close(): void }) {
  return (
    <>
      <Positioned left={0} right={0} top={FRAME_TOP + TITLE_HEIGHT - 1}>
        <Hairline color={Palette.background} />
      </Positioned>
      <Positioned right={6} top={FRAME_TOP + 5}>
        <FormCloseButton icon="assets/images/appbar/back_close_black.png" size={18} onTap={close} />
      </Positioned>
    </>
  );
}
