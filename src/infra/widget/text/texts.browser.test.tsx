/*
 * Renders `LanguageText` and `JsonRichText` in a real browser and checks the text, fonts and
 * colours that result, along with the events reported through `TallyoUtil`. The tests share
 * `shown`, the view rendered last, which `runs` and `word` read, so a view has to be shown before
 * either is called. `JsonRichText` is mostly shown on a page inside a `Navigator`, because the
 * word card is closed through `navigatorKey`. The event spy is shared too and starts each test
 * empty.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { navigatorKey } from '@/global';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { fakeHost } from '@/platform/testing';
import { Box, Navigator, PageRoute, TextStyle, ViewSpan } from '@/toolkit';
import { holdTime, type Shown, show, tap, wait } from '@/toolkit/testing';
import { JsonRichText, type JsonRichTextProps } from './json_rich_text';
import { LanguageText } from './language_text';

holdTime();

let shown: Shown;
const events = vi.spyOn(TallyoUtil, 'onEventV3');

// The reset forgets the calls of the previous test, and the resolved value keeps the real method
// from running. `void` matters because Vitest would take a returned function, which a mock is, for
// a cleanup callback.
beforeEach(() => void events.mockReset().mockResolvedValue());

async function showPage(build: () => React.ReactNode): Promise<Shown> {
  const page = () => <Box color={0xffffffff}>{build()}</Box>;
  shown = await show(<Navigator globalKey={navigatorKey} initialRoutes={() => [new PageRoute(page)]} />);
  return shown;
}

/** Returns each rendered run with its font family and colour. */
function runs(): [string, string, string][] {
  return [...shown.element.querySelectorAll<HTMLElement>('.tk-text > span')].map((run) => {
    // The computed family is a whole fallback list with quoted names, so only the first is kept,
    // without its quotes.
    const { fontFamily, color } = getComputedStyle(run);
    return [run.textContent!, fontFamily.split(',')[0]!.replaceAll('"', ''), color];
  });
}

const BLACK = 'rgb(0, 0, 0)';
/**
 * Matches the whole text of a run, so "don't" is found only if the apostrophe doesn't split the
 * word.
 */
const word = (text: string) => [...shown.element.querySelectorAll('[data-run]')].find((e) => e.textContent === text)!;

describe('LanguageText', () => {
  // Punctuation can fall on either side: the "!" stays in the Latin run, while the hyphen splits
  // "well-known" into three runs.
  it.each<[string, [string, string, string][]]>([
    [
      '我爱English!',
      [
        ['我爱', 'PingFang SC', BLACK],
        ['English!', 'AvenirNext-Medium', BLACK],
      ],
    ],
    [
      'well-known',
      [
        ['well', 'AvenirNext-Medium', BLACK],
        ['-', 'PingFang SC', BLACK],
        ['known', 'AvenirNext-Medium', BLACK],
      ],
    ],
  ])('%s', async (text, expected) => {
    shown = await show(<LanguageText text={text} />);
    expect(runs()).toEqual(expected);
  });

  it('lets the caller append an inline view', async () => {
    const speaker = new ViewSpan(<b>speaker</b>);
    shown = await show(<LanguageText text="你好 there" textSpanClosure={(spans) => [...spans, speaker]} />);
    expect(shown.element.textContent).toBe('你好 therespeaker');
  });
});

describe('JsonRichText', () => {
  const showJson = (props: JsonRichTextProps) => showPage(() => <JsonRichText {...props} />);

  it('renders its content as text, never as HTML', async () => {
    // Parsed as HTML, the tag would vanish from the text and the entity would shrink to "&", so
    // comparing the text catches both.
    const insert = '<img src=x onerror=alert(1)>&amp;';
    const { element } = await showJson({ jsonValue: JSON.stringify([{ insert }]), lookUpWord: false });
    expect(element.textContent).toBe(insert);
    expect(element.querySelector('img')).toBeNull();
  });

  it('renders nothing for invalid JSON, and reports each value once', async () => {
    const sent = () => events.mock.calls.map(([event, params]) => [event, params!.cnt]);
    // This is valid JSON but an object rather than a list, and it counts as invalid too.
    const { element } = await showJson({ jsonValue: '{"insert":"a"}' });
    expect(element.textContent).toBe('');
    shown.unmount();
    const text = (jsonValue: string) => <JsonRichText jsonValue={jsonValue} lookUpWord={false} />;
    shown = await show(text('[{'));
    // Showing the same value again must not report it again, and neither must its return at the
    // end, after other values. "[]" and "null" are accepted without a report, which leaves three
    // events from seven renders.
    await shown.show(text('[{'));
    await shown.show(text('[]'));
    await shown.show(text('null'));
    await shown.show(text('16'));
    await shown.show(text('[{'));
    expect(sent()).toEqual([
      ['ex_json', '{"insert":"a"}'],
      ['ex_json', '[{'],
      ['ex_json', '16'],
    ]);
  });

  it('highlights only the tapped word while its card is open', async () => {
    fakeHost();
    const jsonValue = JSON.stringify([{ insert: "I don't 知道 it." }]);
    const { element } = await showJson({ jsonValue, position: 'bubble', wholeStyle: new TextStyle({ fontSize: 20 }) });
    expect(element.querySelectorAll('[data-run]')).toHaveLength(3);
    await tap(word("don't"));
    await wait(200);
    expect(events.mock.calls).toEqual([['click', { target_type: 'vocab', content: 'seek_word', position: 'bubble' }]]);
    // A highlighted word is recognised by its white text.
    const marked = () =>
      runs()
        .filter(([, , color]) => color === 'rgb(255, 255, 255)')
        .map(([text]) => text);
    expect(marked()).toEqual(["don't"]);
    await navigatorKey.currentState!.maybePop();
    await tap({ x: 10, y: 10 });
    await wait(300);
    // Closing the card clears the highlight, and neither that nor the tap in the corner adds a
    // second event.
    expect([marked(), events.mock.calls.length]).toEqual([[], 1]);
  });
});
