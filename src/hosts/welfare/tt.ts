interface Answers<T = unknown> {
  success?(answer: T): void;
  fail?(error: unknown): void;
}

/** What one host offers beside its adapter; older ones lack some of it. */
interface Douyin {
  navigateToScene?(options: { scene: string } & Answers): void;
  receiveCoupon?(options: { activityId?: string } & Answers<{ couponInfo?: { couponId: unknown } }>): void;
  downloadGame?(options: Answers): void;
}

export const tt = (): Douyin | undefined => (globalThis as { tt?: Douyin }).tt;
