import { app, frame, Rect, Stage, startPage } from '../../src/engine';

/** Ticks, those more than 40 ms after the previous one, and drawn frames since the last reading. */
const seen = { ticks: 0, late: 0, drawn: 0 };
const stage = new Stage();
await startPage(stage, document.querySelector('canvas')!);

stage.renderer!.runners.prerender.add({ prerender: () => seen.drawn++ });

const box = stage.addChild(Object.assign(new Rect(), { width: 100, height: 100 }));
let before = frame.now();
frame.start((now) => {
  box.x = now % 500;
  seen.ticks++;
  if (now - before > 40) seen.late++;
  before = now;
});

Object.assign(globalThis, {
  look() {
    const answer = { ...seen, now: frame.now(), paused: app.paused, state: document.visibilityState };
    Object.assign(seen, { ticks: 0, late: 0, drawn: 0 });
    return answer;
  },
});
