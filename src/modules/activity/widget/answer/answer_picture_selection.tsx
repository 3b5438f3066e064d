import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { answerOpacityAnimator } from '@/infra/widget/animation/answer_animators';
import { VTImage } from '@/infra/widget/image/vt_image';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import { Box, Stack, Wrap, withOpacity } from '@/toolkit';
import { MessageImage } from '../message/message_pictures';
import { TapAnswerWidget, withResultAnimation } from './answer_base';
import { AnsweredStatus, ChoiceOptionModel } from './option_models';

export class AnswerPictureOptionModel extends ChoiceOptionModel {
  readonly url = this.option.image.url;
  hadLoadImage = false;
  isLoading = this.url !== '';
  /** The tile has offered a reload. Until its picture arrives, a tap on it is no answer. */
  takesReload = false;
  /** Incrementing it loads the picture again. */
  retry = 0;

  /** A reload would not help. */
  get isLost(): boolean {
    return !this.hadLoadImage && !this.isLoading && (this.retry > 0 || !this.url);
  }

  reload(): void {
    if (this.isLoading || !this.url) return;
    this.isLoading = true;
    this.retry++;
  }
}

/** Square pictures, two in a row; one tap answers, unless it is needed to reload a missing picture. */
export class AnswerPictureSelectionWidget extends TapAnswerWidget<AnswerPictureOptionModel> {
  private readonly _exercise = this.activity.exercise.singleImageChoice;
  readonly options = this._exercise.options.map(
    (option, index) => new AnswerPictureOptionModel(index, option, this._exercise.answerIndex),
  );

  /** Called when a reload of all pictures has failed, and when one loads after that. */
  answerableCallback?: (isAnswerable: boolean) => void;

  override get isEmpty(): boolean {
    return this.options.every((option) => option.isLost);
  }

  private get _missing(): AnswerPictureOptionModel[] {
    return this.options.filter((option) => !option.hadLoadImage);
  }

  /**
   * A single missing picture can be chosen by elimination, so it doesn't block the answer and offers no reload, unless
   * it already did while others were missing too. Without any picture, a tap reloads them all.
   */
  override select(model: AnswerPictureOptionModel): void {
    const missing = this._missing;
    debugPrint(`failedCount: ${missing.length}`);
    if (model.hadLoadImage || (missing.length === 1 && !model.takesReload && !this.answered)) {
      super.select(model);
      return;
    }
    for (const option of missing.length === this.options.length ? missing : [model]) option.reload();
    this.redraw();
  }

  private _onLoad(model: AnswerPictureOptionModel): void {
    model.hadLoadImage = true;
    if (!model.takesReload) return;
    model.takesReload = false;
    if (this.answered && this.answerTimes === 0) this.answerableCallback?.(true);
    // Ignores the second tap of a double tap on the reload.
    else if (!this.answered) this.reset();
  }

  private _onFail(model: AnswerPictureOptionModel): void {
    model.isLoading = false;
    if (this._missing.length > 1) model.takesReload = true;
    this.redraw();
    if (this.isEmpty && !this.answered) this.answerableCallback?.(false);
  }

  build() {
    return (
      <Wrap spacing={16} runSpacing={16}>
        {this.options.map((model) => this._item(model))}
      </Wrap>
    );
  }

  private _item(model: AnswerPictureOptionModel) {
    const side = (UIUtil.getScreenSizeWidth() - 48) / 2;
    const tile = (
      <Box width={side} height={side} radius={12} clip>
        <Stack fit="expand">
          <MessageImage
            key={model.retry}
            url={model.url}
            width={side}
            height={side}
            touchEnable={false}
            offersReload={model.takesReload || this.answered}
            imageDidLoadCallback={() => this._onLoad(model)}
            imageDidFailCallback={() => this._onFail(model)}
          />
          {model.status !== AnsweredStatus.unselected && <Verdict model={model} />}
        </Stack>
      </Box>
    );
    return (
      <VTGestureDetector key={model.index} semanticsLabel={model.letter} onTap={() => this.select(model)}>
        {withResultAnimation(model, tile)}
      </VTGestureDetector>
    );
  }
}

function Verdict({ model }: { model: ChoiceOptionModel }) {
  const isRight = model.status === AnsweredStatus.correct;
  const widget = (
    <Box color={isRight ? withOpacity(Palette.green, 0.9) : withOpacity(Palette.red, 0.3)} alignment="center">
      <VTImage.asset url={`assets/images/message/message_picture_answer_${isRight}.png`} width={32} height={32} />
    </Box>
  );
  return model.animated ? answerOpacityAnimator({ from: 0, to: 1, widget }) : widget;
}
