/**
 * Adds `GUIDE_FINISH` to the typed bus events; the export makes this an augmentation.
 */
export {};

declare module '../../core/bus/MessageDef' {
  interface Events {
    GUIDE_FINISH: [guide: number, step: number];
  }
}
