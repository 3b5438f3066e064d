/**
 * Device UI over the app: notifications and other apps. It lives in a closed shadow root, so that tests searching for
 * the app's texts never match it.
 */
const STYLE = `
  :host { position: fixed; inset: 0; z-index: 2147483647; pointer-events: none; font: 15px/1.4 system-ui, sans-serif; }
  .notice { position: absolute; top: 52px; left: 12px; right: 12px; padding: 12px 16px; border-radius: 14px; color: #222;
    background: #fffffff2; box-shadow: 0 4px 20px #0003; overflow-wrap: anywhere; }
  .other { position: absolute; inset: 0; display: flex; flex-direction: column; align-items: center; gap: 16px;
    justify-content: center; background: #eef1f4; color: #222; pointer-events: auto; text-align: center; }
  button { font: inherit; padding: 10px 24px; border: 0; border-radius: 22px; background: #fff; color: #1769d2; }
`;

export interface OverlayAction {
  label: string;
  run(): void;
}

export class Overlay {
  private readonly _root: ShadowRoot;
  private _noticeView?: HTMLElement;
  private _other?: HTMLElement;

  constructor() {
    const host = document.createElement('stand-in-device');
    this._root = host.attachShadow({ mode: 'closed' });
    const style = document.createElement('style');
    style.textContent = STYLE;
    this._root.append(style);
    document.documentElement.append(host);
  }

  /** Shows a notification that dismisses itself. */
  notice(text: string): void {
    this._noticeView?.remove();
    const view = element('div', 'notice', text);
    this._root.append(view);
    this._noticeView = view;
    setTimeout(() => view.remove(), 4000);
  }

  /** Covers the app until `hideOther` is called. */
  showOther(text: string, actions: OverlayAction[]): void {
    this.hideOther();
    this._other = element('div', 'other');
    this._other.append(element('div', '', text));
    for (const action of actions) {
      const button = element('button', '', action.label);
      button.addEventListener('click', () => action.run());
      this._other.append(button);
    }
    this._root.append(this._other);
  }

  hideOther(): void {
    this._other?.remove();
    this._other = undefined;
  }
}

function element(tag: string, className: string, text = ''): HTMLElement {
  const made = document.createElement(tag);
  made.className = className;
  made.textContent = text;
  return made;
}
