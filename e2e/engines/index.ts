/**
 * Runs a flow on a `Phone`, in each of the given browser engines:
 *
 *     testIn(['Chromium 110', 'WebKit'], 'opens the profile tab', async (phone) => {
 *       await phone.start();
 *       await phone.tap('我的');
 *       await phone.see('单词本');
 *     });
 */
import type { LaunchOptions } from 'playwright';
import { expect, inject, test } from 'vitest';
import { chromium110Path, whyNoChromium110, whyNoWebKit } from '../../tools/engines.mjs';
import { sharedBrowser } from './browsers';
import { openChromiumPage } from './chromium';
import { Phone } from './phone';
import { launchWebKit } from './webkit';

const openChromium = async (options: LaunchOptions) => openChromiumPage(await sharedBrowser(options));

const engines = {
  Chromium: { whyNot: () => undefined, launch: () => openChromium(inject('chromium')) },
  'Chromium 110': {
    whyNot: whyNoChromium110,
    launch: () => openChromium({ executablePath: chromium110Path, args: ['--disable-gpu', '--no-zygote'] }),
  },
  WebKit: { whyNot: whyNoWebKit, launch: launchWebKit },
};

export type Engine = keyof typeof engines;
export type { Phone };

/** Defines a test for each engine, with empty storage. An engine that is not installed is skipped, with the reason. */
export function testIn(names: Engine[], title: string, flow: (phone: Phone) => Promise<void>) {
  for (const name of names) {
    test(`${name}: ${title}`, async ({ skip, onTestFinished }) => {
      const reason = engines[name].whyNot();
      if (reason) skip(reason);
      const driver = await engines[name].launch();
      onTestFinished(() => driver.close());
      const phone = new Phone(driver, inject('appUrl'));
      await flow(phone);
      expect(await phone.mismatches()).toEqual([]);
    });
  }
}
