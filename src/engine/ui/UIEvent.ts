import { Event } from '../events';

export class UIEvent extends Event {
  /** A person is about to choose something else; a listener can prevent it. `data` is the new index. */
  static readonly CHANGING = 'changing';
  /** A person has begun and ended dragging a slider. */
  static readonly CHANGE_START = 'changeStart';
  static readonly CHANGE_END = 'changeEnd';
  /** `data` is the name of the member that changed. */
  static readonly PROPERTY_CHANGE = 'propertyChange';
  /** A bar shows another share of its thumb. */
  static readonly THUMB_CHANGE = 'thumbChange';
}
