/** Lets notes arrive on the beats of the music, as far apart as the game wants them on average. */
export class BeatGrid {
  /** Time in the music at which the last note should have arrived, before it was moved to a beat. */
  private planned: number | null = null;

  /** `beat` in seconds, `meter` in beats a bar. */
  constructor(
    private readonly beat: number,
    private readonly meter: number,
  ) {}

  /**
   * Seconds until the next note should start. `arrival`: the time in the music at which a note that starts now would
   * arrive; null while none is heard.
   */
  wait(arrival: number | null, spacing: number): number {
    if (arrival === null || !(this.beat > 0)) {
      this.planned = null;
      return spacing;
    }
    const next = (this.planned ?? Number.NaN) + spacing;
    const isNear = next > arrival && next < arrival + 2 * spacing;
    const bar = this.beat * this.meter;
    // The first note comes with a bar, and so does the first after the music has begun again.
    this.planned = isNear ? next : Math.ceil(arrival / bar) * bar;
    return Math.round(this.planned / this.beat) * this.beat - arrival;
  }
}
