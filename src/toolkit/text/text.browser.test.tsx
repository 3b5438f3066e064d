/*
 * Checks text layout in a real browser by comparing computed styles, boxes and tap results with
 * numbers worked out from font sizes and line heights. The measuring tests lay out a span
 * invisibly, then render the same span and expect equal sizes, which ties the two users of
 * `layParagraph` together. Fonts load before the first test. The tests share one key and one
 * `shown` variable, which works because `show` unmounts its views when the test finishes.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest';
import {
  Box,
  Center,
  Column,
  DefaultTextStyle,
  FittingText,
  fitsOneLine,
  fontsReady,
  GestureDetector,
  GlobalKey,
  type MeasureOptions,
  measureText,
  measureTexts,
  RenderComparison,
  RichText,
  SizedBox,
  Text,
  TextSpan,
  TextStyle,
  type TextStyleOptions,
  ViewSpan,
} from '@/toolkit';
import { type Shown, show, tap } from '../testing';

let shown: Shown;
beforeAll(fontsReady);

const key = new GlobalKey();
/**
 * Makes the line height 8 px more than the font size: size 14 gives 22/14, so 22 px. `more` is
 * spread last and can replace any of these values.
 */
const chinese = (fontSize: number, more?: TextStyleOptions) =>
  new TextStyle({ fontFamily: 'PingFang SC', fontSize, height: (fontSize + 8) / fontSize, ...more });
const latin = (fontSize: number) => chinese(fontSize, { fontFamily: 'AvenirNext-DemiBold' });

/**
 * The runs have line heights of 24, 28 and 20 px, so lines differ in height with the runs they
 * hold. Each run sets its own family, size and height, so the different base styles of
 * `measureText` and `RichText` do not affect the comparison.
 */
const mixed = new TextSpan({
  children: [
    new TextSpan({ text: '我学习 ', style: chinese(16) }),
    new TextSpan({ text: 'English, every day', style: latin(20) }),
    new TextSpan({ text: '，从不间断。', style: chinese(12, { letterSpacing: 2 }) }),
  ],
});

describe('measuring returns the rendered size, rounded up', () => {
  it.each<[string, MeasureOptions]>([
    ['on one line', {}],
    ['wrapped', { maxWidth: 150 }],
    ['cut after two lines', { maxWidth: 100, maxLines: 2, overflow: 'ellipsis' }],
    ['with forced lines', { maxWidth: 150, strutStyle: { fontSize: 30, height: 1, forceStrutHeight: true } }],
  ])('%s', async (_, { maxWidth, ...options }) => {
    // `maxWidth` is an option of measuring only; when rendering, the surrounding `Box` sets the
    // limit.
    const size = measureText(mixed, { maxWidth, ...options });
    shown = await show(
      <Center>
        <Box maxWidth={maxWidth ?? 1000}>
          <RichText text={mixed} globalKey={key} {...options} />
        </Box>
      </Center>,
    );
    const { width, height } = key.box!;
    expect({ width: Math.ceil(width), height: Math.ceil(height) }).toEqual(size);
  });

  it('with the line height of the style', () => {
    const [one, two, wrapped] = measureTexts([
      new TextSpan({ text: '你好', style: chinese(14) }),
      new TextSpan({ text: '你\n好 world', style: chinese(14) }),
      new TextSpan({ text: '', style: chinese(14) }),
    ]);
    // The newline gives 2 * 22 = 44. The third result belongs to the empty text: it has no runs,
    // but the paragraph keeps its style's line height.
    expect([one!.height, two!.height, wrapped!]).toEqual([22, 44, { width: 0, height: 22 }]);
  });

  it('and detects whether a text needs a second line', () => {
    // The measured width is already a whole pixel, so it fits exactly and one pixel less does not.
    // The text with a newline is refused before its width is compared.
    const { width } = measureText(new TextSpan({ text: 'Unit 07 问路', style: latin(16) }));
    expect(fitsOneLine('Unit 07 问路', latin(16), width)).toBe(true);
    expect(fitsOneLine('Unit 07 问路', latin(16), width - 1)).toBe(false);
    expect(fitsOneLine('问\n路', latin(16), width)).toBe(false);
  });
});

it('a forced strut gives every line the same height, whatever its content', async () => {
  // The strut is 14 * (1.1 + 0.5) = 22.4 px, while the style alone would give 48 px. The
  // comparison is approximate because layout rounds to fractions of a pixel.
  const strutStyle = { fontSize: 14, height: 1.1, leading: 0.5, forceStrutHeight: true };
  shown = await show(
    <Column>
      <Text globalKey={key} style={latin(40)} strutStyle={strutStyle}>
        Big
      </Text>
    </Column>,
  );
  expect(key.box!.height).toBeCloseTo(22.4, 1);
});

it('text is never parsed as markup, and keeps its spaces and line breaks', async () => {
  // The string is an expression because JSX text would decode `&amp;` and collapse the spaces.
  shown = await show(<Text globalKey={key}>{'<b>a</b>  &amp;\nb'}</Text>);
  expect(key.element!.textContent).toBe('<b>a</b>  &amp;\nb');
  // A single plain run is written straight into the paragraph, without a span.
  expect(key.element!.children).toHaveLength(0);
  expect(getComputedStyle(key.element!).whiteSpace).toBe('pre-wrap');
});

