/** A horizontal pager that snaps to its pages. Pages out of view are unmounted. */
import type { ReactNode } from 'react';
import { State } from '../core/state';
import { view } from '../core/view';
import { ScrollController } from './scroll_controller';
import { type ScrollPhysics, SnappingScrollPhysics } from './scroll_physics';
import type { ScrollAnimation, ScrollPosition } from './scroll_position';
import { ScrollView } from './scroll_view';

export interface PageControllerOptions {
  initialPage?: number;
  /** A page's width as a fraction of the pager's. */
  viewportFraction?: number;
}

/**
 * Keeps its place as a page number and derives offsets from it: at a fraction of 0.5, a 300 px
 * pager has 150 px pages, so page 2 sits at 300.
 */
export class PageController extends ScrollController {
  readonly initialPage: number;
  readonly viewportFraction: number;
  private lastPage: number;

  constructor({ initialPage = 0, viewportFraction = 1 }: PageControllerOptions = {}) {
    super();
    this.initialPage = this.lastPage = initialPage;
    this.viewportFraction = viewportFraction;
  }

  /** The centred page; fractional while scrolling. */
  get page(): number {
    return this.lastPage;
  }

  /**
   * Without a view the page is only stored, and `placeIn` applies it once a view attaches.
   */
  jumpToPage(page: number): void {
    if (this.hasClients) this.jumpTo(page * this.pageWidth);
    else this.lastPage = page;
  }

  /**
   * Without a view this resolves at once and, unlike `jumpToPage`, leaves the page as it was.
   */
  animateToPage(page: number, animation: ScrollAnimation): Promise<void> {
    return this.animateTo(page * this.pageWidth, animation);
  }

  /** @internal */
  get pageWidth(): number {
    return (this.position?.viewport ?? 0) * this.viewportFraction;
  }

  /**
   * `super.attach` has to run first, because `pageWidth` reads the position that it adds.
   */
  override attach(position: ScrollPosition, isNew: boolean): void {
    super.attach(position, isNew);
    if (!isNew) this.lastPage = position.pixels / this.pageWidth;
  }

  /**
   * Treats new and resized views alike, so a resize keeps the page and not the pixels: page 2
   * moves from 600 to 800 when pages grow from 300 to 400 px.
   */
  override placeIn(position: ScrollPosition): number {
    return this.lastPage * position.viewport * this.viewportFraction;
  }

  /**
   * Divides by the moved view's own width, as `pageWidth` belongs to the latest view. The page is
   * stored before `super.moved` notifies, so listeners read the new one.
   */
  override moved(position: ScrollPosition): void {
    this.lastPage = position.pixels / (position.viewport * this.viewportFraction);
    super.moved(position);
  }
}

export interface PageViewProps {
  controller?: PageController;
  itemCount: number;
  itemBuilder(index: number): ReactNode;
  /** Called whenever another page is nearest to the centre, including pages that an animation passes. */
  onPageChanged?(index: number): void;
  physics?: ScrollPhysics;
}

/** Rounding tolerance: a page that shows by less than this counts as out of view. */
const UNSEEN = 1e-3;

class PageViewState extends State<PageViewProps> {
  private readonly ownController = new PageController();
  /**
   * Looks the controller up on each call, so one that arrives with new props takes effect.
   */
  private readonly snapping = new SnappingScrollPhysics(() => this.controller.pageWidth);
  /**
   * The page last reported, or the one shown at the start, which is not reported.
   */
  private current = 0;
  private shown: readonly [first: number, last: number] = [0, 0];

  private get controller(): PageController {
    return this.widget.controller ?? this.ownController;
  }

  override initState() {
    this.current = Math.round(this.controller.page);
  }

  build() {
    const { itemCount, itemBuilder, physics = this.snapping } = this.widget;
    const { viewportFraction: share } = this.controller;
    this.shown = this.near();
    const pages = [];
    for (let i = this.shown[0]; i <= this.shown[1]; i++) {
      // At a share of 0.5, page 2 gets a left of 125%: 100% for the pages before it, plus the 25%
      // margin that centres it.
      const style = { left: `${(i * share + (1 - share) / 2) * 100}%`, width: `${share * 100}%`, minWidth: 0 };
      pages.push(
        <div key={i} className="tk-one tk-w tk-h tk-page" style={style}>
          {itemBuilder(i)}
        </div>,
      );
    }
    return (
      <ScrollView
        axis="x"
        className="tk-fill-w tk-fill-h tk-pages"
        controller={this.controller}
        physics={physics}
        range={(width) => [0, Math.max(0, itemCount - 1) * width * share]}
        onScroll={this.follow}
      >
        {pages}
      </ScrollView>
    );
  }

  /** Returns the range of pages that are at least partly visible. */
  private near(): readonly [first: number, last: number] {
    // At a fraction of 0.5, half a page shows on either side, so page 2 gives floor(1.501) = 1 to
    // ceil(2.499) = 3. With no items `last` is -1 and nothing is built.
    const { viewportFraction, page } = this.controller;
    const aside = (1 / viewportFraction - 1) / 2;
    const last = Math.min(this.widget.itemCount - 1, Math.ceil(page + aside - UNSEEN));
    return [Math.max(0, Math.floor(page - aside + UNSEEN)), last];
  }

  private readonly follow = (position: ScrollPosition) => {
    const [first, last] = this.near();
    if (first !== this.shown[0] || last !== this.shown[1]) this.setState();
    const nearest = Math.round(this.controller.page);
    // A jump covers the distance in one step and reports its target alone. Other moves go page by
    // page, so 1 to 4 reports 2, 3 and 4.
    const step = position.isJumping ? nearest - this.current : Math.sign(nearest - this.current);
    while (this.current !== nearest) {
      this.current += step;
      this.widget.onPageChanged?.(this.current);
    }
  };
}

export const PageView = view(PageViewState);
