/*
 * Attaches the listener on construction and keeps the same arguments, so that `clean` can remove
 * exactly that registration later.
 */
import type { DisplayObject, Listener } from '../../engine';

/** A listener that a view has added to a display object. */
export class EventListenerData {
  constructor(
    public addObject: DisplayObject | null,
    public type: string,
    public listener: Listener,
    public thisObject: unknown,
    public useCapture = false,
    public priority = 0,
  ) {
    addObject?.addEventListener(type, listener, thisObject, useCapture, priority);
  }

  clean(): void {
    if (!this.addObject?.hasEventListener(this.type)) return;
    this.addObject.removeEventListener(this.type, this.listener, this.thisObject, this.useCapture);
    // Lets go of the target, so a second `clean` stops at the check above.
    this.addObject = null;
  }
}
