import { debugPrint } from '@/platform';
import { SizedBox, Stack, State, view } from '@/toolkit';
import { DOT_SIZE, dotLeft, StageAnchor, type StageState, type Stages } from './stage_anchor';
import { StageAnimBgLineProgress, StageAnimLineEndProgress, StageAnimLineNormalProgress } from './stage_lines';

const DOTS_SHOWN_MS = 2000;
const SETTLE_MS = 1000;

export interface StageProgressProps extends Stages {
  /** Within the current module, from 0 to 1. */
  currentProgress: number;
}

/**
 * The player's progress bar: a line for the current module. Between modules the line shrinks into the new module's dot,
 * all dots show for a moment, and the track opens out again. A lesson with one module has only the line.
 */
class StageProgressState extends State<StageProgressProps> {
  private _state: StageState = 'normal';

  private get _hasStages(): boolean {
    return this.widget.moduleIndexList.length > 1;
  }

  override initState() {
    if (this._hasStages) this._showDots();
  }

  override didUpdateWidget(old: StageProgressProps) {
    if (old.currentStage !== this.widget.currentStage) this._state = this._hasStages ? 'shrink' : 'normal';
  }

  build() {
    const { width, currentStage, currentProgress, isWhiteX } = this.widget;
    const { _state: state, _hasStages: needAnim } = this;
    const anchorDotProgress = needAnim ? (dotLeft(this.widget, currentStage) + DOT_SIZE / 2) / width : 0;
    const showsLine = state === 'expand' || state === 'normal';
    // The key restarts a line whose anchor has moved.
    const line = { width, anchorDotProgress };
    return (
      <SizedBox width={width} height={DOT_SIZE}>
        <Stack alignment="center">
          {state === 'shrink' && (
            <StageAnimLineEndProgress
              key={`end ${anchorDotProgress}`}
              {...line}
              onCompleted={() => this._onShrinkAnimCompleted()}
            />
          )}
          {showsLine && (
            <StageAnimBgLineProgress
              key={`track ${anchorDotProgress}`}
              {...line}
              needAnim={needAnim}
              isWhiteX={isWhiteX}
              onCompleted={() => this._enterAfter(SETTLE_MS, 'normal')}
            />
          )}
          <StageAnchor {...this.widget} stageState={state} />
          {showsLine && <StageAnimLineNormalProgress width={width} progress={currentProgress} needAnim={needAnim} />}
        </Stack>
      </SizedBox>
    );
  }

  private _onShrinkAnimCompleted(): void {
    debugPrint('onShrinkAnimCompleted---');
    this.setState(() => this._showDots());
  }

  private _showDots(): void {
    this._state = 'showStageAnchor';
    this._enterAfter(DOTS_SHOWN_MS, 'expand');
  }

  private _enterAfter(delayMs: number, state: StageState): void {
    this.after(delayMs, () => this.setState(() => (this._state = state)));
  }
}

export const StageProgress = view(StageProgressState);
