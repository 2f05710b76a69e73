import type { Samples } from '../core/view/samples';

/** For screens that the player can leave only by starting the game or by answering a question that the law requires. */
const wait = { end: () => {} };

export const samples: Samples = {
  AntiAddictionUI: wait,
  LineUpWarn: wait,
  LoadingUI: wait,
  LoginAnimUI: wait,
  LoginAnimUINew: wait,
  LoginToken: wait,
  LoginTokenNew: wait,
  LoginUI: wait,
  LoginUINew: wait,
  RealNameUI: wait,
  RegistUI: wait,
  ScanLoginView: wait,
};
