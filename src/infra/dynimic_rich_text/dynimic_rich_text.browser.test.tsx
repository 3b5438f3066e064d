/*
 * Renders a split text whose words turn red when tapped, and checks the result in the DOM.
 * `builder` collects a controller for each mutable word, so that a test can also edit or restore
 * words directly. The collected list grows whenever the widget takes over a new text, and earlier
 * controllers stay in it.
 */
import { beforeEach, expect, it } from 'vitest';
import { SplitTextSpan } from '@/infra/rich_text/text_span/split_text_span';
import { TextStyle } from '@/toolkit';
import { type Shown, settle, show, tap } from '@/toolkit/testing';
import { DynimicRecognizerRichText } from './dynimic_recognizer_rich_text';
import type { DynimicTextController } from './dynimic_text_controller';

const red = new TextStyle({ fontSize: 20, color: 0xffff0000 });
const textOf = (text: string) => new SplitTextSpan({ text, style: new TextStyle({ fontSize: 20 }) });

let shown: Shown;
let controllers: DynimicTextController[];

const view = (text: SplitTextSpan) => (
  <DynimicRecognizerRichText
    text={text}
    builder={(controller) => {
      controllers.push(controller);
      const mark = () => {
        controller.style = red;
        controller.refresh();
      };
      return { onTap: mark };
    }}
  />
);

/**
 * Includes the space: 'one two' gives three runs, with 'two' at index 2, but two controllers, with
 * 'two' at index 1.
 */
const runs = () => [...shown.element.querySelectorAll<HTMLElement>('.tk-text > span')];
const redTexts = () =>
  runs().flatMap((run) => (getComputedStyle(run).color === 'rgb(255, 0, 0)' ? run.textContent : []));

beforeEach(() => void (controllers = []));

it("restyles one word at a time without mutating the caller's spans", async () => {
  const text = textOf('one two');
  const before = JSON.stringify(text);
  shown = await show(view(text));
  await tap(runs()[0]!);
  expect(redTexts()).toEqual(['one']);
  await tap(runs()[2]!);
  expect(redTexts()).toEqual(['two']);
  // Restores 'two', although this controller belongs to 'one': cleaning reverts whichever change
  // is active.
  controllers[0]!.clean();
  await settle();
  expect(redTexts()).toEqual([]);
  expect(JSON.stringify(text)).toBe(before);
});

it('keeps the change when re-rendered with an equivalent text', async () => {
  shown = await show(view(textOf('one two')));
  await tap(runs()[0]!);
  await shown.show(view(textOf('one two')));
  expect(redTexts()).toEqual(['one']);
  await shown.show(view(textOf('one three')));
  expect(redTexts()).toEqual([]);
  // This controller belongs to the replaced text. No change is active by now, so cleaning must
  // leave the new text as it is.
  controllers[0]!.clean();
  await tap(runs()[2]!);
  expect(redTexts()).toEqual(['three']);
});

it('can replace the text of a word', async () => {
  shown = await show(view(textOf('one two')));
  controllers[1]!.wrapper.text = '2';
  controllers[1]!.refresh();
  await settle();
  expect(shown.element.textContent).toBe('one 2');
  controllers[1]!.clean();
  await settle();
  expect(shown.element.textContent).toBe('one two');
});
