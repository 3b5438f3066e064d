/** The app's preferences, persisted in the browser. */
import { Stored } from '../stored';
import type { ChannelMethods } from '../world';

export function preferencesChannel(): ChannelMethods {
  const entries = new Stored<Record<string, unknown>>('preferences', {});
  // Wraps a change so that it is saved at once and answered with true. An edit of `entries.value`
  // outside this wrapper would be missing after a reload.
  const changing = (change: (args: any) => void) => (args: any) => {
    change(args);
    entries.save();
    return true;
  };
  return {
    load: () => entries.value,
    set: changing(({ key, value }) => {
      entries.value[key] = value;
    }),
    remove: changing((key: string) => {
      delete entries.value[key];
    }),
  };
}
