/** What the examples page of a word shows. */
export enum ExampleType {
  sentences,
  phrases,
}

export const EXAMPLE_TITLES = { [ExampleType.sentences]: '例句', [ExampleType.phrases]: '常用搭配' };
