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
  /** Incrementing it loads the picture again. */
  retry = 0;
}

/** Square pictures, two in a row; one tap answers, unless it is needed to reload a missing picture. */
export class AnswerPictureSelectionWidget extends TapAnswerWidget<AnswerPictureOptionModel> {
  private readonly _exercise = this.activity.exercise.singleImageChoice;
  readonly options = this._exercise.options.map(
    (option, index) => new AnswerPictureOptionModel(index, option, this._exercise.answerIndex),
  );

  /** A single missing picture can be chosen by elimination, so it doesn't block the answer. */
  override select(model: AnswerPictureOptionModel): void {
    const failedCount = this.options.filter((option) => !option.hadLoadImage).length;
    debugPrint(`failedCount: ${failedCount}`);
    if (!model.hadLoadImage && (failedCount > 1 || this.answered)) {
      model.retry++;
      this.redraw();
    } else super.select(model);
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
