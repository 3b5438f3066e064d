/** The host's notice of a newer version, as the dialog shows it. */
import { VersionHelper } from '@/infra/plugin/version';
import { optionalText } from '@/infra/util/string_util';
import { Value } from '@/packages/vt_value';
import { debugPrint } from '@/platform';

export interface UpdateInfo {
  readonly title: string;
  readonly version: string;
  readonly content: string;
  /** The learner can't go on without the update. */
  readonly forceUpdate: boolean;
}

/** Nothing when the notice lacks a title, a version or a content. */
export async function fetchUpdateInfo(options?: { isActive?: boolean }): Promise<UpdateInfo | undefined> {
  const notice = await VersionHelper.fetchUpdateInfo(options);
  debugPrint(`updateInfo:${JSON.stringify(notice ?? null)}`);
  const title = optionalText(notice?.title);
  const version = optionalText(notice?.version);
  const content = optionalText(notice?.content);
  if (title === undefined || version === undefined || content === undefined) return undefined;
  return { title, version, content, forceUpdate: new Value(notice).at('forceUpdate').boolValue };
}
