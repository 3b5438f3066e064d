/**
 * The strip at a node of the learning map. When its content changes, the old parts fade out, the width animates and the
 * new parts fade in. The medal starts animating once it has been visible.
 */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { type AnimationController, Curves, GlobalKey, State, view } from '@/toolkit';
import { learnMapFinishAniNotifier, learnMapSpeedNotifier } from '../../learn_notification';
import { isStudyInfoVisible } from '../map_geometry';
import { Motion } from '../motion';
import { compareInfo, genAniInfo, type LearnStudyAniInfo } from './learn_study_ani_info';
import type { LearnStudyInfo } from './learn_study_info';
import { type StripOpacities, StudyStrip, stripWidth } from './study_strip';

export interface LearnStudyLevelProps {
  /** The content to animate from. */
  fromInfo?: LearnStudyInfo;
  info: LearnStudyInfo;
  /** Drawn as a white pill. */
  hasDecoration?: boolean;
}

const FADE = { duration: 120, curve: Curves.easeOutSine };
const START_DELAY_MS = 100;
const WIDTH_DURATION_MS = 300;
/** Scroll speed, in logical pixels per millisecond, below which the map counts as still. */
const STILL = 0.2;
const ALL_SEEN: StripOpacities = { title: 1, rank: 1, companions: 1 };

class LearnStudyLevelState extends State<LearnStudyLevelProps> {
  private _transition?: Transition;
  /** Start and end of the last transition. */
  private _lastFromInfo?: LearnStudyInfo;
  private _lastInfo?: LearnStudyInfo;
  private _showRankAni = false;
  private readonly _strip = new GlobalKey();

  override initState() {
    super.initState();
    this._begin(this.widget.fromInfo);
    this.own(() => this._transition?.dispose());
    this.own(learnMapSpeedNotifier.listen(() => this._onMapScroll()));
    this.own(learnMapFinishAniNotifier.listen(() => this._triggleRankAni()));
  }

  override didUpdateWidget(old: LearnStudyLevelProps) {
    super.didUpdateWidget(old);
    const { fromInfo, info } = this.widget;
    const isKnown = compareInfo(info, this._lastInfo);
    const from = fromInfo ?? (isKnown ? undefined : this._lastInfo);
    if (isKnown && compareInfo(from, this._lastFromInfo)) return;
    this._showRankAni = false;
    this._begin(from);
  }

  build() {
    const { info, hasDecoration = true } = this.widget;
    const common = { globalKey: this._strip, hasDecoration, isRankLively: this._showRankAni };
    const transition = this._transition;
    if (!transition?.isLeaving) {
      return <StudyStrip {...common} info={info} opacities={transition?.opacities ?? ALL_SEEN} />;
    }
    const { from, opacities, width, alignment } = transition;
    return <StudyStrip {...common} info={from} opacities={opacities} width={width} alignment={alignment} />;
  }

  private _begin(from: LearnStudyInfo | undefined): void {
    const { info } = this.widget;
    this._lastFromInfo = from;
    this._lastInfo = info;
    this._transition?.dispose();
    const changes = from && genAniInfo(from, info);
    this._transition = changes && new Transition(from, info, changes, () => this.setState());
  }

  private _onMapScroll(): void {
    const speedInfo = learnMapSpeedNotifier.value;
    if (!speedInfo || speedInfo.speed > STILL || this._showRankAni) return;
    if (isStudyInfoVisible(this.context, this._strip, speedInfo)) this._triggleRankAni();
  }

  private _triggleRankAni(): void {
    if (this._showRankAni) return;
    this.setState(() => (this._showRankAni = true));
    void TallyoUtil.onEventV3('show', { target_type: 'friends', content: 'top3_seen' });
  }
}

export const LearnStudyLevel = view(LearnStudyLevelState);

/** Animates from one content to another. */
class Transition extends Motion {
  private readonly _widthController?: AnimationController;
  private readonly _fadeOut: AnimationController;
  private readonly _fadeIn: AnimationController;
  private readonly _fromWidth: number;
  private readonly _toWidth: number;

  constructor(
    readonly from: LearnStudyInfo,
    to: LearnStudyInfo,
    private readonly _changes: LearnStudyAniInfo,
    onTick: () => void,
  ) {
    super(onTick);
    this._fromWidth = from.isEmpty ? 0 : stripWidth(from);
    this._toWidth = stripWidth(to);
    if (this._fromWidth !== this._toWidth) this._widthController = this.controller({ duration: WIDTH_DURATION_MS });
    this._fadeOut = this.controller({ value: 1 });
    this._fadeIn = this.controller({});
    this.after(START_DELAY_MS, () => this._leave());
    this.after(START_DELAY_MS + FADE.duration, () => void this._fadeIn.animateTo(1, FADE));
  }

  /** True while the old content is still visible. */
  get isLeaving(): boolean {
    return this._fadeIn.value <= (this._fromWidth > this._toWidth ? 0 : 0.9);
  }

  get width(): number | undefined {
    const { _fromWidth: fromWidth, _toWidth: toWidth, _widthController: widthController } = this;
    return widthController && fromWidth + (toWidth - fromWidth) * Curves.easeOutSine(widthController.value);
  }

  get alignment() {
    if (!this._widthController) return undefined;
    return this._changes.title === 'show' || this.from.hasCompanionsInfo ? 'centerRight' : 'centerLeft';
  }

  get opacities(): StripOpacities {
    return {
      title: this._opacityOf('title'),
      rank: this._opacityOf('rank'),
      companions: this._opacityOf('companions'),
    };
  }

  private _opacityOf(part: keyof StripOpacities): number {
    const change = this._changes[part];
    const fades = change === 'change' || change === (this.isLeaving ? 'hide' : 'show');
    if (!fades) return 1;
    return this.isLeaving ? this._fadeOut.value : this._fadeIn.value;
  }

  private _leave(): void {
    void this._fadeOut.animateTo(0, FADE);
    void this._widthController?.forward(0);
  }
}
