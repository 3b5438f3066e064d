import type { ReactNode } from 'react';
import type { StateClass } from '@/infra/base/state_class';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { isNewLesson } from '@/modules/lesson/lesson_entry';
import { Activity, type AiTip, UserLessonDetail } from '@/protocol/common';
import { Padding, SizedBox } from '@/toolkit';
import { ActivityInheritedMixin } from '../../activity_inherited';
import { activityType } from '../../monitor/activity_log';
import { TextAudio } from '../../widget/audio_bubbles';
import { MessageCell } from '../../widget/message/message_cell';
import { MessageModel } from '../../widget/message/message_model';
import { TeacherSide } from '../chat_sides';
import type { OralResult } from '../oral_result';
import { PhonemeCorrectCell, WordCorrectCell } from './tip_cells';
import { verdictOf } from './verdict';

interface CorrectPhoneOptions {
  /** Shown beside the avatar. */
  aiTip?: AiTip;
  isSpeakWithFill?: boolean;
}

/** Builds the teacher's cells about a scored recording. Each call sends the cell's analytics: call once per result. */
export function OralResultMixin<B extends StateClass>(Base: B) {
  abstract class OralResultState extends ActivityInheritedMixin(Base) {
    private _lastScore?: number;
    private _hasShowSeveralCorrect = false;

    /** Empty outside a lesson. */
    get lesson(): UserLessonDetail {
      return this.activityInherited?.data ?? new UserLessonDetail();
    }

    private get _activity(): Activity {
      return this.activityInherited?.currentActivity.activity ?? new Activity();
    }

    teacherAvatarCell(aiTip: AiTip | undefined): ReactNode {
      const { teacherIcon, id } = this.lesson;
      return (
        <Padding padding={{ top: 24 }}>
          <MessageCell model={MessageModel.avatarText(teacherIcon.url, id.type, aiTip, { horizontalEdge: 0 })} />
        </Padding>
      );
    }

    /**
     * The teacher's avatar line (in the dialogue, only a gap) and the praise or advice. Submit the answer first: the
     * praise shows the lesson's streak including it.
     */
    correctPhoneCells(result: OralResult, { aiTip, isSpeakWithFill }: CorrectPhoneOptions): ReactNode[] {
      const lead = isSpeakWithFill ? <SizedBox height={12} /> : this.teacherAvatarCell(aiTip);
      return [lead, this._verdictCell(result)];
    }

    private _verdictCell(result: OralResult): ReactNode {
      const verdict = verdictOf(result, this._lastScore);
      this._lastScore = result.score;
      if (verdict.kind === 'encourageCorrect' || verdict.kind === 'encourageWrong') {
        void TallyoUtil.onEventV3('show', { content: 'inspire_IM', ...this._activityParams() });
      }
      switch (verdict.kind) {
        case 'correct':
          return praise(
            MessageModel.severalCorrect({ count: this._takeStreak(), score: String(result.score), horizontalEdge: 0 }),
          );
        case 'encourageCorrect':
          return praise(MessageModel.answerScore({ text: verdict.text, isOralQuestion: true, horizontalEdge: 0 }));
        case 'wrong':
        case 'encourageWrong':
          return (
            <TeacherSide top={12}>
              <TextAudio text={verdict.text} />
            </TeacherSide>
          );
      }
    }

    /** The word tips, else the phoneme tips, else `null`. */
    wordPhonemeCorrectCell({ phoneResult }: OralResult, { isSpeakWithFill = false } = {}): ReactNode {
      const { wordTips, singleWordTip } = phoneResult;
      const count = wordTips.length || singleWordTip.phonemeTips.length;
      if (count === 0) return null;
      const type = wordTips.length > 0 ? 'word' : 'phone';
      const { lesson } = this;
      void TallyoUtil.onEventV3('show', {
        content: 'oral_help',
        lesson_id: lesson.id.id,
        lesson_name: lesson.title,
        study_progress_id: String(lesson.studyProgressId),
        is_new: isNewLesson(lesson) ? '1' : '0',
        lesson_type: 'standard_lesson',
        ...this._activityParams(),
        word_cnt: String(count),
        type,
      });
      const onSpeakerTap = () => {
        const exercise_id = String(this._activity.exerciseActivity.exercise.exerciseId);
        void TallyoUtil.onEventV3('click', { lesson_id: lesson.id.id, exercise_id, type, content: 'play_word_voice' });
      };
      const props = { isSpeakWithFill, onSpeakerTap };
      return (
        <TeacherSide>
          {type === 'word' ? (
            <WordCorrectCell tips={wordTips} {...props} />
          ) : (
            <PhonemeCorrectCell tip={singleWordTip} {...props} />
          )}
        </TeacherSide>
      );
    }

    /** Only a page's first praise shows the streak; an extra try doesn't lengthen it. */
    private _takeStreak(): number {
      if (this._hasShowSeveralCorrect) return 0;
      this._hasShowSeveralCorrect = true;
      return this.activityInherited?.model.continuousCorrectNum ?? 0;
    }

    private _activityParams() {
      return { activity_id: this._activity.id, activity_type: activityType(this._activity) };
    }
  }
  return OralResultState;
}

function praise(model: MessageModel): ReactNode {
  return (
    <Padding padding={{ top: 12 }}>
      <MessageCell model={model} />
    </Padding>
  );
}
