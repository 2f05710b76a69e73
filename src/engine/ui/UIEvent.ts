import { Event } from '../events';

export class UIEvent extends Event {
  /** Sent before the player's selection changes. Listeners can prevent it. `data` is the new index. */
  static readonly CHANGING = 'changing';
  /** Sent when the player starts and stops dragging a slider. */
  static readonly CHANGE_START = 'changeStart';
  static readonly CHANGE_END = 'changeEnd';
  /** `data` is the name of the changed member. */
  static readonly PROPERTY_CHANGE = 'propertyChange';
  /** Sent when a bar shows another part of its thumb. */
  static readonly THUMB_CHANGE = 'thumbChange';
}
