/** A viewport that loses less than this has only met the browser's own bars. */
const MIN_KEYBOARD_HEIGHT = 60;
/** How long after the last field lost the focus a shrunken window still counts as a closing keyboard. */
const KEYBOARD_CLOSE_MS = 600;

/** A field inside a web page shows here as its iframe. */
const isTyping = () => document.activeElement?.matches('input, textarea, iframe') ?? false;

/**
 * Measures the window and the keyboard. A host either shrinks the visual viewport for the keyboard or resizes the whole
 * web view; both give the full height and the part of it that is covered, and `.tk-root` keeps the full height.
 */
export class Viewport {
  /** The window's size without a keyboard. */
  private full = { width: 0, height: 0 };
  /** The host has resized the web view. That outlasts the focus: the field blurs before the window grows back. */
  private resized = false;

  measure(): { width: number; height: number; keyboard: number } {
    const { innerWidth: width, innerHeight, visualViewport } = window;
    const shrunk = width === this.full.width && innerHeight < this.full.height;
    this.setResized(shrunk && (this.resized || isTyping()));
    if (!this.resized) this.full = { width, height: innerHeight };
    const { height } = this.full;
    const visible = visualViewport ? Math.min(innerHeight, visualViewport.height * visualViewport.scale) : innerHeight;
    const covered = Math.round(height - visible);
    return { width, height, keyboard: covered >= MIN_KEYBOARD_HEIGHT ? covered : 0 };
  }

  /** Calls `onChange` whenever `measure` may return something new. Returns the disposer. */
  watch(onChange: () => void): () => void {
    let timer: ReturnType<typeof setTimeout> | undefined;
    // A window that stays small was resized by its user, not by a keyboard.
    const onBlur = () => {
      clearTimeout(timer);
      if (!this.resized) return;
      timer = setTimeout(() => {
        this.setResized(false);
        onChange();
      }, KEYBOARD_CLOSE_MS);
    };
    const sources = [window, window.visualViewport].filter((source) => source !== null);
    for (const source of sources) source.addEventListener('resize', onChange);
    window.addEventListener('focusout', onBlur);
    return () => {
      clearTimeout(timer);
      for (const source of sources) source.removeEventListener('resize', onChange);
      window.removeEventListener('focusout', onBlur);
      this.setResized(false);
    };
  }

  private setResized(resized: boolean): void {
    if (resized === this.resized) return;
    this.resized = resized;
    document.documentElement.style.setProperty('--tk-screen-height', resized ? `${this.full.height}px` : null);
  }
}
