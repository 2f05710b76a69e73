interface Answers<T = unknown> {
  success?(answer: T): void;
  fail?(error: unknown): void;
}

/** Functions of the Douyin host that are not part of `platform`. Old versions lack some of them. */
interface Douyin {
  navigateToScene?(options: { scene: string } & Answers): void;
  receiveCoupon?(options: { activityId?: string } & Answers<{ couponInfo?: { couponId: unknown } }>): void;
  downloadGame?(options: Answers): void;
}

export const tt = (): Douyin | undefined => (globalThis as { tt?: Douyin }).tt;
