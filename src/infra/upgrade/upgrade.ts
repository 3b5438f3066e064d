/** Fetches the host's update notice for the upgrade dialog. */
import { VersionHelper } from '@/infra/plugin/version';
import { optionalText } from '@/infra/util/string_util';
import { Value } from '@/packages/vt_value';
import { debugPrint } from '@/platform';

export interface UpdateInfo {
  readonly title: string;
  readonly version: string;
  readonly content: string;
  /** The app can't be used until it is updated. */
  readonly forceUpdate: boolean;
}

/** Resolves with undefined if the notice lacks a title, version or content. */
export async function fetchUpdateInfo(options?: { isActive?: boolean }): Promise<UpdateInfo | undefined> {
  const notice = await VersionHelper.fetchUpdateInfo(options);
  debugPrint(`updateInfo:${JSON.stringify(notice ?? null)}`);
  const title = optionalText(notice?.title);
  const version = optionalText(notice?.version);
  const content = optionalText(notice?.content);
  if (title === undefined || version === undefined || content === undefined) return undefined;
  return { title, version, content, forceUpdate: new Value(notice).at('forceUpdate').boolValue };
}
