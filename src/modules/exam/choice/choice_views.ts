import { view } from '@/toolkit';
import { AudioSelection, PictureSelection, TextSelection } from '../answer/selections';
import type { Confirmation } from '../question/question_layout';
import { type ChoiceContent, ChoiceViewState } from './choice_view_state';

/** How long each kind stays on screen after its result animation. */
const TEXT_REST_MS = 600;
const PICTURE_REST_MS = 1600;
const AUDIO_REST_MS = 1000;

/** A choice that is answered by a tap. If its stem is spoken, the time runs from the end of the first playback. */
abstract class TapChoiceViewState extends ChoiceViewState<TextSelection | PictureSelection> {
  protected override startCutDown(): void {
    if (!this.isListening || this.playCount > 0) super.startCutDown();
  }

  protected answerCallback(restMs: number) {
    return (delayMs: number, isRight: boolean, indexes: number[]) =>
      this.submit(delayMs + restMs, isRight, this.answerOf(indexes), 0);
  }
}

class TextChoiceViewState extends TapChoiceViewState {
  protected get content(): ChoiceContent {
    const { options, answerIndex, textStem, audioSetm, imageStem } = this.exercise.singleTextChoice;
    return { options, answerIndex, textStem, vid: audioSetm.vid, pictureUrl: imageStem.url };
  }

  protected createSelection() {
    return new TextSelection(this.widget.data.exerciseActivity, this.content, this.answerCallback(TEXT_REST_MS));
  }
}

class PicChoiceViewState extends TapChoiceViewState {
  protected get content(): ChoiceContent {
    const { options, answerIndex, textStem, audioSetm } = this.exercise.singleImageChoice;
    const showsText = !audioSetm.vid || textStem.english || textStem.richEnglish;
    return { options, answerIndex, textStem: showsText ? textStem : undefined, vid: audioSetm.vid, pictureUrl: '' };
  }

  protected createSelection() {
    return new PictureSelection(this.widget.data.exerciseActivity, this.content, this.answerCallback(PICTURE_REST_MS));
  }
}

/** Playing an option selects it. The time runs at once, and starts again when a spoken stem has played. */
class AudioChoiceState extends ChoiceViewState<AudioSelection> {
  private _isComplete = false;

  protected get content(): ChoiceContent {
    const { options, answerIndex, textStem, audioStem, imageStem } = this.exercise.singleAudioChoice;
    return { options, answerIndex, textStem, vid: audioStem.vid, pictureUrl: imageStem.url };
  }

  protected override get isListening(): boolean {
    return true;
  }

  protected override get confirmation(): Confirmation {
    return { isComplete: this._isComplete, onConfirm: () => this._confirm() };
  }

  protected createSelection() {
    const selection = new AudioSelection(this.widget.data.exerciseActivity);
    selection.enableCallback = () => this.setState(() => (this._isComplete = true));
    // The verdict's sound interrupts the chosen clip too, which must not dim the button.
    selection.disableCallback = () => this.setState(() => (this._isComplete = selection.answered));
    return selection;
  }

  protected override cutDownEnd(): void {
    if (this._isComplete) this._confirm();
    else super.cutDownEnd();
  }

  private _confirm(): void {
    if (this.isSubmitted) return;
    this.selection.answer((delayMs, isRight, indexes) =>
      this.submit(delayMs + AUDIO_REST_MS, isRight, this.answerOf(indexes), delayMs),
    );
  }
}

export const TextChoiceView = view(TextChoiceViewState);
export const PicChoiceView = view(PicChoiceViewState);
export const AudioChoice = view(AudioChoiceState);
