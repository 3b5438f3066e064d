/** Connectivity checks. */
import { connectivity } from '@/platform';

export async function hasNetwork(): Promise<boolean> {
  return (await connectivity.check()) !== 'none';
}

export async function isMobileNet(): Promise<boolean> {
  return (await connectivity.check()) === 'mobile';
}
