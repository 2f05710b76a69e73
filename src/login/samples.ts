import type { Samples } from '../core/view/samples';

/** The way on is the game itself, or an answer that the law wants. */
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
  RoleCreateView: { with: () => [() => {}], ...wait },
  ScanLoginView: wait,
};
