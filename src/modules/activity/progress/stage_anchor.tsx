/** The stage bar's numbered dots and the segments between them. */
import { Fragment, type ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  AnimationController,
  Box,
  type Color,
  FadeTransition,
  Picture,
  Positioned,
  ScaleTransition,
  SizedBox,
  SpringSimulation,
  Stack,
  State,
  Text,
  view,
  withOpacity,
} from '@/toolkit';

export const DOT_SIZE = 16;
const FADE_MS = 150;
/**
 * The current dot waits at this scale while the bar fades in, and the spring starts from the same
 * value, so there is no jump between the two.
 */
const POP_FROM = 0.25;
/**
 * The damping is below the critical value, 2 × √384.58 ≈ 39.2, so the dot swings past its full
 * size before it settles.
 */
const POP_SPRING = { mass: 1, stiffness: 384.58, damping: 23.35 };

export type StageState = 'showStageAnchor' | 'expand' | 'normal' | 'shrink';

export interface Stages {
  width: number;
  /** The indices of the modules that are played, in order. */
  moduleIndexList: readonly number[];
  /** A module index. */
  currentStage: number;
  /** The style for a dark page. */
  isWhiteX: boolean;
}

/** The dots are spread evenly from one end of the bar to the other. */
export function dotLeft({ width, moduleIndexList }: Stages, stage: number): number {
  // With a width of 216 and modules [0, 2, 5] the step is (216 - 16) / 2 = 100, which puts the
  // dots at 0, 100 and 200. The lower limit of 1 avoids dividing by zero for a single module.
  const step = (width - DOT_SIZE) / Math.max(1, moduleIndexList.length - 1);
  // A stage that is not in the list gives -1, which is raised to 0 and lands on the first dot.
  return Math.max(0, moduleIndexList.indexOf(stage)) * step;
}

type StageAnchorProps = Stages & { stageState: StageState };

class StageAnchorState extends State<StageAnchorProps> {
  private readonly _opacity = this.own(new AnimationController({ duration: FADE_MS }));
  /**
   * The upper bound of 2 leaves room above 1 for the spring's overshoot.
   */
  private readonly _pop = this.own(new AnimationController({ lowerBound: POP_FROM, upperBound: 2, value: 1 }));

  override initState() {
    this._animate();
  }

  override didUpdateWidget(old: StageAnchorProps) {
    // A new width or current stage just rebuilds the dots; the animation depends on `stageState`
    // alone.
    if (old.stageState !== this.widget.stageState) this._animate();
  }

  build() {
    const { width, moduleIndexList } = this.widget;
    return (
      <FadeTransition by={this._opacity}>
        <SizedBox width={width} height={DOT_SIZE}>
          <Stack>{moduleIndexList.map((stage, i) => this._stage(stage, moduleIndexList[i + 1]))}</Stack>
        </SizedBox>
      </FadeTransition>
    );
  }

  /**
   * Places a dot and the segment to its right, which fills the gap up to the next dot: with dots
   * at 0 and 100 it starts at 16 and is 84 wide. The last stage has no successor and so no
   * segment.
   */
  private _stage(stage: number, nextStage: number | undefined): ReactNode {
    const { currentStage, isWhiteX } = this.widget;
    const left = dotLeft(this.widget, stage);
    const dot = <StageDot moduleIndex={stage} currentStage={currentStage} isWhiteX={isWhiteX} />;
    return (
      <Fragment key={stage}>
        <Positioned left={left} top={0}>
          {stage === currentStage ? <ScaleTransition by={this._pop}>{dot}</ScaleTransition> : dot}
        </Positioned>
        {nextStage !== undefined && (
          <Positioned left={left + DOT_SIZE} top={(DOT_SIZE - 1) / 2}>
            <Box
              width={dotLeft(this.widget, nextStage) - left - DOT_SIZE}
              height={1}
              color={stage < currentStage ? Palette.green : aheadColor(isWhiteX)}
            />
          </Positioned>
        )}
      </Fragment>
    );
  }

  private _animate(): void {
    const { stageState } = this.widget;
    // Set before the fade starts, so the dot is already small when it becomes visible.
    this._pop.value = stageState === 'showStageAnchor' ? POP_FROM : 1;
    if (stageState === 'showStageAnchor') {
      // The fade runs from 0 and the pop follows once it has finished. `expand` fades out from
      // full opacity, and the remaining states hide the dots at once.
      void this._opacity.forward(0).then(() => this._pop.animateWith(new SpringSimulation(POP_SPRING, POP_FROM, 1, 0)));
    } else if (stageState === 'expand') void this._opacity.reverse(1);
    else this._opacity.value = 0;
  }
}

export const StageAnchor = view(StageAnchorState);

function aheadColor(isWhiteX: boolean): Color {
  return isWhiteX ? withOpacity(Palette.text, 0.2) : Palette.background;
}

function StageDot(props: Pick<Stages, 'currentStage' | 'isWhiteX'> & { moduleIndex: number }) {
  const { moduleIndex, currentStage, isWhiteX } = props;
  // Compares module indices, not positions in the list. Modules that are not played leave gaps in
  // the numbers: indices 0 and 2 are labelled 1 and 3.
  const isAhead = moduleIndex > currentStage;
  const color = isAhead && !isWhiteX ? Palette.textSecondary : Palette.white;
  const style = new VTTextStyle({ fontSize: 10, font: TextFont.AvenirNextMedium, nullHeight: true, color });
  return (
    <Box
      width={DOT_SIZE}
      height={DOT_SIZE}
      shape="circle"
      alignment="center"
      color={isAhead ? aheadColor(isWhiteX) : Palette.green}
    >
      {moduleIndex < currentStage ? (
        <Picture src="assets/images/learn/ic_tick.png" />
      ) : (
        <Text style={style}>{moduleIndex + 1}</Text>
      )}
    </Box>
  );
}
