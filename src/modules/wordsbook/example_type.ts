/** What the examples page of a word shows. */
export enum ExampleType {
  sentences,
  phrases,
}
