/**
 * The login calls that have not failed yet, oldest first. The host's reply to one may be late or missing, so the login
 * itself counts as well: it is the success of the latest call, and ends the earlier ones. A user who was logged in
 * before the call doesn't count: a logout may have been refused.
 */
export class LoginAttempts {
  private _attempts: (() => void)[] = [];

  /**
   * Settles like `reply`, or with `success` if the user is logged in before that. `isLogin` tells whether a reply
   * means a login.
   */
  track<T>(reply: Promise<T>, success: T, isLogin: (reply: T) => boolean): Promise<T> {
    return new Promise((resolve, reject) => {
      const end = () => (this._attempts = this._attempts.filter((attempt) => attempt !== succeed));
      const succeed = () => {
        // The reply that has just logged the user in tells more. A failure that comes with the login doesn't count.
        const told = reply.then(
          (result) => (isLogin(result) ? result : success),
          () => success,
        );
        resolve(Promise.race([told, new Promise<T>((tell) => setTimeout(tell, 0, success))]));
      };
      this._attempts.push(succeed);
      const take = (result: T) => {
        if (!isLogin(result)) {
          end();
          return resolve(result);
        }
        // A late reply to a call that a login has ended says nothing about the latest call.
        if (this._attempts.includes(succeed)) this.onLogin();
      };
      reply.then(take).catch((error) => {
        end();
        reject(error);
      });
    });
  }

  /** Call when a user has logged in. */
  onLogin(): void {
    const latest = this._attempts.at(-1);
    this._attempts = [];
    latest?.();
  }
}
