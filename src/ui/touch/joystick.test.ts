/*
 * Drives one joystick with simulated touches and checks its direction, its knob and the last event
 * after a release.
 */
import { expect, test } from 'vitest';
import * as core from '../../core';
import type { Event } from '../../engine';
import { startUi } from '../testStage';
import { Joystick } from './Joystick';

const stage = startUi({ ...core, Joystick });

test('a joystick points towards the finger at any distance, and is neutral without one', () => {
  const joystick = Object.assign(new Joystick(), { x: 100, width: 600, height: 600 });
  const told: unknown[] = [];
  stage.addEventListener(Joystick.MOVE, ({ data }: Event) => told.push(data));
  stage.addChild(joystick);
  stage.validateNow();
  const { touches } = stage;
  touches.begin(1, 400, 300);
  expect([joystick.stickGr.visible, joystick.getMoveDirection()]).toEqual([true, { x: 0, y: 0 }]);
  // 30 right and 40 down is a distance of 50, hence (0.6, 0.8). The knob's neutral position is
  // (100, 100), hence (130, 140).
  touches.move(1, 430, 340);
  expect([joystick.getMoveDirection(), joystick.knob.x, joystick.knob.y]).toEqual([{ x: 0.6, y: 0.8 }, 130, 140]);
  // The joystick follows one finger, so the second must not change the direction.
  touches.begin(2, 200, 200);
  touches.move(2, 100, 200);
  // The finger is 500 px to the right, but the knob stops 100 px from the centre.
  touches.move(1, 900, 300);
  expect([joystick.getMoveDirection(), joystick.knob.x, joystick.light.rotation]).toEqual([{ x: 1, y: 0 }, 200, 90]);
  touches.end(1, 900, 300);
  expect([joystick.stickGr.visible, joystick.getMoveDirection(), told.at(-1)]).toEqual([
    false,
    { x: 0, y: 0 },
    { x: 0, y: 0 },
  ]);
  touches.end(2, 100, 200);
  touches.begin(1, 400, 300);
  touches.move(1, 400, 200);
  // Forbidding releases the held joystick, so the next move has no effect.
  joystick.isForbidden = true;
  touches.move(1, 400, 100);
  expect(joystick.getMoveDirection()).toEqual({ x: 0, y: 0 });
  joystick.removeFromParent();
});
