/** Merges the tables that areas of the app declare. Throws if two share a name, since one would replace the other. */
export function mergeAreas<T extends object>(tables: readonly (T | undefined)[]): T {
  const entries = tables.flatMap((table) => Object.entries(table ?? {}));
  const repeated = entries.find(([name], at) => entries.findIndex(([other]) => other === name) < at);
  if (repeated) throw new Error(`Two areas declare ${repeated[0]}`);
  return Object.fromEntries(entries) as T;
}
