/** Connectivity checks. */
import { connectivity, logHostFailure } from '@/platform';

/** Rejects if the check itself fails. */
export async function hasNetwork(): Promise<boolean> {
  return (await connectivity.check()) !== 'none';
}

/** Rejects if the check itself fails. */
export async function isMobileNet(): Promise<boolean> {
  return (await connectivity.check()) === 'mobile';
}

/** For callers without an error path of their own: a failed check counts as no network. */
export async function isOnline(): Promise<boolean> {
  return (await hasNetwork().catch(logHostFailure)) ?? false;
}
