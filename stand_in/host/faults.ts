/** Faults injected into a method's next call. Other calls pass through synchronously, which preserves call order. */
import { PlatformError } from '@/platform';

type Fault = (answer: () => unknown) => unknown;

export class Faults {
  private readonly _waiting: { channel: string; method: string; fault: Fault }[] = [];

  add(channel: string, method: string, fault: Fault): void {
    this._waiting.push({ channel, method, fault });
  }

  apply(channel: string, method: string, answer: () => unknown): unknown {
    const at = this._waiting.findIndex((next) => next.channel === channel && next.method === method);
    return at < 0 ? answer() : this._waiting.splice(at, 1)[0].fault(answer);
  }
}

export function failing(error: { code?: string; message?: string; details?: unknown } = {}): Fault {
  return () => {
    throw new PlatformError(error.code ?? 'stand_in', error.message ?? 'The stand-in was told to fail', error.details);
  };
}

/** The host handles the call immediately; only its reply is delayed. */
export function late(milliseconds: number): Fault {
  return async (answer) => {
    const reply = await answer();
    await new Promise((resolve) => setTimeout(resolve, milliseconds));
    return reply;
  };
}

export const silent: Fault = () => new Promise(() => {});
