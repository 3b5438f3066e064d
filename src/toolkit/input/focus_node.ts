/** Who has the keyboard. Tells its listeners when it gets the focus and when it loses it. */
import { ChangeNotifier } from '../core/notifiers';

export class FocusNode extends ChangeNotifier {
  private element: HTMLElement | null = null;
  /** Asked for before the field was there. */
  private wanted = false;

  get hasFocus(): boolean {
    return this.element !== null && document.activeElement === this.element;
  }

  requestFocus(): void {
    if (this.element) this.element.focus();
    else this.wanted = true;
  }

  unfocus(): void {
    this.wanted = false;
    if (this.hasFocus) this.element!.blur();
  }

  override dispose(): void {
    this.unfocus();
    super.dispose();
  }

  /** @internal */
  attach(element: HTMLElement | null): void {
    this.element = element;
    if (element && this.wanted) {
      this.wanted = false;
      element.focus();
    }
  }
}

/** Takes the keyboard away, whichever field has it. */
export function unfocus(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}
