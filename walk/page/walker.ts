/*
 * Plays one run of the app inside the page as a learner who picks weighted random actions, while
 * faults disturb the app and detectors look for failures. `run` starts the app and repeats
 * `_step`, which tries shuffled actions until one returns a log line, then calls `_wait`. `_wait`
 * moves the clock, runs the checks and refreshes the place on which the next choices depend. Step
 * count, log and reached places live in the episode, which outlasts a restart, while the walker's
 * own fields last for one run.
 */
import { Account } from '@/packages/account';
import { installStandInHost } from '../../stand_in/host';
import { Stored } from '../../stand_in/host/stored';
import type { SwitchValues } from '../../stand_in/host/switches';
import { SAMPLE_ACCOUNTS } from '../../stand_in/sample_accounts';
import { steerServer } from '../../stand_in/server/control';
import type { Category, Episode } from '../episode';
import type { Clock } from './clock';
import { Detectors, LONGEST_SILENCE_MS, logInAs, SABOTAGE } from './detectors';
import { Faults, type HostCall } from './faults';
import { type Action, Learner } from './learner';
import { HANDOVER_MS } from './ownership';
import type { Random } from './random';
import { labelOf, otherAppButtons, type Place, REQUIRED, whereAmI } from './screen';
import { OPENINGS, openAlone, panelShortcut } from './shortcuts';

/**
 * Counts across restarts and includes steps spent on going home, because `step` belongs to the
 * episode and `_step` raises it in both cases.
 */
const ROAMING_STEPS = 160;
/** In its first steps, an episode begins no new faults and doesn't go back, so that it gets to where it opens. */
const CALM_STEPS = 8;
/** Enough for a new user to get through the placement test and log in. */
const STEPS_TO_GET_HOME = 500;
/** A learner who has been on one page for so many steps may be unable to leave it. */
const LONGEST_STAY = 40;
const START_UP_MS = 2500;

type Choices = [weight: number, action: Action][];

/**
 * Walks through one run of the app. An episode roams under faults; then the faults end, and the learner has to get back
 * to the home tabs without a restart.
 */
export class Walker {
  private readonly _detectors: Detectors;
  private readonly _faults: Faults;
  private readonly _learner: Learner;
  /**
   * Unset until the first `_wait`, so no step may run before `_startApp` has waited.
   */
  private _place!: Place;
  private _isBlocked = false;
  /**
   * Set when the app exits or asks for a reload. Both walking loops stop at it.
   */
  private _hasEnded = false;
  private _stepsHere = 0;

  constructor(
    private readonly _episode: Episode,
    private readonly _clock: Clock,
    private readonly _random: Random,
  ) {
    this._detectors = new Detectors(_clock);
    this._faults = new Faults(_random, (line) => _episode.log.push(`        (${line})`));
    this._learner = new Learner(_clock, _random, _episode.taps);
  }

  /** Resolves when the episode has an outcome or the app has to restart. */
  async run(): Promise<void> {
    const episode = this._episode;
    await this._startApp();
    while (!this._detectors.failure && !this._hasEnded && episode.step < ROAMING_STEPS && !episode.sabotage) {
      await this._step(this._roaming());
      // The 41st step in a row that ends on the page where it began sends the learner home, which
      // also resets the count.
      if (this._stepsHere > LONGEST_STAY) await this._goHome();
    }
    if (episode.sabotage) {
      // A sabotaged episode skips the roaming loop and comes straight here. The wait afterwards
      // runs the checks that should notice the fault.
      SABOTAGE[episode.sabotage]();
      await this._wait(500);
    }
    if (!this._hasEnded && !this._detectors.failure) await this._goHome();
    const isOver = episode.step >= ROAMING_STEPS || episode.sabotage;
    // A failure wins over the step count. An outcome left undefined makes `Tab.play` load the page
    // again and continue the same episode.
    episode.outcome = this._detectors.failure ?? (isOver ? 'passed' : undefined);
    // The episode carries the list out of the page to `printCoverage`.
    episode.required = REQUIRED;
  }

