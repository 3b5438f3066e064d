/** The choices of the three feedback forms. */
import { FeedbackOption, FeedbackSource, RespOfGetFeedbackOptions } from '@/protocol/common';
import type { Answers } from '../operations';

/**
 * Partial, so a source without a form is allowed; `GetFeedbackOptions` answers it with an empty
 * list.
 */
const choices: Partial<Record<FeedbackSource, [label: string, explanation?: string][]>> = {
  [FeedbackSource.FEEDBACK_ACTIVITY]: [['内容有错误'], ['音画有问题'], ['太难了'], ['太简单了']],
  [FeedbackSource.FEEDBACK_APP]: [
    ['功能异常', '闪退、卡顿，或某个功能无法使用'],
    ['课程内容', '题目、翻译或发音有错误'],
    ['产品建议', '希望增加或改进的功能'],
    ['其他问题'],
  ],
  // The app gives the last choice a text field.
  [FeedbackSource.FEEDBACK_EXIT_LESSON]: [['临时有事'], ['太难了'], ['太简单了'], ['不便开口'], ['不感兴趣'], ['其他']],
};

export const feedback: Answers = {
  GetFeedbackOptions({ source }) {
    // The id joins the form and the place from 1: source 2 would give 201, 202 and so on. Ids of
    // different forms stay apart while a form has fewer than 100 choices.
    const options = (choices[source] ?? []).map(([feedback, feedbackText], at) => {
      return FeedbackOption.from({ optionId: BigInt(source * 100 + at + 1), feedback, feedbackText });
    });
    return RespOfGetFeedbackOptions.from({ errNo: 0, source, options });
  },
};
