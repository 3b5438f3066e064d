import { expect, test } from 'vitest';
import { TextFont } from '@/constants/fonts';
import { TextStyle } from '@/toolkit';
import { readOperations } from './rich_text_json';
import { HexStrToColor, type RichTextStyles, runStyle } from './rich_text_style';

const GREEN = 0xff0ccc8c;
const line = { decoration: 'underline', decorationColor: GREEN, decorationStyle: 'solid', decorationThickness: 1 };
const wholeStyle = new TextStyle({ fontSize: 20, color: 7 });
const markupStyle = new TextStyle({ color: 0xffd2f250, decoration: 'none' });
const boldStyle = new TextStyle({ color: 0xff1f2229 });

/** Returns the style for the given attributes JSON, without its unset fields. */
function look(json: string, isEnglish: boolean, styles: Partial<RichTextStyles> = {}) {
  const [operation] = readOperations(`[{"insert":"a","attributes":${json}}]`)!;
  const font = isEnglish ? TextFont.AvenirNextMedium : TextFont.PingFangSCRegular;
  const style = runStyle(operation!.attributes, font, isEnglish, { boldStyle, wholeStyle, ...styles });
  return JSON.parse(JSON.stringify(style));
}

const english = { inherit: true, fontFamily: 'AvenirNext-Medium' };
const chinese = { inherit: true, fontFamily: 'PingFang SC' };
const bold = { color: 0xff1f2229, fontSize: 20 };

test.each<[string, boolean, object]>([
  ['{}', true, english],
  ['"bold"', false, chinese],
  ['{"bold":true}', true, { ...english, ...bold, fontFamily: 'AvenirNext-Bold' }],
  ['{"bold":true}', false, { ...chinese, ...bold, fontWeight: 600 }],
  ['{"bold":1,"markup":"true"}', true, english],
  ['{"markup":true}', true, { ...english, ...line, color: GREEN }],
  ['{"underline":true,"color":"#ff6262"}', false, { ...chinese, ...line, color: 0xffff6262 }],
  ['{"markup":true,"color":""}', true, { ...english, ...line }],
  ['{"font-size":16}', true, english],
  ['{"font-size":16.0,"decoration-thickness":2e0}', true, { ...english, fontSize: 16, decorationThickness: 2 }],
  ['{"decoration-style":"Wavy","background-color":"80FFFFFF"}', true, { ...english, backgroundColor: 0x80ffffff }],
])('%s (English: %s)', (json, isEnglish, expected) => {
  expect(look(json, isEnglish)).toEqual(expected);
});

test('the markup style inherits from the style of the whole text', () => {
  expect(look('{"markup":true}', true, { markupStyle })).toEqual({
    ...{ ...english, ...line },
    ...{ color: 0xffd2f250, decoration: 'none', fontSize: 20 },
  });
});

test.each([
  ['#0ccc8c', GREEN],
  ['#800CCC8C', 0x800ccc8c],
  ['#abc', 0xabc],
  ['', undefined],
  ['red', undefined],
  [`${'1'.repeat(400)}00ff00ff`, 0x00ff00ff],
])('parses the colour %s', (text, color) => {
  expect(HexStrToColor.fromHexStr(text)).toBe(color);
});

test('preserves numbers inside strings, and rejects invalid JSON', () => {
  expect(readOperations(String.raw`[{"insert":"I'm \"16\", 1."}, 5, {"insert":3}]`)).toEqual([
    { insert: 'I\'m "16", 1.', attributes: undefined },
  ]);
  expect(readOperations('[01]')).toBeUndefined();
  expect(readOperations(`["${'a'.repeat(1e6)}`)).toBeUndefined();
});
