/** The prompt that asks for a rating in the app store. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { navigatorKey } from '@/global';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { RouterUtil } from '@/infra/router/router_util';
import { SpUtil } from '@/infra/util/sp_util';
import { PictureDialogCard } from '@/infra/widget/dialog/picture_dialog_card';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { parseJsonObject } from '@/packages/vt_value';
import { debugPrint } from '@/platform';
import { BackScope, Center, DialogRoute, Padding, Text, useBuildContext } from '@/toolkit';

const PAUSE_MS = 30 * 24 * 60 * 60 * 1000;
const STORE_DELAY_MS = 300;
const FEEDBACK_DELAY_MS = 100;

export class AppStoreFavourableComment {
  private static _detected = false;

  /** Resolves with true at most once per run, and only if this version has not shown the prompt for 30 days. */
  static async shouldShow({ inHome = true } = {}): Promise<boolean> {
    if (!inHome || AppStoreFavourableComment._detected) return false;
    AppStoreFavourableComment._detected = true;
    const times = await readShownTimes();
    if (Object.keys(times).length === 0) return true;
    const shownAt = parseTime(times[`${await CommonPlugin.getVersion()}`]);
    return Number.isNaN(shownAt) || Date.now() - shownAt >= PAUSE_MS;
  }

  /** Resolves when the prompt has closed. */
  static async show(): Promise<void> {
    const options = { barrierDismissible: false, barrierColor: Palette.scrim };
    recordShown().catch(debugPrint);
    await navigatorKey.currentState?.push(new DialogRoute(() => <RatingPrompt />, options));
  }

  /** Starts a new run, for tests. */
  static forget(): void {
    AppStoreFavourableComment._detected = false;
  }
}

/** When the prompt was last shown, by app version. An unreadable record counts as none. */
async function readShownTimes(): Promise<Record<string, unknown>> {
  return parseJsonObject((await SpUtil.getInstance()).getString(SpKeys.appStoreFavourableDialog)) ?? {};
}

async function recordShown(): Promise<void> {
  const times = { ...(await readShownTimes()), [`${await CommonPlugin.getVersion()}`]: formatTime(new Date()) };
  await (await SpUtil.getInstance()).putString(SpKeys.appStoreFavourableDialog, JSON.stringify(times));
}

/** Local time as "2021-03-05 20:11:02.123". */
function formatTime(date: Date): string {
  const shifted = new Date(date.getTime() - date.getTimezoneOffset() * 60_000);
  return shifted.toISOString().slice(0, -1).replace('T', ' ');
}

/** Returns NaN for anything but a stored time. Microseconds are ignored. */
function parseTime(text: unknown): number {
  const match = /^(\d{4}-\d\d-\d\d) (\d\d:\d\d:\d\d(?:\.\d{3})?)/.exec(String(text));
  return match ? Date.parse(`${match[1]}T${match[2]}`) : Number.NaN;
}

const linkStyle = semibold(14, Palette.green);

function RatingPrompt() {
  const context = useBuildContext();
  const closeThen = (delayMs: number, action: () => unknown) => () => {
    if (!context.route?.isActive) return;
    context.route.close();
    // Not owned: the action follows the closing of this dialog.
    setTimeout(action, delayMs);
  };
  const place = context.overlay?.context ?? null;
  return (
    <BackScope onBack={() => false}>
      <Center>
        <PictureDialogCard
          picture="assets/images/others/appstore_favourable_logo.png"
          title="求赞求鼓励"
          titleFont={TextFont.PingFangSCSemibold}
          text="喜欢晴砚英语启航版吗？为我点个赞吧"
          button="五星鼓励"
          onTapButton={closeThen(STORE_DELAY_MS, () => CommonPlugin.scoreMarket())}
          footer={
            <VTGestureDetector
              behavior="opaque"
              onTap={closeThen(FEEDBACK_DELAY_MS, () => RouterUtil().navigator(place, '//feed_back'))}
            >
              <Padding padding={{ horizontal: 10, vertical: 5 }}>
                <Text style={linkStyle}>吐槽一下</Text>
              </Padding>
            </VTGestureDetector>
          }
          closeIcon="assets/images/others/appstore_favourable_close.png"
          onTapClose={() => context.route?.close()}
        />
      </Center>
    </BackScope>
  );
}
