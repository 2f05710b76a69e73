import { hostObject } from '../../engine';

type Order = [number: string, time: number, id: string, name: string, kind: number, a: 1, b: 1, cents: number];

interface Info {
  appId: string;
  mediaId: number;
  adId: number;
  options: object;
  channelId: number;
  loginType?: unknown;
}

/** The functions of the ad-attribution service that receive logins and payments. Only some hosts provide it, and it may lack some of them. */
interface AdSdk {
  info?(): Info | undefined;
  register?(user: number, name: string, openId: string, type: unknown, time: number): void;
  login?(user: number, name: string, openId: string, type: unknown, time: number, ...more: unknown[]): void;
  loginRole?(user: number, role: string, name: string, time: number): void;
  createRole?(user: number, role: string, name: string, time: number): void;
  activate?(time: number): void;
  reportConversion?(event: string, time: number, record: object): void;
  advertShown?(type: number, kind: 'rewarded', unit: string, time: number): void;
  payRequest?(...order: Order): void;
  payCancel?(...order: Order): void;
  paySuccess?(...order: Order): void;
  customEvent?(name: string, time: number, facts: Record<string, string>): void;
}

export const adSdk = (): AdSdk | undefined => hostObject('adSdk');

/** The kind of login that the service expects for players of this host. */
export const adLoginType = (): unknown => adSdk()?.info?.()?.loginType ?? 'third';
