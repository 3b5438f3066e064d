import { FocusNode, TextEditingController } from '@/toolkit';

const COUNTDOWN_SECONDS = 60;

/** The state of a login or password form. Its page owns it and changes it inside `setState`. */
export class LoginUIModel {
  /** The first input: the number without its calling code, or the SMS code if `isSetPass`. */
  readonly phoneController = new TextEditingController();
  /** The second input: the SMS code or the password. */
  readonly codeController = new TextEditingController();
  readonly phoneFocusNode = new FocusNode();
  readonly codeFocusNode = new FocusNode();

  acceptContact = false;
  isPassLogin = false;
  /** The inputs take an SMS code and a new password. */
  isSetPass = false;
  /** Without the plus sign. */
  countryCode = '86';
  /** The answer to the last captcha. It is sent with every later request. */
  captcha?: string;

  isSendingCode = false;
  isSubmitting = false;
  /** Seconds until another code may be requested. */
  countdown = 0;
  private _countdownTimer?: ReturnType<typeof setInterval>;

  /** Stays true for one second after `countdown` has reached 0. */
  get isCountingDown(): boolean {
    return this._countdownTimer !== undefined;
  }

  startCountdown(onTick: () => void): void {
    this._stopCountdown();
    this.countdown = COUNTDOWN_SECONDS;
    this._countdownTimer = setInterval(() => {
      if (this.countdown === 0) return this._stopCountdown();
      this.countdown--;
      onTick();
    }, 1000);
  }

  /** Switches between SMS code and password. Clears the second input, which would otherwise reveal the password. */
  switchMode(): void {
    this.isPassLogin = !this.isPassLogin;
    this.codeController.clear();
  }

  dispose(): void {
    this._stopCountdown();
    for (const part of [this.phoneFocusNode, this.codeFocusNode, this.phoneController, this.codeController]) {
      part.dispose();
    }
  }

  private _stopCountdown(): void {
    clearInterval(this._countdownTimer);
    this._countdownTimer = undefined;
  }
}
