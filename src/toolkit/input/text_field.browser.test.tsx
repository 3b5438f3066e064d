/*
 * Drives real text fields in a browser with typed keys, raw input-method commands and programmatic
 * writes, then compares what the DOM element shows with what the controller and focus nodes
 * report. A shared helper mounts and focuses a single field for the tests on limits,
 * notifications, submitting and growth. The two focus tests mount their own trees, because they
 * need several fields or routes at once.
 */
import { describe, expect, it, vi } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import {
  Column,
  DialogRoute,
  FocusNode,
  GlobalKey,
  Navigator,
  type NavigatorState,
  PageRoute,
  TextEditingController,
  TextField,
  type TextFieldProps,
  TextStyle,
} from '@/toolkit';
import { holdTime, type Shown, settle, show, wait } from '../testing';

holdTime();

let shown: Shown;

interface InputMethod {
  send(method: 'Input.insertText', params: { text: string }): Promise<void>;
  send(
    method: 'Input.imeSetComposition',
    params: { text: string; selectionStart: number; selectionEnd: number },
  ): Promise<void>;
}
const inputMethod = cdp() as unknown as InputMethod;
/**
 * Both selection offsets equal the text length, so the caret sits at the end of the composition.
 */
const compose = (text: string) =>
  inputMethod.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
/** Commits an IME composition with this text; without a composition it acts as a paste. */
const insert = (text: string) => inputMethod.send('Input.insertText', { text });

/**
 * `controller` comes after the spread so that the returned controller is always the one in use.
 * The style gives lines of 16 × 1.5 = 24 px, which the growth test relies on. Focus is needed
 * because the input commands carry no target element.
 */
async function field(props: TextFieldProps = {}) {
  const controller = props.controller ?? new TextEditingController();
  const style = new TextStyle({ fontSize: 16, height: 1.5 });
  shown = await show(
    <Column>
      <TextField style={style} {...props} controller={controller} />
    </Column>,
  );
  const element = shown.element.querySelector<HTMLInputElement>('.tk-field')!;
  element.focus();
  return { controller, element };
}

describe('limits', () => {
  it('leave an IME composition in the field, but not in its controller, and count graphemes', async () => {
    const changes: string[] = [];
    const { controller, element } = await field({ maxLength: 3, onChanged: (text) => changes.push(text) });
    await compose('nihao');
    // Rewriting the element would disturb the composition, so only the controller receives the
    // text cut to three graphemes.
    expect([element.value, controller.text]).toEqual(['nihao', 'nih']);
    await insert('你好');
    expect(controller.text).toBe('你好');
    await insert('👨‍👩‍👧');
    // The family emoji is several code points but one grapheme, so the total is exactly 3.
    expect(controller.text).toBe('你好👨‍👩‍👧');
    await compose('ma');
    await insert('吗');
    // The field is already full, so the text before the caret is cut back to three graphemes and
    // the element is rewritten once the composition is over.
    expect([controller.text, element.value]).toEqual(['你好👨‍👩‍👧', '你好👨‍👩‍👧']);
    expect(changes.at(-1)).toBe('你好👨‍👩‍👧');
  });

  it('filter and truncate a paste, and keep the text around it', async () => {
    const { controller, element } = await field({
      allow: /\d/,
      maxLength: 6,
      controller: new TextEditingController('1290'),
    });
    element.setSelectionRange(2, 2);
    await insert('a3-4 5');
    // The part before the caret, '12a3-4 5', filters to '12345'. The '90' after it is kept whole,
    // leaving 6 - 2 = 4 places, hence '1234' and a caret at 4.
    expect(controller.text).toBe('123490');
    expect(controller.selection).toEqual({ start: 4, end: 4 });
  });

  it('do not apply to programmatic writes', async () => {
    const { controller, element } = await field({ allow: /\d/, maxLength: 2 });
    controller.text = 'abc';
    expect(element.value).toBe('abc');
  });
});

it('notifies listeners once per change, typed or programmatic', async () => {
  const { controller, element } = await field();
  const heard: string[] = [];
  controller.addListener(() => heard.push(controller.text));
  await userEvent.type(element, 'ab');
  controller.text = 'xyz';
  // An equal text returns early, so this adds no entry to `heard`.
  controller.text = 'xyz';
  expect(controller.selection).toEqual({ start: 3, end: 3 });
  controller.clear();
  expect(heard).toEqual(['a', 'ab', 'xyz', '']);
  expect(element.value).toBe('');
});

it('the action key submits, unless it commits a composition', async () => {
  const onSubmitted = vi.fn();
  const focusNode = new FocusNode();
  const { element } = await field({ onSubmitted, focusNode, maxLines: 3, textInputAction: 'done' });
  element.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', isComposing: true, bubbles: true }));
  expect(onSubmitted).not.toHaveBeenCalled();
  // The explicit 'done' overrides the 'newline' default of a multiline field, so Enter submits and
  // blurs instead of breaking the line.
  await userEvent.type(element, 'hi{Enter}');
  expect(onSubmitted.mock.calls).toEqual([['hi']]);
  expect(focusNode.hasFocus).toBe(false);
});

it('the first autofocus field gets the focus, and focus nodes can move it', async () => {
  const [first, second] = [new FocusNode(), new FocusNode()];
  const heard: string[] = [];
  first.addListener(() => heard.push(`first ${first.hasFocus}`));
  second.addListener(() => heard.push(`second ${second.hasFocus}`));
  shown = await show(
    <Column>
      <TextField focusNode={first} autofocus textInputAction="next" />
      <TextField focusNode={second} autofocus />
    </Column>,
  );
  expect(first.hasFocus).toBe(true);
  await userEvent.keyboard('{Enter}');
  expect(second.hasFocus).toBe(true);
  second.unfocus();
  await settle();
  // The second field's autofocus is skipped because a field on the same route already has the
  // focus, so its first entry comes from Enter. The browser blurs the old field before it focuses
  // the new one.
  expect(heard).toEqual(['first true', 'first false', 'second true', 'second false']);
});

it('a field blurs while a dialog covers its page, and when the page closes', async () => {
  const [below, focusNode] = [new FocusNode(), new FocusNode()];
  const navigator = new GlobalKey<NavigatorState>();
  const page = (node: FocusNode) => new PageRoute(() => <TextField focusNode={node} autofocus />);
  shown = await show(<Navigator globalKey={navigator} initialRoutes={() => [page(below)]} />);
  const { currentState } = navigator;
  currentState!.push(page(focusNode));
  await wait(500);
  expect([below.hasFocus, focusNode.hasFocus]).toEqual([false, true]);
  currentState!.push(new DialogRoute(() => null));
  // Nothing is awaited after the push, so the blur has to happen during the push itself.
  expect(focusNode.hasFocus).toBe(false);
  currentState!.pop();
  await settle();
  expect(focusNode.hasFocus).toBe(true);
  currentState!.pop();
  await settle(1);
  // The closing page's field must lose the focus before the page below gets it back.
  expect(focusNode.hasFocus).toBe(false);
  await settle(3);
  expect(below.hasFocus).toBe(true);
});

it('a multiline field grows with its text up to maxLines', async () => {
  const { controller, element } = await field({ minLines: 2, maxLines: 4 });
  const heights = [element.offsetHeight];
  for (const lines of [3, 9]) {
    // The trailing newline counts as an empty last line, so `lines - 1` repeats make `lines`
    // lines.
    controller.text = '行\n'.repeat(lines - 1);
    heights.push(element.offsetHeight);
  }
  expect(heights).toEqual([48, 72, 96]);
});
