/**
 * Device UI over the app: notifications and other apps. It lives in a closed shadow root, so that tests searching for
 * the app's texts never match it.
 */
const STYLE = `
  :host { position: fixed; inset: 0; z-index: 2147483647; pointer-events: none; font: 15px/1.4 system-ui, sans-serif; }
  .notice { position: absolute; top: 52px; left: 12px; right: 12px; padding: 12px 16px; border-radius: 14px; color: #222;
    background: #fffffff2; box-shadow: 0 4px 20px #0003; overflow-wrap: anywhere; white-space: pre-line; }
  .other { position: absolute; inset: 0; display: flex; flex-direction: column; align-items: center; gap: 16px;
    justify-content: center; background: #eef1f4; color: #222; pointer-events: auto; text-align: center; }
  .caption { position: absolute; left: 50%; transform: translateX(-50%); width: max-content; max-width: 80%;
    padding: 6px 14px; border-radius: 16px; color: #fff; background: #15171ce6; text-align: center; }
  .attachment { display: flex; gap: 12px; max-width: 72%; padding: 12px; border-radius: 12px; background: #fff;
    box-shadow: 0 2px 12px #0002; text-align: left; overflow-wrap: anywhere; }
  .attachment img { max-width: 100%; max-height: 55vh; object-fit: contain; }
  .attachment img:not(:only-child) { width: 56px; height: 56px; object-fit: cover; }
  .attachment p { margin: 0; }
  .attachment p + p { margin-top: 4px; font-size: 12px; color: #6b7387; }
  .locked { color: #fff; background: linear-gradient(#1b2440, #46608c); }
  .player { display: grid; grid-template-columns: repeat(3, 1fr); gap: 8px; width: 80%; padding: 16px; border-radius: 18px;
    background: #ffffff26; }
  .player p { grid-column: 1 / -1; margin: 0 0 4px; overflow: hidden; white-space: nowrap; text-overflow: ellipsis; }
  .player p:first-child { font-size: 22px; font-weight: 600; }
  .player button { padding: 10px 0; }
  button { font: inherit; padding: 10px 24px; border: 0; border-radius: 22px; background: #fff; color: #1769d2; }
`;

const CAPTION_TOP = 50;
const CAPTION_MS = 1500;
const CAPTION_MS_PER_LETTER = 70;

export interface OverlayAction {
  label: string;
  run(): void;
}

export interface OverlayPlayer {
  texts: string[];
  actions: OverlayAction[];
}

export class Overlay {
  private readonly _root: ShadowRoot;
  private _noticeView?: HTMLElement;
  private _captionView?: HTMLElement;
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
  notice(text: string, durationMs = 4000): void {
    this._noticeView?.remove();
    const view = element('div', 'notice', text);
    this._root.append(view);
    this._noticeView = view;
    setTimeout(() => view.remove(), durationMs);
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

  /** Shows a picture, some texts or both in the other app that is in front. */
  attach({ picture, texts = [] }: { picture?: string; texts?: string[] }): void {
    const view = element('div', 'attachment');
    if (picture) view.append(Object.assign(new Image(), { src: picture, alt: '' }));
    if (texts.length > 0) view.appendChild(element('div', '')).append(...texts.map((text) => element('p', '', text)));
    this._other?.firstElementChild?.after(view);
  }

  /** Turns the cover that `showOther` opened into the lock screen. */
  makeLockScreen(): void {
    this._other?.classList.add('locked');
  }

  /** Shows or removes the lock screen's player. Does nothing while the screen is unlocked. */
  showPlayer(player: OverlayPlayer | undefined): void {
    if (!this._other?.matches('.locked')) return;
    this._other.querySelector('.player')?.remove();
    if (!player) return;
    const view = element('div', 'player');
    view.append(...player.texts.map((text) => element('p', '', text)));
    for (const { label, run } of player.actions) {
      // Not "click": the player is replaced with every word, which can happen between press and release.
      view.appendChild(element('button', '', label)).addEventListener('pointerup', () => run());
    }
    this._other.firstElementChild?.after(view);
  }

  /** Shows what the loudspeaker would say, for long enough to read it. It leaves the app's top bar free. */
  caption(text: string, topInset: number): void {
    this._captionView?.remove();
    const view = element('div', 'caption', `♪ ${text}`);
    view.style.top = `${topInset + CAPTION_TOP}px`;
    this._root.append(view);
    this._captionView = view;
    setTimeout(() => view.remove(), CAPTION_MS + text.length * CAPTION_MS_PER_LETTER);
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