  private async _startApp(): Promise<void> {
    const episode = this._episode;
    // Episodes take the openings in turn: with 5 of them, episodes 1 and 6 would both get the
    // first. Later starts have none and leave the stored switches alone, so a restart stays on the
    // same device.
    const opening = episode.starts++ === 0 ? OPENINGS[(episode.number - 1) % OPENINGS.length] : undefined;
    // The opening's switches are spread last, so they override the random ones.
    if (opening) new Stored('switches', { ...this._newDevice(), ...opening.switches }).save();
    installStandInHost();
    this._watchHost();
    this._faults.end();
    const trouble = opening ? this._random.chance(0.5) && this._faults.beginGaps() : this._faults.beginAtStartUp();
    const details = [window.standIn.platform, opening?.label, trouble].filter(Boolean);
    episode.log.push(`      start on ${details.join(', ')}`);
    // Importing the module starts the app, so the host, its watcher and the first faults have to
    // be in place by now. A module is evaluated once per page load, which is why another start
    // needs a new page.
    await import('@/main');
    this._watchReplies();
    await this._wait(START_UP_MS);
    if (!opening?.take) return;
    opening.take();
    await this._wait(START_UP_MS);
  }

  private _newDevice(): Partial<SwitchValues> {
    const random = this._random;
    return {
      sound: false,
      platform: random.pick(['android', 'ios'] as const),
      picker: random.pick(['sample', 'sample', 'cancels'] as const),
      oneTap: random.pick(['works', 'works', 'fails_once', 'fails'] as const),
      thirdPartySignIn: random.pick(['grants', 'account_without_phone', 'refuses'] as const),
      weChatInstalled: random.chance(0.8),
      notifications: random.chance(0.7),
      camera: random.chance(0.8),
      photos: random.chance(0.8),
    };
  }

  /**
   * Wraps the port's `post`, so that detectors and faults learn of a call before the host receives
   * it.
   */
  private _watchHost(): void {
    const port = globalThis.pageHostPort!;
    const { post } = port;
    port.post = (message) => {
      if (message.type === 'call') this._onHostCall(message);
      post(message);
    };
    // A reload would lose the episode, so the runner does it.
    navigation.addEventListener('navigate', (event) => {
      if (event.navigationType !== 'reload' || this._hasEnded) return;
      event.preventDefault();
      this._hasEnded = true;
    });
  }

  /**
   * Has to run after the app's import, because it wraps the handler found on the port. A handler
   * assigned later would replace the wrapper, and the detectors would miss the replies.
   */
  private _watchReplies(): void {
    const port = globalThis.pageHostPort!;
    const { onMessage } = port;
    port.onMessage = (message) => {
      if (message.type === 'reply' || message.type === 'error') this._detectors.onHostReply(message.id);
      onMessage!(message);
    };
  }

  /**
   * The detectors see every call, but crash reports and exits are kept from the faults.
   */
  private _onHostCall(call: HostCall): void {
    this._detectors.onHostCall(call);
    if (call.method === 'reportDartError') this._detectors.report('crash report', (call.args as any).errorString);
    else if (call.method === 'exitApp') this._hasEnded = true;
    else this._faults.onHostCall(call);
  }

  private async _goHome(): Promise<void> {
    const learner = this._learner;
    learner.heading = 'home';
    this._faults.end();
    this._episode.log.push('      head home, without faults');
    await this._wait(500);
    // Home is checked before the budget, so arriving with the 500th step still counts. If that
    // step fails too, `left` is 0 and the dead end is reported.
    for (let left = STEPS_TO_GET_HOME; !this._place.isHome && !this._hasEnded && !this._detectors.failure; left--) {
      if (left === 0) this._detectors.report('dead end', `No way home from ${this._place.name}`);
      await this._step([
        [10, this._tapPatiently],
        [10, learner.type],
        [this._isBlocked ? 0 : 3, learner.goBack],
        [1, learner.tapAnywhere],
        [1, learner.drag],
        [this._isBlocked ? 100 : 1, this._idle],
      ]);
    }
    learner.heading = 'onwards';
    this._stepsHere = 0;
  }

  private _roaming(): Choices {
    const learner = this._learner;
    const { standIn } = window;
    const onwards: Choices = [
      [45, learner.tapButton],
      [15, this._tapPatiently],
      [60, learner.type],
      [4, learner.tapText],
      [4, learner.tapAnywhere],
      [7, learner.drag],
      [this._isBlocked ? 200 : 7, this._idle],
    ];
    // `step` is raised only after the choices are made, so this holds for steps 0 to 7, the
    // episode's first eight. A restart doesn't bring the calm back.
    if (this._episode.step < CALM_STEPS) return onwards;
    // Turns a plain function into an action that always counts as done. It doesn't await `act`, so
    // a push may still be under way when the step goes on.
    const doing = (line: string, act: () => unknown) => () => {
      act();
      return line;
    };
    return [
      ...onwards,
      [3, learner.goBack],
      [6, () => this._faults.begin()],
      [2, doing('to the background', standIn.background)],
      [0.4, doing('lock the screen', standIn.lock)],
      [0.3, doing('the session ends', standIn.expireSession)],
      [0.3, doing('log in', standIn.logIn)],
      [1, this._changeLearner],
      [0.4, () => openAlone(this._random)],
      [0.3, doing('restart', standIn.restart)],
      [0.3, doing('the push connection drops', standIn.dropConnection)],
      [0.3, doing('the push connection is back', standIn.restoreConnection)],
      [0.6, doing('a push message', () => this._push(this._random.between(1, 5)))],
      [this._place.isHome ? 6 : 0.5, this._usePanel],
    ];
  }

