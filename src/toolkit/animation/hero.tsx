/**
 * A view that two pages share: while one page gives way to the other, it flies from its old place to the new one. A page
 * that is swiped away lets nothing fly.
 */
import type { ReactNode } from 'react';
import type { Rect } from '../core/context';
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
  /** What flies towards this hero; by default its child. The animation runs from 0 to 1, on the way back from 1 to 0. */
  flight?(animation: Animation<number>): ReactNode;
  /** Stands here while the hero flies; by default nothing. */
  placeholder?: ReactNode;
  children?: ReactNode;
}

const heroes = new Set<HeroState>();

class HeroState extends State<HeroProps> {
  private flying = false;
  private route: ModalRoute<any> | null = null;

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
    if (this.flying && placeholder !== undefined) return placeholder;
    return <div className={`tk-one${this.flying ? ' tk-hidden' : ''}`}>{children ?? <Box />}</div>;
  }

  /** Its place on the page when the page has come to rest. */
  get place(): Rect | null {
    const [own, page] = [this.context.box, this.route?.pageContext?.box];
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

/** From the lower page's hero (0) to the upper one's (1), or back. */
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
  const end = (status: AnimationStatus) => {
    if (status !== 'completed' && status !== 'dismissed') return;
    animation.removeStatusListener(end);
    entry.remove();
    for (const hero of [lower, upper]) hero.hide(false);
  };
  for (const hero of [lower, upper]) hero.hide(true);
  animation.addStatusListener(end);
  overlay.insert(entry);
}

export const Hero = view(HeroState);
