/** The short chat for learners who don't take the placement test. It runs by itself and ends in the training camp. */
import { VTScaffold, VTStatusBarModeState } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { BackScope, Box, Column, ScrollView, Stack, view } from '@/toolkit';
import { CHAT_BACKDROP } from './guide_look';
import { openCamp } from './open_camp';
import { AnimCell } from './widgets/anim_cell';
import { GuideChat, StudentChat } from './widgets/chat_bubbles';
import { HeadTitle } from './widgets/head_title';

/**
 * Time to read the last bubble before the camp opens.
 */
const CAMP_DELAY_MS = 1600;

/** The turns, in order. */
enum BubbleType {
  /**
   * The numeric order matters: `_next` counts up through the values, and `build` compares them
   * with `>=`.
   */
  inconvenient,
  vocation,
  ship,
}

const beginner = {
  reason: '我的英语水平是零基础',
  answer: '好的，根据你的英语水平，将为你制定针对零基础初学者的5天英语训练营课程，快速入门提升',
};
const busy = { reason: '现在不方便，稍后再测试', answer: '好的，根据你的情况，将为你制定5天英语训练营课程' };

export interface SkipTestProps {
  /**
   * May be empty, in which case the chat ends at home instead of in the camp.
   */
  campUrl: string;
  /** The learner is a complete beginner, rather than putting the test off. */
  noLevel: boolean;
}

/**
 * A chain driven by animations: each `AnimCell` calls `_next` when it completes, which reveals the
 * following cell, whose own completion calls `_next` again. No input from the learner is involved.
 */
class SkipTestState extends VTStatusBarModeState<SkipTestProps> {
  private _turn = BubbleType.inconvenient;

  private readonly _next = () => {
    // The first two completions raise the turn from 0 to 1 and from 1 to 2. The third finds it at
    // `ship`, leaves it there and schedules the camp, so a further bubble would need its own value
    // before `ship` or a new last value here.
    if (this._turn < BubbleType.ship) this.setState(() => this._turn++);
    else this.after(CAMP_DELAY_MS, () => openCamp(this.context, this.widget.campUrl));
  };

  build() {
    const { reason, answer } = this.widget.noLevel ? beginner : busy;
    const top = UIUtil.getNotchTopPadding(this.context) + 36;
    // Bubbles are only ever added: a cell stays in the column once its turn is reached, so the
    // chat grows downwards and earlier cells keep their place.
    const body = (
      <Box color={CHAT_BACKDROP} padding={{ bottom: UIUtil.getNotchBottomPadding(this.context) + 16 }}>
        <ScrollView clamping padding={{ horizontal: 16, top }}>
          <Column mainSize="min" cross="stretch">
            <AnimCell needAnim completedCallBack={this._next}>
              <HeadTitle isGuider={false} />
              <StudentChat content={reason} />
            </AnimCell>
            {this._turn >= BubbleType.vocation && (
              <AnimCell needAnim completedCallBack={this._next}>
                <HeadTitle isGuider />
                <GuideChat content={answer} />
              </AnimCell>
            )}
            {this._turn >= BubbleType.ship && (
              <AnimCell needAnim completedCallBack={this._next}>
                <GuideChat content="训练营期间，完成每日学习任务可得150元奖学金" />
              </AnimCell>
            )}
          </Column>
        </ScrollView>
      </Box>
    );
    return (
      <BackScope onBack={() => false}>
        <VTScaffold body={<Stack fit="expand">{body}</Stack>} />
      </BackScope>
    );
  }
}

export const SkipTest = view(SkipTestState);
