/*
 * Shows the options of a single text choice as cards, each with its letter and text. A tap goes to
 * the inherited `select`, which judges and marks the model; the redraw then takes the colours from
 * its new status.
 */
import { LanguageText } from '@/infra/widget/text/language_text';
import { Padding } from '@/toolkit';
import { chatTextStyle } from '../message/bubble';
import { OptionColumn, TapAnswerWidget } from './answer_base';
import { OptionCard } from './option_card';
import { optionLook } from './option_look';
import { AnswerTextOptionModel } from './option_models';

/** A column of text options; one tap answers. */
export class AnswerTextSelectionWidget extends TapAnswerWidget<AnswerTextOptionModel> {
  /**
   * Must stay above `options`, whose initializer reads it.
   */
  private readonly _exercise = this.activity.exercise.singleTextChoice;
  readonly options = this._exercise.options.map(
    (option, index) => new AnswerTextOptionModel(index, option, this._exercise.answerIndex),
  );

  build() {
    return <OptionColumn>{this.options.map((model) => this._item(model))}</OptionColumn>;
  }

  private _item(model: AnswerTextOptionModel) {
    // Shared by letter and text, so both change colour together.
    const style = chatTextStyle.copyWith({ color: optionLook(model.status).text });
    return (
      <OptionCard key={model.index} model={model} letterStyle={style} onTap={() => this.select(model)}>
        <Padding padding={{ vertical: 16, right: 16 }}>
          <LanguageText text={model.content} style={style} />
        </Padding>
      </OptionCard>
    );
  }
}
