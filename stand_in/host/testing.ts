/** Reads the channel reference in the host's documentation, for the tests that keep it true. */
import documentation from '../../docs/native_host.md?raw';

const sections = documentation.split('\n## Channel reference')[1]!.split('\n### ').slice(1);

/** The names in the first column of a section's table. */
const namesIn = (section: string) =>
  [...section.matchAll(/^\| (`.*?) \|/gm)].flatMap(([, cell]) => cell!.replaceAll('`', '').split(', ')).sort();

/** The sorted methods by channel. `ID` in a channel's name stands for a view's or a player's id. */
export const documentedMethods: Record<string, string[]> = Object.fromEntries(
  sections.filter((section) => section.startsWith('`')).map((section) => [section.split('`')[1], namesIn(section)]),
);

export const documentedEventChannels = namesIn(sections.find((section) => section.startsWith('Event channels'))!);
