/**
 * A shared element: during a page transition it flies from its position on one page to that on the other. The back
 * swipe starts no flight.
 */
import type { ReactNode } from 'react';
import type { Rect } from '../core/context';
import { GlobalKey } from '../core/global_key';
import { State } from '../core/state';
import { view } from '../core/view';
import { Box } from '../layout/box';
import { OverlayEntry } from '../navigation/overlay';
import type { ModalRoute } from '../navigation/route';
import type { Animation, AnimationStatus } from './controller';
import { Moving } from './moving';
import { mixValues } from './tween';

export interface HeroProps {
  tag: unknown;
  /**
   * Renders the view in flight towards this hero; defaults to its child. The animation runs from 0 to 1 on push and
   * from 1 to 0 on pop.
   */
  flight?(animation: Animation<number>): ReactNode;
  /** Rendered in the hero's place during the flight; empty by default. */
  placeholder?: ReactNode;
  children?: ReactNode;
}

const heroes = new Set<HeroState>();

class HeroState extends State<HeroProps> {
  private flying = false;
  private route: ModalRoute | null = null;
  private readonly key = new GlobalKey();

  override initState() {
    this.route = this.context.route;
    heroes.add(this);
    const { animation } = this.route ?? {};
    animation?.addStatusListener(this.leave);
    this.own(() => animation?.removeStatusListener(this.leave));
    if (animation?.status !== 'forward') return;
    const other = this.other;
    if (other) this.own(setTimeout(() => fly(animation, other, this, this)));
  }

  override dispose() {
    heroes.delete(this);
  }

  build() {
    const { placeholder, children } = this.widget;
    const isReplaced = this.flying && placeholder !== undefined;
    return (
      <div className={`tk-one${this.flying && !isReplaced ? ' tk-hidden' : ''}`} ref={this.key.takeElement}>
        {isReplaced ? placeholder : (children ?? <Box />)}
      </div>
    );
  }

  /** The hero's rect once the page transition has finished. */
  get place(): Rect | null {
    const [own, page] = [this.key.box, this.route?.pageKey.box];
    return own && page ? { ...own, left: own.left - page.left, top: own.top - page.top } : null;
  }

  hide(flying: boolean): void {
    this.setState(() => (this.flying = flying));
  }

  private get other(): HeroState | undefined {
    const { navigator } = this.context;
    return [...heroes].findLast(
      (hero) =>
        hero.widget.tag === this.widget.tag && hero.route !== this.route && hero.context.navigator === navigator,
    );
  }

  private readonly leave = (status: AnimationStatus) => {
    const other = status === 'reverse' && this.route!.animation.value === 1 ? this.other : undefined;
    if (other) fly(this.route!.animation, other, this, other);
  };
}

/** Animates between the lower page's hero (0) and the upper page's (1). */
function fly(animation: Animation<number>, lower: HeroState, upper: HeroState, target: HeroState): void {
  const [from, to] = [lower.place, upper.place];
  const { overlay } = upper.context;
  if (!from || !to || !overlay) return;
  const place = () => {
    const { left, top, width, height } = mixValues(from, to, animation.value);
    return { left: `${left}px`, top: `${top}px`, width: `${width}px`, height: `${height}px` };
  };
  const { flight, children } = target.widget;
  const entry = new OverlayEntry(() => (
    <Moving by={animation} className="tk-one tk-w tk-h tk-flying" style={place}>
      {flight?.(animation) ?? children}
    </Moving>
  ));
  const end = () => {
    animation.removeStatusListener(follow);
    entry.remove();
    for (const hero of [lower, upper]) hero.hide(false);
  };
  const follow = (status: AnimationStatus) => void ((status === 'completed' || status === 'dismissed') && end());
  for (const hero of [lower, upper]) hero.hide(true);
  animation.addStatusListener(follow);
  // A page that is removed at once ends its transition without a status.
  upper.own(end);
  overlay.insert(entry);
}

export const Hero = view(HeroState);
