/**
 * A single-line or multiline text input. Limits apply to typed and pasted text. During an IME composition the field
 * shows all of it, but its controller already has the limited text: a button may be tapped before the composition ends.
 */
import type { CSSProperties, KeyboardEvent } from 'react';
import { type Color, cssColor } from '../core/color';
import { Follower } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';
import { screen } from '../screen/screen';
import { glyphCss, lineHeight } from '../text/css';
import type { TextAlign } from '../text/paragraph';
import { DefaultTextStyle } from '../text/text';
import type { TextStyle } from '../text/text_style';
import { FocusNode } from './focus_node';
import { TextEditingController, type TextElement } from './text_editing_controller';
import { limitText, type TextLimits } from './text_limits';

type KeyboardType = 'text' | 'multiline' | 'number' | 'phone' | 'email' | 'visiblePassword';
export type TextInputAction = 'done' | 'next' | 'go' | 'search' | 'send' | 'newline';

export interface TextFieldProps extends TextLimits {
  controller?: TextEditingController;
  focusNode?: FocusNode;
  /** Takes the focus on mount, unless another field on its page has it. */
  autofocus?: boolean;
  style?: TextStyle;
  textAlign?: TextAlign;
  hint?: string;
  hintStyle?: TextStyle;
  cursorColor?: Color;
  /** Masks the text, as for a password. */
  obscureText?: boolean;
  keyboardType?: KeyboardType;
  /** The keyboard's action key; defaults to 'done', or 'newline' in a multiline field. */
  textInputAction?: TextInputAction;
  /** The field grows with its text from `minLines` to `maxLines`; defaults to one line. */
  maxLines?: number;
  minLines?: number;
  enabled?: boolean;
  autocorrect?: boolean;
  /** Space kept below the field when it is scrolled into view above the keyboard. */
  scrollMargin?: number;
  onChanged?(text: string): void;
  /** Called when the action key is pressed. 'done' then blurs the field, 'next' focuses the next one. */
  onSubmitted?(text: string): void;
}

const inputModes = {
  text: 'text',
  multiline: 'text',
  number: 'numeric',
  phone: 'tel',
  email: 'email',
  // A Latin keyboard without suggestions.
  visiblePassword: 'email',
} as const;

const REVEAL_DELAY_MS = 100;
/** Keeps the frame around a field visible when the field is scrolled to the top. */
const SCROLL_MARGIN_TOP = 20;

/** The focused field, tracked so that a page's first `autofocus` wins. */
let focused: TextFieldState | null = null;

class TextFieldState extends State<TextFieldProps> {
  private element: TextElement | null = null;
  private readonly ownController = new TextEditingController();
  private readonly ownFocus = new FocusNode();
  private readonly text = this.own(new Follower(() => this.grow()));
  private isComposing = false;

  private get controller(): TextEditingController {
    return this.widget.controller ?? this.ownController;
  }

  private get focus(): FocusNode {
    return this.widget.focusNode ?? this.ownFocus;
  }

  override initState() {
    this.own(this.ownController);
    this.own(this.ownFocus);
    this.followRoute();
    this.followKeyboard();
  }

  override didUpdateWidget({ controller = this.ownController, focusNode = this.ownFocus }: TextFieldProps) {
    if (controller !== this.controller) {
      controller.attach(null);
      this.controller.attach(this.element);
    }
    if (focusNode !== this.focus) {
      focusNode.attach(null);
      this.focus.attach(this.element);
    }
  }

  override afterBuild() {
    this.text.follow(this.controller);
    this.grow();
  }

  override dispose() {
    if (focused === this) focused = null;
  }

  build() {
    const { hint, keyboardType = 'text', enabled = true, autocorrect = true, obscureText } = this.widget;
    const plain = !autocorrect || keyboardType === 'visiblePassword' || obscureText;
    const props = {
      className: 'tk-field tk-hit',
      ref: this.takeElement,
      style: this.style(),
      placeholder: hint,
      inputMode: inputModes[keyboardType],
      enterKeyHint: this.action === 'newline' ? ('enter' as const) : this.action,
      disabled: !enabled,
      autoComplete: 'off',
      autoCorrect: plain ? 'off' : 'on',
      autoCapitalize: plain ? 'none' : 'sentences',
      spellCheck: false,
      onInput: this.read,
      onCompositionStart: () => void (this.isComposing = true),
      onCompositionEnd: this.endComposition,
      onKeyDown: this.pressKey,
      onFocus: this.tellFocus,
      onBlur: this.tellFocus,
    };
    if (this.isMultiline) return <textarea {...props} rows={this.widget.minLines ?? 1} />;
    return <input {...props} type={obscureText ? 'password' : 'text'} />;
  }

