import { createElement } from 'react';
import { beforeEach, describe, expect, it } from 'vitest';
import { type BuildContext, lazyPage, type ModalRoute } from '@/toolkit';
import { RouteResult, SmartBundle, SmartRouter, UriUtil } from '.';

describe('a route URL', () => {
  it.each([
    ['//lesson_detail?lesson_id=7', '//lesson_detail', 'qvschema3024://lesson_detail'],
    ['lesson_detail', '//lesson_detail', 'qvschema3024://lesson_detail'],
    ['QVSCHEMA3024://Lesson_Detail', '//lesson_detail', 'qvschema3024://lesson_detail'],
    ['otherscheme://a/B?x=1#y', '//a/B', 'otherscheme://a/B'],
  ])('%s resolves to both route forms', (url, real, full) => {
    const complete = UriUtil.completeUrl('qvschema3024', url);
    expect([UriUtil.getRealRouteUrl(complete), UriUtil.getRouteUrl(complete)]).toEqual([real, full]);
  });

  it('form-decodes its query, keeping the last value of a repeated key', () => {
    expect(UriUtil.sliceUrlParams('//webview?url=%2Fm%2Fa%3Fb%3D1&t=a+b&t=c=d&&flag&title=正确率100%')).toEqual({
      url: '/m/a?b=1',
      t: 'c=d',
      flag: '',
      title: '正确率100%',
    });
    expect(UriUtil.sliceUrlParams(null)).toEqual({});
  });
});

describe('the bundle', () => {
  const bundle = new SmartBundle({
    n: 12,
    f: 12.5,
    t: ' 12 ',
    half: '12.5',
    word: 'abc',
    yes: 'TRUE',
    one: '1',
    b: true,
  });
  it.each([
    ['getInt', { n: 12, f: -1, t: 12, half: -1, word: -1, missing: -1, toString: -1 }],
    ['getDouble', { n: 12, f: 12.5, t: 12, half: 12.5, word: -1, b: -1 }],
    ['getString', { n: 'none', word: 'abc', constructor: 'none' }],
    ['getBoolean', { yes: true, one: false, b: true, n: true, missing: true }],
  ] as const)('%s converts texts and gives the default for the rest', (getter, cases) => {
    const fallback = { getInt: -1, getDouble: -1, getString: 'none', getBoolean: true }[getter] as never;
    const read = Object.keys(cases).map((key) => [key, bundle[getter](key, fallback)]);
    expect(Object.fromEntries(read)).toEqual({ ...cases });
    expect(new SmartBundle()[getter]('n', fallback)).toBe(fallback);
  });
});

describe('the router', () => {
  let router: SmartRouter;
  let opened: { how: string; name?: string }[];
  const target = (url: string, bundle: SmartBundle) => {
    if (url === '//broken') throw new Error('no');
    return url === '//lesson_detail' ? `lesson ${bundle.getString('lesson_id')}` : null;
  };
  const open = (how: string) => (route: ModalRoute) => {
    opened.push({ how, name: route.settings.name });
    return Promise.resolve('closed');
  };
  const navigator = {
    push: open('push'),
    pushReplacement: open('replace'),
    pushAndRemoveUntil: open('clear'),
    pop: () => opened.push({ how: 'pop' }),
  };
  const context = { navigator } as unknown as BuildContext;

  beforeEach(() => {
    opened = [];
    router = new SmartRouter().init('qvschema3024', { findTarget: target });
  });

  it('opens the page with the given navigator type, names it without the query, and lets URL parameters override the caller’s', async () => {
    const params = { lesson_id: '3', log_enter_from: 'card' };
    expect(router.getRouteIntent('//lesson_detail?lesson_id=7', params)?.target).toBe('lesson 7');
    expect(params.lesson_id).toBe('7');
    expect(await router.navigator(context, '//lesson_detail?lesson_id=7')).toBe('closed');
    await router.navigator(context, 'lesson_detail', { navigatorType: 'pushReplacement', popCurrent: true });
    const name = 'qvschema3024://lesson_detail';
    expect(opened).toEqual([{ how: 'push', name }, { how: 'pop' }, { how: 'replace', name }]);
  });

  it('ignores a second navigation to the same URL while its lazy page is loading', async () => {
    let finishLoading = () => {};
    const code = new Promise<void>((resolve) => (finishLoading = resolve));
    const Page = lazyPage<object>(() => code.then(() => () => null));
    router.init('qvschema3024', { findTarget: () => createElement(Page) });
    const results = ['//word?id=1', '//word?id=1', '//word?id=2'].map((url) => router.navigator(context, url));
    await new Promise((resolve) => setTimeout(resolve));
    expect(opened).toEqual([]);
    finishLoading();
    expect(await Promise.all(results)).toEqual(['closed', null, 'closed']);
    expect(await router.navigator(context, '//word?id=1')).toBe('closed');
  });

  it('opens the page although the calling view unmounted during a login', async () => {
    const dialog: { navigator: unknown } = { navigator };
    router.addInterceptor({
      matchInterceptRules: () => true,
      async onInterceptRoute() {
        dialog.navigator = null;
        return true;
      },
    });
    expect(await router.navigator(dialog as BuildContext, '//lesson_detail')).toBe('closed');
  });

  it('lets the first matching interceptor decide, and returns why nothing opened', async () => {
    const asked: string[] = [];
    const interceptor = (name: string, match: boolean, answer: boolean) => ({
      matchInterceptRules: () => match,
      onInterceptRoute: async () => {
        asked.push(name);
        return answer;
      },
    });
    expect(await router.navigator(context, '')).toBe(RouteResult.IntentNull);
    expect(await router.navigator(context, '  ')).toBe(RouteResult.TargetNull);
    expect(await router.navigator(context, '//broken')).toBe(RouteResult.TargetNull);
    router.addInterceptor(interceptor('a', false, true));
    router.addInterceptor(interceptor('b', true, false)).addInterceptor(interceptor('c', true, true));
    expect(await router.navigator(context, '//lesson_detail')).toBe(RouteResult.InterceptorReturn);
    expect([asked, opened]).toEqual([['b'], []]);
  });
});
