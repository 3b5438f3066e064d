/** Connectivity checks. They never reject: a check that fails counts as no network. */
import { type Connection, connectivity, debugPrint } from '@/platform';

export async function hasNetwork(): Promise<boolean> {
  return (await connection()) !== 'none';
}

export async function isMobileNet(): Promise<boolean> {
  return (await connection()) === 'mobile';
}

function connection(): Promise<Connection> {
  return connectivity.check().catch((error) => {
    debugPrint(error);
    return 'none';
  });
}
