/** HTML templates that escape their values, unless those are templates themselves. */

export class Html {
  constructor(readonly text: string) {}
}

type Content = Html | string | number | false | undefined | readonly Content[];

export function html(strings: TemplateStringsArray, ...values: Content[]): Html {
  // Without a start value, reduce begins with strings[0] as the text and i at 1, so values[i - 1]
  // is the value standing before each next string.
  return new Html(strings.reduce((text, next, i) => text + render(values[i - 1]) + next));
}

function render(content: Content): string {
  if (content instanceof Html) return content.text;
  if (Array.isArray(content)) return content.map(render).join('');
  // Only these two vanish; the number 0 is printed.
  if (content === false || content === undefined) return '';
  return String(content).replace(/[&<>"']/g, (char) => `&#${char.charCodeAt(0)};`);
}
