/**
 * Reads and writes a field's text from outside. Listeners are notified of every change, typed or programmatic.
 * Programmatic writes bypass the field's limits.
 */
import { ChangeNotifier } from '../core/notifiers';

export interface TextSelection {
  start: number;
  end: number;
}

export type TextElement = HTMLInputElement | HTMLTextAreaElement;

export class TextEditingController extends ChangeNotifier {
  private element: TextElement | null = null;
  private current: string;
  private chosen: TextSelection;

  constructor(text = '') {
    super();
    this.current = text;
    this.chosen = { start: text.length, end: text.length };
  }

  get text(): string {
    return this.current;
  }

  /** Moves the caret to the end. */
  set text(text: string) {
    if (text === this.current) return;
    this.chosen = { start: text.length, end: text.length };
    this.show(text);
    this.take(text);
  }

  get selection(): TextSelection {
    if (!this.element) return this.chosen;
    return { start: this.element.selectionStart ?? 0, end: this.element.selectionEnd ?? 0 };
  }

  set selection(selection: TextSelection) {
    this.chosen = selection;
    this.element?.setSelectionRange(selection.start, selection.end);
  }

  clear(): void {
    this.text = '';
  }

  /** Binds the controller to a field's element. @internal */
  attach(element: TextElement | null): void {
    if (!element) this.chosen = this.selection;
    this.element = element;
    if (element) this.show(this.current);
  }

  /** Stores the text that the user typed. @internal */
  take(text: string): void {
    if (text === this.current) return;
    this.current = text;
    this.notifyListeners();
  }

  private show(text: string): void {
    if (!this.element) return;
    if (this.element.value !== text) this.element.value = text;
    this.element.setSelectionRange(this.chosen.start, this.chosen.end);
  }
}
