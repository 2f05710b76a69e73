import { hostObject } from '../../engine';

interface Answers<T = unknown> {
  success?(answer: T): void;
  fail?(error: unknown): void;
}

/** Functions of the Douyin host that are not part of `platform`. Old versions lack some of them. */
interface Douyin {
  navigateToScene?(options: { scene: string } & Answers): void;
  receiveCoupon?(options: { activityId?: string } & Answers<{ couponInfo?: { couponId: unknown } }>): void;
  downloadGame?(options: Answers): void;
  /** Tells the host that a scene started from its feed is ready. */
  reportScene?(options: { sceneId: number } & Answers): void;
}

/** The scene number of all launches from the feed. */
const FEED_SCENE = 7001;

export const tt = (): Douyin | undefined => hostObject('tt');

export const feedSceneReady = (): void => tt()?.reportScene?.({ sceneId: FEED_SCENE });