it('a text inherits the enclosing default styles, and its own values win', async () => {
  shown = await show(
    <DefaultTextStyle style={new TextStyle({ fontSize: 20, color: 0xffff0000 })} textAlign="center">
      <DefaultTextStyle style={new TextStyle({ fontSize: 30 })}>
        <Text globalKey={key} style={new TextStyle({ fontWeight: 600 })}>
          hi
        </Text>
      </DefaultTextStyle>
    </DefaultTextStyle>,
  );
  const { fontSize, color, fontWeight } = getComputedStyle(key.element!);
  // The size comes from the inner default, the colour from the outer one through the merge, and
  // the weight from the text itself.
  expect([fontSize, color, fontWeight]).toEqual(['30px', 'rgb(255, 0, 0)', '600']);
});

it('an inline view follows its alignment and wraps with the words', async () => {
  const [top, middle, bottom] = [new GlobalKey(), new GlobalKey(), new GlobalKey()];
  const inline = (globalKey: GlobalKey) => <SizedBox globalKey={globalKey} width={10} height={10} />;
  const text = new TextSpan({
    style: chinese(32),
    children: [
      new ViewSpan(inline(top), 'top'),
      new ViewSpan(inline(middle), 'middle'),
      new ViewSpan(inline(bottom), 'bottom'),
      new TextSpan({ text: '好'.repeat(10) }),
      new ViewSpan(<SizedBox globalKey={key} width={60} height={10} />, 'bottom'),
    ],
  });
  shown = await show(<RichText text={text} />);
  // The line is 32 + 8 = 40 px high, so a 10 px view at the bottom starts at 30 and a centred one
  // near 15.
  expect([top.box!.top, bottom.box!.top]).toEqual([0, 30]);
  expect(Math.abs(middle.box!.top - 15)).toBeLessThan(3);
  // One line would need 30 + 320 + 60 = 410 px, so the page must be narrower than that. The second
  // line holds only this view and is just 10 px high, because a paragraph of several runs has no
  // line height of its own; hence top 40 despite the bottom alignment.
  expect(key.box).toMatchObject({ left: 0, top: 40 });
});

it('a tap goes to the run under the finger, otherwise to the enclosing detector', async () => {
  const [word, around] = [vi.fn(), vi.fn()];
  const text = new TextSpan({
    style: chinese(30),
    children: [new TextSpan({ text: '点 ' }), new TextSpan({ text: 'here', recognizer: { onTap: word } })],
  });
  shown = await show(
    <GestureDetector onTap={around}>
      <RichText text={text} />
    </GestureDetector>,
  );
  // Only runs with a recognizer carry `data-run`, so this finds "here".
  const run = shown.element.querySelector('[data-run]')!;
  const { left, top } = run.getBoundingClientRect();
  await tap({ x: left + 5, y: top + 10 });
  expect([word.mock.calls.length, around.mock.calls.length]).toEqual([1, 0]);
  // 15 px left of "here" lies in the first run, which has no recognizer, so the text does not
  // compete and the detector gets the tap.
  await tap({ x: left - 15, y: top + 10 });
  expect([word.mock.calls.length, around.mock.calls.length]).toEqual([1, 1]);
});

it('FittingText shrinks, but not below its minimum size', async () => {
  const text = (length: number) => (
    <Center>
      <SizedBox width={200}>
        <FittingText style={latin(24)} maxLines={2} minFontSize={12}>
          {'好'.repeat(length)}
        </FittingText>
      </SizedBox>
    </Center>
  );
  const fontSize = () => getComputedStyle(shown.element.querySelector('.tk-text')!).fontSize;
  shown = await show(text(16));
  // At 24 px, 8 characters fit in 200 px, so 16 fill exactly two lines.
  expect(fontSize()).toBe('24px');
  await shown.show(text(20));
  // 20 characters need 10 per line, which 21 px (189 px for 9) does not allow and 20 px does.
  expect(fontSize()).toBe('20px');
  await shown.show(text(100));
  expect(fontSize()).toBe('12px');
  await shown.show(text(3));
  // The same mounted state grows back to the full size.
  expect(fontSize()).toBe('24px');
});

it('compareTo classifies the difference between two spans', () => {
  const style = new TextStyle({ fontSize: 14, color: 1 });
  // `options` replaces values of the child only, so each difference must be found below the root.
  const span = (options = {}, text = 'a') =>
    new TextSpan({ children: [new TextSpan({ text, style, ...options })], style });
  const [base, recognizer] = [span(), { onTap() {} }];
  expect(base.compareTo(span())).toBe(RenderComparison.identical);
  expect(base.compareTo(span({ recognizer }))).toBe(RenderComparison.metadata);
  // The recognizer differs as well; the more severe difference decides.
  expect(base.compareTo(span({ recognizer, style: style.copyWith({ color: 2 }) }))).toBe(RenderComparison.paint);
  expect(base.compareTo(span({ style: style.copyWith({ fontSize: 15 }) }))).toBe(RenderComparison.layout);
  expect(base.compareTo(span({}, 'b'))).toBe(RenderComparison.layout);
});

// The newline rules out the single-line path in the first case, so the text is clamped to one line
// of 22 px. The second case gets a maximum height of 2 * 22 = 44 px.
it.each([
  ['one line with an ellipsis', { overflow: 'ellipsis' }, 22],
  ['its number of lines if it does not wrap', { softWrap: false, maxLines: 2, overflow: 'ellipsis' }, 44],
] as const)('a text is cut to %s', async (_name, options, height) => {
  const { element } = await show(
    <Column cross="start">
      <Text style={chinese(14)} {...options}>
        {'一行很长的文字\n第二行\n第三行'}
      </Text>
    </Column>,
  );
  expect(element.querySelector('.tk-text')!.getBoundingClientRect().height).toBe(height);
});
