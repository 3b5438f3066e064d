/*
 * Lays out a single-choice question and leads it from the optional listening intro to its
 * submission. A subclass supplies the content and creates the selection, which initData stores
 * before the first build. Answers travel from the selection through the subclass's callback to
 * submit, while a refusal and the end of the time are submitted here as an empty, uncertain
 * answer. The stem's playbacks are counted, which starts the clock and locks the clip.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { whenAppInFront } from '@/infra/base';
import { VTImage } from '@/infra/widget/image/vt_image';
import { JsonRichText } from '@/infra/widget/text/json_rich_text';
import { latinBold, regular } from '@/infra/widget/text/text_styles';
import type { BilingualText } from '@/protocol/common';
import { Box, Center, SizedBox, Text, type TextStyle } from '@/toolkit';
import { AnswerArea, type ExamAnswerWidget } from '../answer/answer_area';
import type { SingleChoice } from '../answer/selections';
import { ExamColors, placeHeight } from '../exam_look';
import { StemAudio } from '../question/exam_audio';
import { ExamViewBaseState } from '../question/exam_view_base_state';
import { type Confirmation, Inset, QuestionLayout } from '../question/question_layout';
import { LISTEN_INTRO_MS, ListenIntro, takeListenIntro } from './listen_intro';

/**
 * Compared with playCount, so a playback that fails uses up one of the two as well.
 */
const MAX_PLAYS = 2;
const PICTURE_SIDE = 132;

export interface ChoiceContent extends SingleChoice {
  /** Undefined for no stem lines. */
  textStem: BilingualText | undefined;
  /** The stem's clip, or "". */
  vid: string;
  /** The stem's picture, or "". A stem with a clip does not show it. */
  pictureUrl: string;
}

/** The base of the single-choice questions: a stem with a clip or a picture, the options and the don't-know button. */
export abstract class ChoiceViewState<Selection extends ExamAnswerWidget> extends ExamViewBaseState {
  /**
   * Assigned in initData, hence the exclamation mark. It is created once and kept over rebuilds,
   * because it holds the verdict.
   */
  protected selection!: Selection;
  /** How often the stem's clip has completed or failed. */
  protected playCount = 0;
  /**
   * While true, build returns the intro alone. It is set in initData and cleared by the timer.
   */
  private _showIntro = false;

  /**
   * A getter that is read on each build and for each answer, so it should stay cheap and give the
   * same result for the same question.
   */
  protected abstract get content(): ChoiceContent;

  protected abstract createSelection(): Selection;

  protected get isListening(): boolean {
    return this.content.vid !== '';
  }

  /** Defined for a choice that takes a tap on the confirm button. */
  protected get confirmation(): Confirmation | undefined {
    return undefined;
  }

  protected override initData(): void {
    this.selection = this.createSelection();
    // The order matters: takeListenIntro records the intro as shown, so it may be called only
    // after the other two conditions hold. In front of them, a question without a clip would use
    // the intro up.
    this._showIntro = this.isListening && !this.widget.isCutDown && takeListenIntro();
    if (!this._showIntro) return;
    // The header's progress and clock are hidden for as long as the intro stands, and end brings
    // them back.
    this.hideStatus(true);
    const end = () => {
      this.hideStatus(false);
      this.setState(() => (this._showIntro = false));
    };
    // It is shown only once, so not while the app is in the background.
    void whenAppInFront().then(() => this.after(LISTEN_INTRO_MS, end));
  }

  /**
   * Running out of time counts as a refusal. A subclass can override this to submit a choice that
   * is already made.
   */
  protected cutDownEnd(): void {
    this._refuse();
  }

  private _refuse(): void {
    // No delay, as there is no result animation to wait for. The empty list and the true flag tell
    // a refusal from a wrong choice.
    this.submit(0, false, this.answerOf([], true));
  }

  /**
   * Wraps the single right index in a list, the form that getOptionAnswer takes, and passes the
   * chosen indexes on.
   */
  protected answerOf(indexes: number[], uncertainOption = false) {
    const { options, answerIndex } = this.content;
    return this.getOptionAnswer({ options, answer: [answerIndex] }, indexes, uncertainOption);
  }

  private _onPlayEnd(): void {
    this.setState(() => this.playCount++);
    // Counted first, because TapChoiceViewState ignores startCutDown for a spoken stem until
    // playCount is above 0. The test for exactly 1 keeps the second playback from starting the
    // clock again.
    if (this.playCount === 1) this.startCutDown();
  }

  build(): ReactNode {
    // The question isn't mounted behind the intro, so its clip can't start before the intro has
    // ended.
    if (this._showIntro) return <ListenIntro />;
    const { textStem, vid, pictureUrl } = this.content;
    // Read once, because it decides two things that belong together: the layout's confirm button,
    // and that the refusal is introduced only where there is no such button.
    const { confirmation } = this;
    return (
      <QuestionLayout confirmation={confirmation}>
        <SizedBox height={placeHeight(this.context)} />
        {vid && (
          <Box margin={{ bottom: 24 }}>
            <StemAudio
              vid={vid}
              start={!this.widget.isCutDown}
              onPlayEnd={() => this._onPlayEnd()}
              isLocked={this.playCount >= MAX_PLAYS}
              refusal="每段音频仅能播放2次"
            />
          </Box>
        )}
        {textStem && <ChoiceText stem={textStem} />}
        {!vid && pictureUrl && (
          <Center>
            <Box margin={{ top: 16 }} radius={12} clip>
              <VTImage url={pictureUrl} width={PICTURE_SIDE} height={PICTURE_SIDE} fit="cover" />
            </Box>
          </Center>
        )}
        <SizedBox height={vid || pictureUrl ? 24 : 48} />
        <AnswerArea
          answer={this.selection}
          isLocked={this.isSubmitted}
          streak={this.streak}
          onRefuse={() => this._refuse()}
          introducesRefusal={!confirmation}
        />
      </QuestionLayout>
    );
  }
}

/**
 * Shared by the rich and the plain form, so that a stem is cut and aligned alike in both.
 */
const LINES = { maxLines: 5, overflow: 'ellipsis', textAlign: 'center' } as const;

/**
 * Each language falls back on its own: the rich text is used if it isn't empty, otherwise the
 * plain one. Word look-up is switched off for the English line, while the Chinese line leaves it
 * unset.
 */
function ChoiceText({ stem }: { stem: BilingualText }) {
  const line = (rich: string, plain: string, style: TextStyle, lookUpWord?: boolean) =>
    rich ? (
      <JsonRichText jsonValue={rich} wholeStyle={style} lookUpWord={lookUpWord} position="bubble" {...LINES} />
    ) : (
      <Text style={style} {...LINES}>
        {plain}
      </Text>
    );
  return (
    <>
      <Inset>{line(stem.richEnglish, stem.english, latinBold(20, Palette.text), false)}</Inset>
      <Inset top={6}>{line(stem.richChinese, stem.chinese, regular(14, ExamColors.grey))}</Inset>
    </>
  );
}
