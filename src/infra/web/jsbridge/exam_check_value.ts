import { ValueNotifier } from '@/toolkit';

/** One posted text. Models are compared by identity, so posting the same text again notifies again. */
export class ExamModel {
  constructor(public value: string) {}
}

/** The text that a web page last handed to the developer tools' test chooser with "app.send". */
export const ExamCheckValueNotifier = new ValueNotifier(new ExamModel(''));
