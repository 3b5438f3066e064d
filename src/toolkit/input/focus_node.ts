/** A handle to a text field's focus. Notifies its listeners on focus and blur. */
import { ChangeNotifier } from '../core/notifiers';

export class FocusNode extends ChangeNotifier {
  private element: HTMLElement | null = null;
  /** Focus was requested before the field mounted. */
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

/** Blurs whichever field has the focus, which closes the keyboard. */
export function unfocus(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}
