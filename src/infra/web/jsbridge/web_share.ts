/** Sharing what a web page describes with "title", "desc", "image" and "url". Throws if one of them is not a string. */
import { ShareDialog } from '@/infra/share/share_dialog';
import type { ShareType } from '@/infra/share/share_type';
import { ShareUtil } from '@/infra/share/share_util';
import { EventLogUtil } from '@/infra/util/log/event_log_util';
import type { BridgeMap } from '@/packages/web_view';
import { Fields, isMap, unwatched } from '@/platform';
import type { BuildContext } from '@/toolkit';

/**
 * The fields are read before the dialog opens, so a bad one throws to the caller and nothing is
 * shown. `shareDone` receives true for a friend and false for moments.
 */
export function showWebShareSheet(context: BuildContext, info: BridgeMap, shareDone?: (toFriend: boolean) => void) {
  const { title, desc, image, url, logParams } = readShareInfo(info);
  const link = { title, description: desc, thumbUrl: image, pageUrl: url, logParams };
  void ShareDialog.showDialog(context, { ...link, shareDone });
}

/**
 * Returns before the share has ended. Bad fields throw here at once, whereas a failure of the
 * share itself stays with `unwatched`.
 */
export function shareWebLink(shareType: ShareType, info: BridgeMap): void {
  const { title, desc, image, url, logParams } = readShareInfo(info);
  void unwatched(ShareUtil.doShare({ shareType, title, summary: desc, imgUrl: image, webUrl: url, logParams }));
}

function readShareInfo(info: BridgeMap) {
  const fields = new Fields(info);
  const [title, desc, image, url] = ['title', 'desc', 'image', 'url'].map((key) => fields.text(key));
  return { title, desc, image, url, logParams: logParamsOf(info) };
}

/**
 * `gd_ext_json` wins over `content_type` if both are there. It may be a map or JSON text;
 * {"content_type":"report","other":1} gives 'report' and an undefined `enter_from`. Anything that
 * is not a map gives no parameters.
 */
function logParamsOf({ gd_ext_json, content_type }: BridgeMap): BridgeMap {
  if (gd_ext_json == null) return { content_type };
  const extra = typeof gd_ext_json === 'string' ? EventLogUtil.createJsonObject(gd_ext_json) : gd_ext_json;
  return isMap(extra) ? { content_type: extra.content_type, enter_from: extra.enter_from } : {};
}
