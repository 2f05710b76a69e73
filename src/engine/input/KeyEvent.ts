import { Event } from '../events';

/** A key event of the keyboard, sent to the stage. */
export class KeyEvent extends Event {
  static readonly DOWN = 'keyDown';
  static readonly UP = 'keyUp';

  constructor(
    type: string,
    readonly key: string,
    readonly keyCode: number,
  ) {
    super(type, false, true);
  }
}
