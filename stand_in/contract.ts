/**
 * The contract between the stand-in host and the sample server. Every `.example` address maps to the server that serves
 * the page; such names never resolve elsewhere.
 */

/** A logged-in learner's requests to the app's own hosts carry this header; `readAccount` reads it. */
export const ACCOUNT_HEADER = 'x-account';

/** The logged-in learner's account record. `id` is a decimal string. */
export interface RequestAccount {
  id: string;
  name: string;
  avatarUrl: string;
  gender: number;
  phone: string;
  /** True if the learner has never used the app before. */
  isNew: boolean;
}

export function writeAccount(account: RequestAccount): string {
  return encodeURIComponent(JSON.stringify(account));
}

export function readAccount(header: string | undefined): RequestAccount | undefined {
  return header ? JSON.parse(decodeURIComponent(header)) : undefined;
}

/**
 * A clip that players play by its id; `GET /clips/<id>.json` returns one. Times are in milliseconds. A clip without
 * lines sounds as a soft tone; one without a size is audio only. `framing.ts` says how the scene fits the size.
 */
export interface Clip {
  duration: number;
  width?: number;
  height?: number;
  title?: string;
  /** URL of the scene: a 16:9 picture without people. */
  backdrop?: string;
  /** Who stands in the scene, from left to right. */
  speakers?: ClipSpeaker[];
  /** In order; they never overlap. */
  lines?: ClipLine[];
}

export interface ClipSpeaker {
  name: string;
  voice: 'female' | 'male';
  /** URL of a figure on a transparent ground, in the proportions of `FIGURE` (framing.ts). */
  picture: string;
  /** The same figure with its mouth open. */
  talkingPicture: string;
}

export interface ClipLine {
  start: number;
  end: number;
  /** English, spoken aloud. */
  text: string;
  /** Index into `speakers`; unset for a voice from off screen. */
  speaker?: number;
  /** What a teacher writes on the board while saying the line. */
  board?: string;
}

/**
 * Injected into the head of every sample web page. It exposes the app's message channel to the page and lets the host
 * run scripts in it, including across origins. Links to `.example` hosts, which a browser can't resolve, go to the
 * host. In a native web view, which does all this itself, the script does nothing.
 */
export const WEB_VIEW_SCRIPT = `if (parent !== window) {
  addEventListener('message', (event) => {
    if (event.source !== parent || !event.data || typeof event.data.evaluate !== 'string') return;
    let result = null;
    try { result = (0, eval)(event.data.evaluate); } catch (error) { console.error(error); }
    parent.postMessage({ webView: 'result', id: event.data.id, result: String(result) }, '*');
  });
  window.callMethodParams = {
    postMessage: (message) => parent.postMessage({ webView: 'message', channel: 'callMethodParams', message }, '*'),
  };
  addEventListener('click', (event) => {
    const link = event.target.closest('a');
    if (!link || !link.hostname.endsWith('.example')) return;
    event.preventDefault();
    parent.postMessage({ webView: 'navigate', url: link.href }, '*');
  });
  parent.postMessage({ webView: 'started', url: location.href }, '*');
}`;
