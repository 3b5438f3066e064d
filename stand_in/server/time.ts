const DAY_SECONDS = 24 * 60 * 60;

/** Returns the time `days` from now in seconds since the epoch, as the messages carry it. */
export function inDays(days: number): bigint {
  return BigInt(Math.floor(Date.now() / 1000) + days * DAY_SECONDS);
}
