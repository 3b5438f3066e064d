/** The server sends phonetics and phonemes with or without their enclosing slashes. */

const stripSlashes = (text: string) => text.replace(/^\//, '').replace(/\/$/, '');

export function addPhoneticSlash(text: string): string {
  return text === '' || text === '/' ? '' : `/${stripSlashes(text)}/`;
}

/** Splits a phonetic into its characters and marks the first occurrence of each phoneme. */
export function markPhonemes(phonetic: string, phonemes: readonly string[]): { character: string; marked: boolean }[] {
  const bare = stripSlashes(phonetic);
  const marks = new Array<boolean>(bare.length).fill(false);
  for (const phoneme of phonemes.map(stripSlashes)) {
    const start = bare.indexOf(phoneme);
    if (start >= 0) marks.fill(true, start, start + phoneme.length);
  }
  return marks.map((marked, index) => ({ character: bare[index], marked }));
}
