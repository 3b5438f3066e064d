export interface Degree {
  knowledgePoint: string;
  /** Mastery in percent. */
  degree: number;
  previousDegree: number;
}

/** Picks the greatest rise and the last fall. Where there is none, the first other point takes the place. */
export function shownDegrees(degrees: readonly Degree[]): { upper?: Degree; lower?: Degree } {
  const rise = (point?: Degree) => (point ? point.degree - point.previousDegree : 0);
  let upper: Degree | undefined;
  let lower: Degree | undefined;
  for (const point of degrees) {
    if (rise(point) > rise(upper)) upper = point;
    if (rise(point) < 0) lower = point;
  }
  upper ??= degrees.find((point) => point !== lower);
  lower ??= degrees.find((point) => point !== upper);
  return { upper, lower };
}
