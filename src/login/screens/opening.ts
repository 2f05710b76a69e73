import { UserInfo } from '../../core/session/UserInfo';
import { type DisplayObject, Ease, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';

const APPEAR = 633.3;

/** A bounce animation: the initial scale and y, then steps with duration in ms, scale and change of y. */
interface Bounce {
  scale: number;
  y: number;
  steps: readonly (readonly [time: number, scale: number, y: number])[];
}
const BADGE: Bounce = {
  scale: 0.95,
  y: 2,
  steps: [
    [266.6, 0.17, 30],
    [133.3, 1, -27],
    [100, 1.09, -9],
    [200, 0.91, 4],
    [200, 1, 0],
  ],
};
const BOX: Bounce = {
  scale: 0.84,
  y: 8,
  steps: [
    [133.3, 0.17, 43],
    [133.3, 1, -48],
    [133.3, 1.09, -8],
    [100, 0.91, 5],
    [166.6, 1, 0],
  ],
};
const START_SMALL = 1.17;
const START_LARGE = 1.3;

interface Parts {
  startBtn: DisplayObject;
  newServerGroup: DisplayObject;
  serverGroup: DisplayObject;
}

export function hideParts({ startBtn, newServerGroup, serverGroup }: Parts): void {
  for (const part of [startBtn, newServerGroup, serverGroup]) part.visible = false;
}

/** Animates the parts of the start screen. The start button then pulsates. */
export function playOpening(parts: Parts): void {
  hideParts(parts);
  const { startBtn, newServerGroup, serverGroup } = parts;
  startBtn.scaleX = startBtn.scaleY = START_SMALL;
  Tween.get(startBtn, { override: true })
    .wait(APPEAR)
    .set({ visible: true })
    .call(() => breathe(startBtn));
  if (UserInfo.newServerName) bounce(newServerGroup, BADGE);
  if (!AppInfo.ckState) bounce(serverGroup, BOX);
}

/** Each part is in a group of its own size, so its centre is half of its height. */
function bounce(target: DisplayObject, { scale, y, steps }: Bounce): void {
  let at = target.anchorOffsetY + y;
  Object.assign(target, { scaleX: scale, scaleY: scale, y: at });
  const tween = Tween.get(target, { override: true }).wait(APPEAR).set({ visible: true });
  for (const [time, size, move] of steps) {
    at += move;
    tween.to({ scaleX: size, scaleY: size, y: at }, time, Ease.sineOut);
  }
}

function breathe(button: DisplayObject): void {
  Tween.get(button, { override: true, loop: true })
    .to({ scaleX: START_LARGE, scaleY: START_LARGE }, 1500, Ease.linear)
    .to({ scaleX: START_SMALL, scaleY: START_SMALL }, 1500, Ease.linear);
}
