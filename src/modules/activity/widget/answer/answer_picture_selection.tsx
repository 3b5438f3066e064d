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

  /**
   * A single missing picture can be chosen by elimination, so it doesn't block the answer. Without any picture, a tap
   * reloads them all, and once that has failed too, it answers: the learner must be able to go on.
   */
  override select(model: AnswerPictureOptionModel): void {
    const missing = this.options.filter((option) => !option.hadLoadImage);
    debugPrint(`failedCount: ${missing.length}`);
    const hasNone = missing.length === this.options.length;
    const canAnswer = missing.length <= 1 || (hasNone && missing.every((option) => option.isLost));
    if (model.hadLoadImage || (canAnswer && !this.answered)) {
      super.select(model);
      return;
    }
    for (const option of hasNone ? missing : [model]) option.reload();
    this.redraw();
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
            imageDidLoadCallback={() => (model.hadLoadImage = true)}
            imageDidFailCallback={() => (model.isLoading = false)}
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
