import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import type { RecordingPhase } from '@/infra/oral/recording_flow';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Center, Padding, Picture, Positioned, Row, SizedBox, Stack, Text, Visibility, view } from '@/toolkit';
import { ExerciseAudioPlayer } from '../../video/exercise_audio_player';
import { DelayFutureStack } from '../delay_future_stack';
import { OralEngineState } from '../oral_engine_state';
import type { OralResult } from '../oral_result';
import { RecordButton, RecordRipple } from '../record/record_button';
import type { IndexNotifier } from './index_notifier';
import type { WordRecordNotifier } from './word_record_notifier';

export const WORD_RECORD_BAR_HEIGHT = 104;
const VERDICT_MS = 2000;
/** A passed word keeps its verdict while its row closes. */
const PASSED_VERDICT_MS = 2500;
const SIDE_BUTTON_SIZE = 56;

interface Props {
  index: number;
  words: WordRecordNotifier;
  indexes: IndexNotifier;
}

/** Plays and records one word, shows the verdict, and moves on to the next word once this one has passed. */
class WordRecordBarState extends OralEngineState<Props> {
  private _showResult = false;
  private readonly _pendingMove = this.own(new DelayFutureStack());

  private get _item() {
    return this.widget.words.items[this.widget.index];
  }

  override initState() {
    super.initState();
    this.handleSource(this._item.tip.word);
    this.initOralCallback((result) => this._onOralEngineResultReturn(result));
    // The row can close between the tap and the start of the recording.
    this.own(() => this._releaseRows());
  }

  override didUpdateWidget() {
    if (this.widget.indexes.index !== this.widget.index) this._pendingMove.cancel();
  }

  build() {
    return (
      <SizedBox width={Infinity} height={WORD_RECORD_BAR_HEIGHT}>
        {this._showResult ? <Verdict passed={!!this._item.isCorrect} /> : this._controls()}
      </SizedBox>
    );
  }

  protected override onPhaseChanged(phase: RecordingPhase, previous: RecordingPhase): void {
    super.onPhaseChanged(phase, previous);
    if (phase === 'idle') this._releaseRows();
    if (phase !== 'recording') return;
    this.widget.indexes.elusiveIndex = this.widget.index;
    logClick('record_voice');
  }

  private _controls(): ReactNode {
    return (
      <Stack fit="expand">
        <Positioned left={0} right={0} bottom={34}>
          {this.isRecording ? (
            <RecordRipple onTap={() => this.onStopRecord()} textColor={Palette.textHint} />
          ) : (
            <Visibility visible={!this.isRecordLoading}>{this._buttons()}</Visibility>
          )}
        </Positioned>
        {this.isRecordLoading && <LoadingBar initialShow />}
      </Stack>
    );
  }

  private _buttons(): ReactNode {
    const { index, indexes } = this.widget;
    const isLatest = index === indexes.length - 1;
    return (
      <Padding padding={{ horizontal: 35 }}>
        <Row main="spaceBetween">
          <HornPlay
            vid={this._item.tip.audio.vid}
            onTap={() => {
              this._item.isPlayed = true;
              logClick('word_voice');
            }}
            builder={(isPlaying) => (
              <CircularFrame>
                <FlareView.hornBlack isPlaying={isPlaying} />
              </CircularFrame>
            )}
          />
          <RecordButton onTap={() => this.onRecordTab()} buttonWidth={64} />
          {isLatest ? (
            <SizedBox width={SIDE_BUTTON_SIZE} />
          ) : (
            <VTGestureDetector semanticsLabel="下一个单词" onTap={() => indexes.index === index && indexes.goNext()}>
              <CircularFrame>
                <Picture src="assets/images/ic_oral_next.png" width={24} height={24} />
              </CircularFrame>
            </VTGestureDetector>
          )}
        </Row>
      </Padding>
    );
  }

  private _onOralEngineResultReturn({ isCorrect }: OralResult): void {
    const { index, words, indexes } = this.widget;
    words.update(index, isCorrect);
    ExerciseAudioPlayer.playAnswer(isCorrect, this.context);
    this._setShowResult(true);
    this.after(isCorrect ? PASSED_VERDICT_MS : VERDICT_MS, () => this._setShowResult(false));
    if (isCorrect) this._pendingMove.addDelayTask(VERDICT_MS, () => indexes.goNext());
  }

  private _setShowResult(show: boolean): void {
    this._showResult = show;
    this.setState();
  }

  private _releaseRows(): void {
    const { index, indexes } = this.widget;
    if (indexes.elusiveIndex === index) indexes.elusiveIndex = undefined;
  }
}

export const WordRecordBar = view(WordRecordBarState);

function logClick(content: string): void {
  void TallyoUtil.onEventV3('click', { content, type: 'word' });
}

function CircularFrame({ children }: { children: ReactNode }) {
  return (
    <Box
      width={SIDE_BUTTON_SIZE}
      height={SIDE_BUTTON_SIZE}
      shape="circle"
      color={Palette.white}
      border={{ color: Palette.background }}
      alignment="center"
    >
      {children}
    </Box>
  );
}

const PASSED = { path: 'assets/flare/correct1.flr', name: 'correct-one', text: '非常棒', color: Palette.green };
const FAILED = {
  path: 'assets/flare/correct-wrong-video.flr',
  name: 'correct-wrong',
  text: '还差一点',
  color: Palette.red,
};

function Verdict({ passed }: { passed: boolean }) {
  const { path, name, text, color } = passed ? PASSED : FAILED;
  return (
    <Stack fit="expand">
      <Positioned left={0} right={0} top={-21}>
        <Center>
          <FlareView path={path} name={name} width={96} height={96} />
        </Center>
      </Positioned>
      <Positioned left={0} right={0} bottom={20}>
        <Text textAlign="center" style={medium(12, color)}>
          {text}
        </Text>
      </Positioned>
    </Stack>
  );
}