  private async _push(channel: number): Promise<void> {
    // The server comes first, because the push has to carry the message id from its answer.
    const { messageId } = await steerServer({ notify: [channel] });
    window.standIn.push([channel], BigInt(messageId!));
  }

  /** The server answers late, to see what the tap shows until then. */
  private readonly _tapPatiently: Action = async () => {
    // One second beyond the longest silence allowed, so an app that shows nothing until the answer
    // arrives is too late.
    this._faults.latencyMs = LONGEST_SILENCE_MS + 1000;
    const done = await this._detectors.watchTap(this._learner.tapButton);
    this._faults.latencyMs = undefined;
    return done;
  };

  private readonly _changeLearner: Action = async () => {
    // Leaves out the current account, so that the learner really changes.
    const next = this._random.pick(SAMPLE_ACCOUNTS.filter(({ name }) => name !== Account.instance.name));
    window.standIn.expireSession();
    // The gap lets the app run for a while with no session before the next learner arrives.
    await this._clock.advance(this._random.between(100, 3000));
    logInAs(next);
    // Stay on the page until `checkLearner` has looked at it.
    await this._wait(100);
    await this._clock.advance(HANDOVER_MS);
    return `the session ends, and ${next.name} logs in`;
  };

  private readonly _usePanel: Action = () => {
    const { label, take } = panelShortcut(this._random);
    // The panel would show the error beside the control.
    void Promise.resolve(take()).catch(() => {});
    return `panel: ${label}`;
  };

  private readonly _idle: Action = async () => {
    const ms = this._random.pick([2000, 5000, 5000, 15_000, 35_000]);
    await this._clock.advance(ms);
    return `wait ${ms / 1000} s`;
  };

  private readonly _useOtherApp: Action = () => {
    const button = this._random.pick(otherAppButtons());
    // The lock screen's player acts on "pointerup", the other buttons on "click".
    button.dispatchEvent(new Event('pointerup'));
    button.click();
    return `outside the app: ${labelOf(button)}`;
  };

  private async _step(choices: Choices): Promise<void> {
    const { log } = this._episode;
    // While buttons outside the app are on show, they replace the given choices, even on the way
    // home.
    const isAway = otherAppButtons().length > 0;
    const possible: Choices = isAway
      ? [
          [3, this._useOtherApp],
          [1, this._idle],
        ]
      : choices;
    // Kept from before the action, both for the log and to tell afterwards whether the learner has
    // moved.
    const { name } = this._place;
    // Faults that the action runs into are listed below it.
    const line = log.push(`${String(++this._episode.step).padStart(5)} ${name}: `) - 1;
    for (const [, action] of this._random.shuffle(possible, ([weight]) => weight)) {
      const done = await action();
      // An action that returns nothing wasn't possible here, so the next one in the shuffled order
      // gets its turn.
      if (!done) continue;
      log[line] += done;
      break;
    }
    // Sometimes the next touch comes in the middle of a transition.
    await this._wait(this._random.pick([60, 200, 400, 400, 700, 700, 1500]));
    this._faults.afterStep();
    this._stepsHere = this._place.name === name ? this._stepsHere + 1 : 0;
  }

  /**
   * Steps use this instead of the bare clock when the checks and the place must be up to date
   * afterwards.
   */
  private async _wait(ms: number): Promise<void> {
    await this._clock.advance(ms);
    this._isBlocked = this._detectors.checkToast();
    this._detectors.checkHostMessages();
    this._detectors.checkLearner();
    this._place = whereAmI();
    this._learner.place = this._place.name;
    const { reached } = this._episode;
    for (const category of Object.keys(reached) as Category[]) {
      // Merged without duplicates, but kept as an array, because the episode is passed to the page
      // as JSON, which would turn a set into an empty object.
      reached[category] = [...new Set([...reached[category], ...this._place[category]])];
    }
  }
}
