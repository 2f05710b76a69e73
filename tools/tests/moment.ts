// Runs first, before each test file. Tests begin on a Wednesday morning, so that their results do not depend on the day. MOMENT=2027-01-19
// chooses another time, at which some tests fail because they expect a morning or a weekday. The clock then runs as usual.

process.env.MOMENT ||= '2027-03-10T10:00+08:00';

// Tests that share a process keep its clock.
if (Date.name === 'Date') {
  const RealDate = Date;
  const shift = RealDate.parse(process.env.MOMENT) - RealDate.now();
  const now = (): number => RealDate.now() + shift;
  globalThis.Date = class ShiftedDate extends RealDate {
    static override now = now;
    constructor(...parts: [number]) {
      super(...(parts.length ? parts : ([now()] as const)));
    }
  } as DateConstructor;
}
