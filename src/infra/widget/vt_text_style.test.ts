import { expect, test } from 'vitest';
import { TextFont } from '@/constants/fonts';
import { VTTextStyle, type VTTextStyleOptions } from './vt_text_style';

const chinese = { fontFamily: 'PingFang SC', fontWeight: 400 };

test.each<[VTTextStyleOptions, object]>([
  [
    { font: TextFont.PingFangSCSemibold, fontSize: 16 },
    { fontFamily: 'PingFang SC', fontWeight: 600, height: 1.5 },
  ],
  [
    { font: TextFont.PingFangSCLight, fontSize: 12 },
    { ...chinese, height: 20 / 12 },
  ],
  [
    { font: TextFont.AvenirNextBold, fontSize: 20 },
    { fontFamily: 'AvenirNext-Bold', fontWeight: undefined, height: 1.4 },
  ],
  [
    { fontSize: 16, lineHeight: 20, height: 2 },
    { ...chinese, height: 1.25 },
  ],
  [
    { fontSize: 16, lineHeight: 24, nullHeight: true },
    { ...chinese, height: undefined },
  ],
  [
    { lineHeight: 24, height: 2 },
    { ...chinese, height: 2 },
  ],
])('%o', (options, style) => {
  expect(new VTTextStyle(options)).toMatchObject(style);
});
