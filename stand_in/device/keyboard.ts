/** The phone's keyboard: a panel that takes the bottom of the app's frame, as on a host that resizes its web view. */

/** Polled because no focus event fires when the focused field is removed from the page. */
const POLL_INTERVAL_MS = 100;

/** Returns the text field that has the focus, also one in a web page inside the app. */
function focusedField(page: Document | null): HTMLElement | null {
  const active = page?.activeElement;
  if (active?.matches('iframe')) return focusedField((active as HTMLIFrameElement).contentDocument);
  return active?.matches('textarea, input:not([type=checkbox], [type=radio])') ? (active as HTMLElement) : null;
}

export function showKeyboardWhileTyping(phone: HTMLElement, frame: HTMLIFrameElement): void {
  const keyboard = phone.querySelector<HTMLElement>('.keyboard')!;
  keyboard.addEventListener('mousedown', (event) => event.preventDefault());
  keyboard.querySelector('button')!.addEventListener('click', () => focusedField(frame.contentDocument)?.blur());
  const update = () => phone.classList.toggle('has-keyboard', !!focusedField(frame.contentDocument));
  // On the app's timers, so that the keyboard follows a test's fake clock. They end with the app's page.
  const poll = () => frame.contentWindow!.setInterval(update, POLL_INTERVAL_MS);
  frame.addEventListener('load', poll);
  poll();
}
