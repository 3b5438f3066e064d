/** Localised strings and locale resolution. */
import { type BuildContext, inherited } from '@/toolkit';

export interface Locale {
  readonly languageCode: string;
  readonly scriptCode?: string;
  /** `undefined` and "" are different country codes. */
  readonly countryCode?: string;
}

/** The localised strings. There is no English translation, so every locale uses these. */
export class S {
  /** The most recently loaded strings. */
  static current?: S;

  /** Returns the strings provided above `context`. */
  static of(context: BuildContext | null | undefined): S | undefined {
    return Localizations.of(context);
  }

  readonly textDirection = 'ltr';

  readonly acceptAndAgree = '我已阅读并同意';
  readonly userAgree = '“用户协议”';
  readonly andUser = '和用户';
  readonly userPrivate = '“隐私政策”';
  readonly quickLogin = '一键登录';
  readonly otherLogin = '其他方式登录';
  readonly certification = '认证';

  readonly coupon = '优惠券';
  readonly coupon_unused = '未使用';
  readonly coupon_used = '已使用';
  readonly coupon_invalid = '已失效';
  readonly coupon_use_now = '立即使用';
  readonly coupon_discount = '折';
  readonly coupon_deadline = '有效期至：';

  readonly pay_record = '明细记录';
  readonly pay_record_day = '天';
  readonly pay_record_refund = '已退款';
  readonly date_year = '年';
  readonly date_month = '月';
  readonly date_day = '日';
}

/** Provides the loaded strings to descendant views. */
export const Localizations = inherited<S>();

const base = new S();
export const $en = new S();
export const $zh = new S();

export type LocaleListResolution = (
  preferred: readonly Locale[] | null | undefined,
  supported: readonly Locale[],
) => Locale | undefined;

export class GeneratedLocalizationsDelegate {
  readonly supportedLocales: readonly Locale[] = [
    { languageCode: 'en', countryCode: '' },
    { languageCode: 'zh', countryCode: '' },
  ];

  isSupported(locale?: Locale | null): boolean {
    return this._isSupported(locale, true);
  }

  load(locale?: Locale | null): S {
    const lang = getLang(locale);
    S.current = lang === 'en' ? $en : lang === 'zh' ? $zh : base;
    return S.current;
  }

  /** Returns a resolver that picks the app's locale. Only the first preferred locale is considered. */
  listResolution(fallback?: Locale, withCountry = true): LocaleListResolution {
    return (preferred, supported) =>
      preferred?.length ? this._resolve(preferred[0], fallback, supported, withCountry) : (fallback ?? supported[0]);
  }

  private _isSupported(locale: Locale | null | undefined, withCountry: boolean): boolean {
    return this.supportedLocales.some(
      ({ languageCode, countryCode }) =>
        languageCode === locale?.languageCode && (countryCode === locale.countryCode || (!withCountry && !countryCode)),
    );
  }

  private _resolve(
    locale: Locale,
    fallback: Locale | undefined,
    supported: readonly Locale[],
    withCountry: boolean,
  ): Locale | undefined {
    if (!this._isSupported(locale, withCountry)) return fallback;
    const languageOnly = { languageCode: locale.languageCode, countryCode: '' };
    return [locale, languageOnly].find((wanted) => supported.some((it) => isSame(it, wanted))) ?? fallback;
  }
}

/** Returns the locale's tag, such as "zh" or "zh_CN". */
export function getLang(locale?: Locale | null): string | undefined {
  if (!locale) return undefined;
  const { languageCode, scriptCode, countryCode } = locale;
  if (countryCode === '') return languageCode;
  return [languageCode, scriptCode, countryCode].filter((subtag) => subtag !== undefined).join('_');
}

function isSame(a: Locale, b: Locale): boolean {
  return a.languageCode === b.languageCode && a.scriptCode === b.scriptCode && a.countryCode === b.countryCode;
}
