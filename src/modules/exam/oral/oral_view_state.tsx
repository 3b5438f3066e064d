/*
 * Runs one spoken question from intro to verdict, leaving its rows and the text to score to the
 * subclasses. On the first spoken question of an exam, an intro replaces the question and holds
 * back the clock until it is done. The learner then records, the score goes out through the base's
 * `submit`, and the same result shows the verdict while the feedback plays. Running out of time or
 * skipping submits too, but leaves no result to show.
 */
import type { ReactNode } from 'react';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { audioAnswerOf, type OralResult } from '@/modules/activity/recording';
import { AudioAnswer, type ChivoxSpecialWord, LevelTestAnswerType } from '@/protocol/common';
import { Box, Column, Expanded, Positioned, RichText, ScrollView, Stack, Text } from '@/toolkit';
import { ExamColors, SIDE_MARGIN } from '../exam_look';
import { StemAudio } from '../question/exam_audio';
import { ExamViewBaseState } from '../question/exam_view_base_state';
import { bannerSize, GradingGreatAnimation } from '../question/grading_great_animation';
import { Inset } from '../question/question_layout';
import { ExamRecordBottom } from './exam_record_bottom';
import { OralIntro } from './oral_intro';

const SKIP_DELAY_MS = 1000;

export interface OralContent {
  /** What the recording is scored against. */
  originEn: string;
  hasChivoxSpecialWords: boolean;
  specialWords: readonly ChivoxSpecialWord[];
}

/** The base of the spoken questions: the intro before a page's first one, then one scored recording. */
export abstract class OralViewState extends ExamViewBaseState {
  /** How long the verdict stays on screen. */
  protected abstract readonly feedbackMs: number;
  /**
   * Set only by a score that comes before anything was submitted. After a timeout it stays
   * undefined, so the recording bar gets no verdict rather than a wrong one.
   */
  protected oralResult?: OralResult;
  private _showIntro = false;
  /** From the first tap on the record button on, the model audio stays off. */
  private _hasRecorded = false;

  protected abstract get content(): OralContent;

  /** The rows above the banner and the recording bar. */
  protected abstract buildQuestion(): ReactNode;

  protected override initData(): void {
    const { exam } = this;
    if (!exam || exam.hasShowOralIntro) return;
    exam.hasShowOralIntro = true;
    this._setIntro(true);
    // If the view goes away with the intro still up, the exam's flag must not stay set.
    this.own(() => this._showIntro && this._setIntro(false));
  }

  protected override startCutDown(): void {
    // The base calls this from its own timer, perhaps while the intro is up. That call is dropped,
    // and `_onIntroDone` makes it again once the flag is down.
    if (!this._showIntro) super.startCutDown();
  }

  protected cutDownEnd(): void {
    // An empty recording counts as wrong, with no feedback delay and, as no banner delay is given,
    // no banner.
    this.submit(0, false, this.getAnswer({ audioAnswer: new AudioAnswer() }));
  }

  private _setIntro(isShown: boolean): void {
    this._showIntro = isShown;
    this.exam!.showOralIntro = isShown;
    // When called from `initData`, this only records the wish, which the base applies after the
    // build.
    this.hideStatus(isShown);
  }

  private _onIntroDone(): void {
    if (this.isSubmitted) return;
    this.setState(() => this._setIntro(false));
    this.startCutDown();
  }

  private _exitOralAndGoToResultDirectly(): void {
    // Set before submitting, because the run takes over within `submit` and sends this status with
    // its placement requests.
    this.exam!.run.answerStatus = LevelTestAnswerType.LEVEL_TEST_SKIP_ORAL;
    this.submit(SKIP_DELAY_MS, false, []);
  }

  private _onScored(result: OralResult): void {
    // A score can arrive after the time ran out. Storing it would show a verdict on a question
    // already handed in with an empty recording.
    if (this.isSubmitted) return;
    this.oralResult = result;
    const audioAnswer = audioAnswerOf({ ...result, keyWords: [], specialWords: [] });
    // The banner is due at once (0), while `feedbackMs` holds back the next question.
    this.submit(this.feedbackMs, result.isCorrect, this.getAnswer({ audioAnswer }), 0);
  }

  build(): ReactNode {
    if (this._showIntro) {
      const maySkip = this.exam?.abEnableDefineTest && this.exam.showOralIntroSkip;
      return (
        <OralIntro
          onDone={() => this._onIntroDone()}
          onSkip={maySkip ? () => this._exitOralAndGoToResultDirectly() : undefined}
        />
      );
    }
    const { originEn, hasChivoxSpecialWords, specialWords } = this.content;
    return (
      <Column cross="stretch">
        <Expanded>
          <ScrollView clamping>
            <Column mainSize="min" cross="stretch">
              {this.buildQuestion()}
              <Box height={96}>
                <Stack fit="expand">
                  {this.streak && (
                    <Positioned right={SIDE_MARGIN} top={16} {...bannerSize(this.streak)}>
                      <GradingGreatAnimation {...this.streak} />
                    </Positioned>
                  )}
                </Stack>
              </Box>
            </Column>
          </ScrollView>
        </Expanded>
        <ExamRecordBottom
          recordParams={{ originEn, hasChivoxSpecialWords, specialWords, keyWords: [] }}
          verdict={this.oralResult?.isCorrect}
          onRecordTap={() => this.setState(() => (this._hasRecorded = true))}
          onOralEngineResultReturn={(result) => this._onScored(result)}
        />
      </Column>
    );
  }

  protected buildInstruction(text: string, top: number): ReactNode {
    return (
      <Inset top={top}>
        <Text style={medium(18, ExamColors.ink)} textAlign="center">
          {text}
        </Text>
      </Inset>
    );
  }

  protected buildAudio(vid: string): ReactNode {
    if (!vid) return null;
    // Locking also turns `start` off, which stops a clip that is playing. The toast exists only
    // while locked, so a tap during the count-down gets none.
    const isLocked = this._hasRecorded;
    const refusal = isLocked ? '正在录音不能重听哦~' : undefined;
    return (
      <Inset top={32}>
        <StemAudio vid={vid} start={!isLocked && !this.widget.isCutDown} isLocked={isLocked} refusal={refusal} />
      </Inset>
    );
  }

  /** The sentence coloured word by word, once it has been scored. */
  protected buildScoredSentence(): ReactNode {
    // Undefined before the score, so a caller can fall back with `??`.
    return this.oralResult && <RichText text={this.oralResult.textSpan} textAlign="center" />;
  }

  protected buildChinese(text: string): ReactNode {
    return (
      <Inset top={12}>
        <Text style={regular(14, ExamColors.grey)} textAlign="center">
          {text}
        </Text>
      </Inset>
    );
  }
}