  private get isMultiline(): boolean {
    return (this.widget.maxLines ?? 1) > 1;
  }

  private get action(): TextInputAction {
    return this.widget.textInputAction ?? (this.isMultiline ? 'newline' : 'done');
  }

  private get textStyle(): TextStyle {
    return DefaultTextStyle.of(this.context).style.merge(this.widget.style);
  }

  private style(): CSSProperties {
    const { textAlign, hintStyle, cursorColor, scrollMargin } = this.widget;
    const hint = glyphCss(this.textStyle.merge(hintStyle));
    const style: Record<string, unknown> = {
      ...glyphCss(this.textStyle),
      textAlign,
      caretColor: cursorColor === undefined ? undefined : cssColor(cursorColor),
      scrollMarginTop: SCROLL_MARGIN_TOP,
      scrollMarginBottom: scrollMargin,
      '--hint-color': hint.color,
      '--hint-size': hint.fontSize,
      '--hint-family': hint.fontFamily,
      '--hint-weight': hint.fontWeight,
    };
    return style;
  }

  /** Blurs the field when another route covers its page, and restores the focus when that route closes. */
  private followRoute(): void {
    const { route } = this.context;
    if (!route) return;
    let hadFocus = false;
    const follow = () => {
      if (route.isCurrent && hadFocus) {
        this.focus.requestFocus();
        // A fully covered page is hidden, and can take the focus only once it is visible again.
        hadFocus = !this.focus.hasFocus;
      } else if (!route.isCurrent && this.focus.hasFocus) {
        hadFocus = true;
        this.focus.unfocus();
      }
    };
    this.own(route.secondaryAnimation.listen(follow));
    void route.popped.then(() => this.focus.unfocus());
  }

  /** The browser reveals a focused field too, but before the page has made room for the keyboard. */
  private followKeyboard(): void {
    const reveal = () => this.focus.hasFocus && this.element?.scrollIntoView({ block: 'nearest' });
    this.own(screen.listen(() => screen.keyboardHeight > 0 && this.after(REVEAL_DELAY_MS, reveal)));
  }

  private readonly takeElement = (element: TextElement | null) => {
    this.element = element;
    this.controller.attach(element);
    this.focus.attach(element);
    if (element && this.widget.autofocus && focused?.context.route !== this.context.route) this.focus.requestFocus();
  };

  private readonly endComposition = () => {
    this.isComposing = false;
    this.read();
  };

  private readonly read = () => {
    const element = this.element!;
    const typed = element.value;
    const { text, caret } = limitText(typed, element.selectionStart ?? typed.length, this.widget);
    if (text !== typed && !this.isComposing) {
      element.value = text;
      element.setSelectionRange(caret, caret);
    }
    if (text === this.controller.text) return;
    this.controller.take(text);
    this.widget.onChanged?.(text);
  };

  private readonly pressKey = (event: KeyboardEvent) => {
    // The Enter that commits a composition belongs to the IME.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing || this.action === 'newline') return;
    event.preventDefault();
    if (this.action === 'next') this.focusNext();
    else this.focus.unfocus();
    this.widget.onSubmitted?.(this.controller.text);
  };

  private focusNext(): void {
    const fields = [...document.querySelectorAll<HTMLElement>('.tk-field:enabled')];
    const next = fields[fields.indexOf(this.element!) + 1];
    if (next) next.focus();
    else this.focus.unfocus();
  }

  private readonly tellFocus = () => {
    if (this.focus.hasFocus) focused = this;
    else if (focused === this) focused = null;
    this.focus.notifyListeners();
  };

  private grow(): void {
    const { element } = this;
    if (!element || !this.isMultiline) return;
    element.style.height = 'auto';
    const highest = this.widget.maxLines! * lineHeight(this.textStyle);
    element.style.height = `${Math.min(element.scrollHeight, highest)}px`;
  }
}

export const TextField = view(TextFieldState);
