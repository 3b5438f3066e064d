import { expect, it } from 'vitest';
import { $en, $zh, GeneratedLocalizationsDelegate, getLang, type Locale, S } from './i18n';

const delegate = new GeneratedLocalizationsDelegate();
const supported = delegate.supportedLocales;
const zh: Locale = { languageCode: 'zh', countryCode: '' };
const zhCN: Locale = { languageCode: 'zh', countryCode: 'CN' };
const fr: Locale = { languageCode: 'fr', countryCode: '' };

it('loads the strings for a locale without a country', () => {
  expect([getLang(zh), getLang(zhCN), getLang({ languageCode: 'zh' }), getLang(null)]).toEqual([
    'zh',
    'zh_CN',
    'zh',
    undefined,
  ]);
  expect(delegate.load(zh)).toBe($zh);
  expect(S.current?.coupon).toBe('优惠券');
  expect([$en, $zh]).not.toContain(delegate.load(zhCN));
});

it('resolves to the first preferred locale if supported, else to the fallback', () => {
  expect([zh, zhCN, { languageCode: 'zh' }, null].map((locale) => delegate.isSupported(locale))).toEqual([
    true,
    false,
    false,
    false,
  ]);
  const resolve = delegate.listResolution(zh);
  expect([resolve([fr, supported[0]], supported), resolve([], supported), resolve([supported[0]], supported)]).toEqual([
    zh,
    zh,
    supported[0],
  ]);
  const without = delegate.listResolution();
  expect([without(null, supported), without([fr], supported)]).toEqual([supported[0], undefined]);
});
