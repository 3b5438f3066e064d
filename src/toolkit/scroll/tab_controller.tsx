import type { ReactNode } from 'react';
import { Curves } from '../animation/curves';
import { ChangeNotifier } from '../core/notifiers';
import { PageController, PageView } from './page_view';
import type { ScrollPhysics } from './scroll_physics';
import type { ScrollAnimation } from './scroll_position';

const TAB_ANIMATION: ScrollAnimation = { duration: 300, curve: Curves.ease };

/**
 * The selected tab of a `TabPageView`. Listeners are notified once per change of `index`: at the start of an
 * `animateTo`, never for the pages that it passes, and when a swipe brings another page to the middle.
 */
export class TabController extends ChangeNotifier {
  readonly length: number;
  /** @internal */
  readonly pages: PageController;
  private selected: number;
  /** The latest `animateTo` while it runs. */
  private animation: Promise<void> | null = null;

  constructor({ length, initialIndex = 0 }: { length: number; initialIndex?: number }) {
    super();
    this.length = length;
    this.selected = initialIndex;
    this.pages = new PageController({ initialPage: initialIndex });
  }

  get index(): number {
    return this.selected;
  }

  /** Does nothing for the current index or one out of range. */
  animateTo(index: number, options: ScrollAnimation = TAB_ANIMATION): void {
    if (index === this.selected || index < 0 || index >= this.length) return;
    if (this.pages.hasClients) {
      const animation = this.pages.animateToPage(index, options).then(() => {
        if (this.animation !== animation) return;
        this.animation = null;
        // A finger may have caught the pages on their way.
        if (this.pages.hasClients) this.select(Math.round(this.pages.page));
        else this.pages.jumpToPage(this.selected);
      });
      this.animation = animation;
    } else this.pages.jumpToPage(index);
    this.select(index);
  }

  override dispose(): void {
    this.pages.dispose();
    super.dispose();
  }

  /** @internal */
  readonly onPageChanged = (index: number): void => {
    if (!this.animation) this.select(index);
  };

  private select(index: number): void {
    if (index === this.selected) return;
    this.selected = index;
    this.notifyListeners();
  }
}

export interface TabPageViewProps {
  controller: TabController;
  itemBuilder(index: number): ReactNode;
  /** Defaults to snapping to pages; extend `SnappingScrollPhysics` to change its tolerance. */
  physics?: ScrollPhysics;
}

/** One lazily built page per tab, kept in step with the controller. */
export function TabPageView({ controller, itemBuilder, physics }: TabPageViewProps) {
  return (
    <PageView
      controller={controller.pages}
      itemCount={controller.length}
      itemBuilder={itemBuilder}
      physics={physics}
      onPageChanged={controller.onPageChanged}
    />
  );
}
