import type { WordsBookListModel } from './words_book_list_model';

type Row = WordsBookListModel;

/** The rows in display order, cut into sections by day (newest first) or by letter. It updates the rows in place. */
export class WordSections {
  readonly rows: readonly Row[];
  readonly titles: string[] = [];
  /** The index of each section's first row. */
  readonly starts: number[] = [];

  constructor(
    rows: readonly Row[],
    readonly isIndexSorted: boolean,
    heightOf: (row: Row) => number,
  ) {
    this.rows = isIndexSorted
      ? sortedBy(rows, ({ data }) => data.spell.toLowerCase())
      : sortedBy(rows, ({ data }) => -Number(data.favorTime));
    const titleOf = (row?: Row) => (isIndexSorted ? row?.indexString : row?.dateString);
    for (const [index, row] of this.rows.entries()) {
      const title = titleOf(row)!;
      const isFirst = title !== this.titles.at(-1);
      if (isFirst) {
        this.titles.push(title);
        this.starts.push(index);
      }
      row.sectionTitle = isFirst ? title : undefined;
      row.sectionIndex = this.titles.length - 1;
      row.isSectionLast = title !== titleOf(this.rows[index + 1]);
      row.height = heightOf(row);
    }
  }
}

function sortedBy(rows: readonly Row[], keyOf: (row: Row) => string | number): Row[] {
  return rows
    .map((row) => ({ row, key: keyOf(row) }))
    .sort((a, b) => (a.key < b.key ? -1 : Number(a.key > b.key)))
    .map(({ row }) => row);
}
