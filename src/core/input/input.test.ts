/*
 * Sends fake keyboard and wheel events through a stubbed `document` and records in `heard` which
 * callbacks run, and in what order.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { system } from '../../engine';
import { KeyboardUtils, MouseWheelUtils } from './pcInput';

const before = { ...system };
const page = new EventTarget();
vi.stubGlobal('document', page);
const send = (type: string, more: object) => page.dispatchEvent(Object.assign(new Event(type), more));

afterEach(() => Object.assign(system, before));

test('keyboard and mouse wheel events are sent only on desktop pages', () => {
  const heard: unknown[] = [];
  const owner = { zoom: 3 };
  const start = (os: string) => {
    // Must be set before the constructors run, because they decide there whether to listen.
    Object.assign(system, { runtime: 'web', os });
    const keys = new KeyboardUtils();
    const wheel = new MouseWheelUtils();
    keys.addKeyDown((code) => heard.push(`${os} down ${code}`));
    keys.addKeyUp((code) => heard.push(`${os} up ${code}`));
    return wheel;
  };
  start('Android').addMouseWheel(() => heard.push('phone'));
  const wheel = start('Windows PC');
  const turn = function (this: unknown, event: WheelEvent) {
    heard.push([this === owner, event.deltaY]);
    // Changes the list while it is being called: `late` must wait for the next event, and the
    // second entry of `turn` must not run any more.
    wheel.addMouseWheel(() => heard.push('late'));
    wheel.removeMouseWheel(turn, owner);
  };
  wheel.addMouseWheel(turn, owner);
  wheel.addMouseWheel(turn, owner);
  send('keydown', { keyCode: 70 });
  send('keyup', { keyCode: 70 });
  send('mousewheel', { deltaY: 120 });
  expect(heard.splice(0)).toEqual(['Windows PC down 70', 'Windows PC up 70', [true, 120]]);
  wheel.addMouseWheel((event) => heard.push(event.deltaY));
  send('DOMMouseScroll', { detail: 3 });
  // `detail` 3 arrives as `deltaY`, and `phone` is missing because Android added no listeners.
  expect(heard).toEqual(['late', 3]);
});
