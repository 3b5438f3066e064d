/** The card that asks for the learner's English level. */
import { riseCurve } from '@/constants/movements';
import { ReqOfSetUserInfo } from '@/protocol/common';
import { view } from '@/toolkit';
import { ChooserState } from './chooser';

export const LEVEL_CHOOSER_HEIGHT = 439;

export class LevelChooseState extends ChooserState {
  protected readonly question = {
    icon: 'assets/images/guide/guide_level_head.png',
    heading: '我现在的英语水平是：',
    eventContent: 'english_level',
    // The first label has a trailing blank in the analytics data as well.
    eventLabels: ['zero ', 'beginner', 'intermediate', 'advance'],
    closeCurve: riseCurve,
  };

  protected get height() {
    return LEVEL_CHOOSER_HEIGHT;
  }

  protected get options() {
    return this.widget.respOfGetNewUserLabel.levels;
  }

  protected requestFor(index: number) {
    return ReqOfSetUserInfo.from({ userSelectLevel: this.options[index]!.initLevel });
  }
}

export const LevelChoose = view(LevelChooseState);
