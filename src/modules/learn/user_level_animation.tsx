/** Animates the textbook button into the learner's level image and back. */
import type { ReactNode } from 'react';
import { gentleSpring } from '@/constants/movements';
import { AnimationController, Moving, SpringSimulation, Stack, State, view } from '@/toolkit';

export interface UserLevelAnimationProps {
  orgChild: ReactNode;
  levelChild: ReactNode;
  /** Identifies the level image. */
  imgName: string;
}

const FULL = 1;
const SMALL = 0.5;
const HOLD_MS = 5000;
/** A re-render within this time doesn't restart the animation. */
const RESTART_GUARD_MS = 1000;
const FADE_MS = 120;

/** Only the most recently started instance animates back. */
let userLevelAniCount = 0;

class UserLevelAnimationState extends State<UserLevelAnimationProps> {
  /** Scale of the level image; the textbook scales inversely. */
  private readonly _scale = this.own(
    new AnimationController({ value: SMALL, lowerBound: SMALL, upperBound: 1.5, duration: 640 }),
  );
  /** Opacity of the textbook. */
  private readonly _opacity = this.own(new AnimationController({ value: 1 }));
  private _lastAniTime = 0;
  private _lastImgName?: string;
  private _isAnimating = false;

  override initState() {
    super.initState();
    this._setupAni();
  }

  override didUpdateWidget(old: UserLevelAnimationProps) {
    super.didUpdateWidget(old);
    this._setupAni();
  }

  build() {
    const { orgChild, levelChild } = this.widget;
    const { _scale: scale, _opacity: opacity } = this;
    const layer = (size: () => number, visible: () => number) => () => ({
      transform: `scale(${size()})`,
      opacity: visible(),
    });
    const textbook = layer(
      () => FULL + SMALL - scale.value,
      () => opacity.value,
    );
    const level = layer(
      () => scale.value,
      () => 1 - opacity.value,
    );
    return (
      <Stack>
        <Moving by={[scale, opacity]} className="tk-one" style={textbook}>
          {orgChild}
        </Moving>
        <Moving by={[scale, opacity]} className="tk-one" style={level}>
          {levelChild}
        </Moving>
      </Stack>
    );
  }

  private _setupAni(): void {
    const now = Date.now();
    const { imgName } = this.widget;
    const isRunning = now - this._lastAniTime < RESTART_GUARD_MS || this._isAnimating;
    if (isRunning && this._lastImgName === imgName) return;
    this._lastAniTime = now;
    this._lastImgName = imgName;
    const count = ++userLevelAniCount;
    this._move(false);
    const goBack = () => {
      if (count === userLevelAniCount) this._move(true);
      else this._isAnimating = false;
    };
    this.after(HOLD_MS, goBack);
  }

  private _move(back: boolean): void {
    this._isAnimating = true;
    const [from, to] = back ? [FULL, SMALL] : [SMALL, FULL];
    this._opacity.value = back ? 0 : 1;
    void this._opacity.animateTo(back ? 1 : 0, { duration: FADE_MS });
    void this._scale.animateWith(new SpringSimulation(gentleSpring, from, to, 0)).then(() => {
      if (back) this._isAnimating = false;
    });
  }
}

export const UserLevelAnimation = view(UserLevelAnimationState);
