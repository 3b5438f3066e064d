/*
 * Chooses something on screen to touch or type into, does it through one Finger, and returns a
 * line for the log. Choices draw on the seeded generator, so an added or dropped draw changes the
 * ones that follow. The heading and place are only read here: they steer the weights and form the
 * keys of the tap counts. Those counts live in the record passed in, which is updated in place.
 */
import { SAMPLE_ACCOUNTS, SAMPLE_PASSWORD } from '../../stand_in/sample_accounts';
import type { Clock } from './clock';
import { Finger } from './finger';
import { signedText } from './ownership';
import type { Random } from './random';
import { buttons, fields, labelOf, texts, touchPoint, webControls } from './screen';

/** Resolves with a line for the log, or with nothing if the screen offers no way to do it. */
export type Action = () => Promise<string | undefined> | string | undefined;

/** Where the learner is heading: deeper into the flow on screen, or back to the home tabs. */
export type Heading = 'onwards' | 'home';

const ONWARDS = /^(继续|开始|下一|确定|确认|提交|完成|录音|GO|重试|同意|去|立即|查看|获取|登录|一键登录)/;
/**
 * Matches anywhere in a label, unlike ONWARDS. 确认退出 fits both, and counts as leaving because
 * _byAppeal tests this one first.
 */
const AWAY = /返回|关闭|退出|下次再|取消|放弃|离开|跳过|暂不|知道了/;
const ODD_TEXTS = ['', ' ', '0', 'Hello', '你好，世界', '👩‍👩‍👧 é', '<b>&"\'%s\\', '9'.repeat(30), '长'.repeat(600)];

/** What a learner does with a finger and the keyboard. Prefers what it has not tried yet. */
export class Learner {
  heading: Heading = 'onwards';
  /** The name of the screen; taps are counted for each. */
  place = '';
  private readonly _finger: Finger;

  constructor(
    clock: Clock,
    private readonly _random: Random,
    private readonly _taps: Record<string, number>,
  ) {
    this._finger = new Finger(clock);
  }

  readonly tapButton: Action = async () => {
    for (const button of this._byAppeal([...buttons(), ...webControls()])) {
      // Elements in a frame have coordinates of their own, which touchPoint can't test against the
      // outer document, so they are clicked directly.
      const isInWebPage = button.ownerDocument !== document;
      const point = isInWebPage ? undefined : touchPoint(button);
      if (!isInWebPage && !point) continue;
      const label = labelOf(button);
      // Counted before the touch, while heading and place are still those the choice was made
      // under.
      this._taps[this._keyOf(label)] = (this._taps[this._keyOf(label)] ?? 0) + 1;
      if (point) return `${await this._touch(point)} ${label}`;
      (button as HTMLElement).click();
      return `tap ${label} in the web page`;
    }
    return undefined;
  };

  /** Words can be looked up, and are no buttons. */
  readonly tapText: Action = async () => {
    const text = this._random.shuffle(texts(), () => 1).find(touchPoint);
    return text && `${await this._touch(touchPoint(text)!)} the text ${labelOf(text)}`;
  };

  readonly tapAnywhere: Action = async () => {
    const point = this._anywhere();
    return `${await this._touch(point)} at ${point.x}, ${point.y}`;
  };

  readonly drag: Action = async () => {
    const from = this._anywhere();
    // Two drags in three go up or left, which scrolls further into the content.
    const length = this._random.between(60, 500) * this._random.pick([-1, -1, 1]);
    const [dx, dy] = this._random.chance(0.3) ? [length, 0] : [0, length];
    await this._finger.drag(from, dx, dy);
    return `drag from ${from.x}, ${from.y} by ${dx}, ${dy}`;
  };

  /** The back key on Android; iOS has only the swipe from the edge. */
  readonly goBack: Action = async () => {
    if (window.standIn.platform === 'android') window.standIn.back();
    else await this._finger.drag({ x: 4, y: innerHeight / 2 }, innerWidth * 0.8, 0);
    return 'go back';
  };

  readonly type: Action = async () => {
    const random = this._random;
    const field = random.shuffle(fields(), ({ value }) => (value ? 1 : 10)).find(touchPoint);
    // A filled field is left alone six times in ten; an empty one costs no draw here.
    if (!field || (field.value && random.chance(0.6))) return undefined;
    await this._finger.tap(touchPoint(field)!);
    // Typing goes to whatever has the focus, so stop if the tap didn't bring it to this field.
    if (document.activeElement !== field) return `tap the field ${labelOf(field)}`;
    const text = this.heading === 'onwards' && random.chance(0.25) ? random.pick(ODD_TEXTS) : this._fittingText(field);
    // With the old value selected, the new text replaces it instead of adding to it.
    field.select();
    document.execCommand(text ? 'insertText' : 'delete', false, text);
    if (random.chance(0.15)) field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    return `type "${text.slice(0, 20)}" into ${labelOf(field)}`;
  };

  private _fittingText(field: HTMLInputElement): string {
    const label = labelOf(field);
    if (/验证码/.test(label)) return window.standIn.smsCode;
    if (/密码/.test(label)) return SAMPLE_PASSWORD;
    if (/手机/.test(label)) return this._random.pick([...SAMPLE_ACCOUNTS.map(({ mobile }) => mobile), '13900000200']);
    // The signed text carries the user's ID, which Ownership later looks for in requests and on
    // screen.
    return this._random.pick(['210200202', window.standIn.smsCode, signedText()]);
  }

  private async _touch(point: { x: number; y: number }): Promise<string> {
    // On the way home each touch is a plain tap. Otherwise 3% are holds and 6% double taps.
    const style = this.heading === 'home' ? 0.5 : this._random.next();
    await this._finger.tap(point, style < 0.03 ? 700 : 0);
    if (style < 0.94) return style < 0.03 ? 'hold' : 'tap';
    await this._finger.tap(point, 40);
    return 'double-tap';
  }

  private _byAppeal(targets: Element[]): Element[] {
    return this._random.shuffle(targets, (target) => {
      const label = labelOf(target);
      // After three taps novelty is 0.25. Heading onwards, a plain button then weighs 0.25, an
      // onward one 2.5 and a leaving one 0.0375. It never reaches zero, so shuffle drops no
      // target.
      const novelty = 1 / (1 + (this._taps[this._keyOf(label)] ?? 0));
      if (AWAY.test(label)) return novelty * (this.heading === 'home' ? 20 : 0.15);
      return ONWARDS.test(label) ? 5 * Math.sqrt(novelty) : novelty;
    });
  }

  private _keyOf(label: string): string {
    // With the heading in the key, taps on the way home don't wear out a button for the way
    // onwards.
    return `${this.heading} ${this.place} ${label}`;
  }

  private _anywhere() {
    return { x: this._random.between(1, innerWidth - 1), y: this._random.between(1, innerHeight - 1) };
  }
}
