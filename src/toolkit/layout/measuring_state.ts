import { State } from '../core/state';

/**
 * Base for the few pieces whose size CSS cannot work out alone. Calls `adjust` after every build and whenever one of
 * the `measured` elements is resized, always before the browser paints.
 */
export abstract class MeasuringState<P extends object> extends State<P> {
  private readonly observer = new ResizeObserver(() => this.onResize());
  private adjustedSizes = '';
  private frame = 0;

  protected abstract get measured(): readonly HTMLElement[];

  /** Measures and writes styles. The result must not depend on what an earlier call wrote. */
  protected abstract adjust(): void;

  override afterBuild() {
    this.update();
    this.observe();
  }

  override dispose() {
    this.observer.disconnect();
    cancelAnimationFrame(this.frame);
  }

  private get sizes(): string {
    return this.measured.map(layoutSize).join();
  }

  private update(): void {
    this.adjust();
    this.adjustedSizes = this.sizes;
  }

  private observe(): void {
    for (const element of this.measured) this.observer.observe(element);
  }

  private onResize(): void {
    if (this.sizes === this.adjustedSizes) return;
    // Resizing an observed element from the observer's callback raises a "ResizeObserver loop" error.
    this.observer.disconnect();
    this.update();
    this.frame = requestAnimationFrame(() => this.observe());
  }
}

/** Returns the fractional size of an element, ignoring transforms; 0 × 0 while it is not rendered. */
export function layoutSize(element: HTMLElement): [width: number, height: number] {
  const { width, height } = getComputedStyle(element);
  return [Number.parseFloat(width) || 0, Number.parseFloat(height) || 0];
}
