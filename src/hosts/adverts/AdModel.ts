import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { HOST_PATIENCE, hostAnswer } from '../../core/view/hostAnswer';
import { frame, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { adSdk } from '../../net/account/adSdk';
import { RequestId } from '../../net/protocol/messages';
import type { RechargeInfo } from '../../shop/recharge/RechargeRecords';
import type { Stack } from '../../ui/rows';
import type { AdReward } from './messages';

export interface AdvertRow {
  /** How often the advert can be watched per day. */
  count: number;
  /** Waiting time in seconds before it can be watched again. */
  cd?: number;
  rewards?: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'hosts/adverts/AdModel': {
      AdvertisementConfig: Record<number, AdvertRow | undefined>;
    };
  }
}

declare module '../../shop/recharge/RechargeRecords' {
  interface RechargeInfo {
    /** Number of adverts watched today, and time of the last one in ms, by kind. */
    adRecords?: Record<number, number>;
    adTimes?: Record<number, number>;
  }
}

/** Reasons why no advert is shown, as codes for callers. */
enum Refusal {
  None = 0,
  Unknown = 1,
  UsedUp = 2,
  TooEarly = 3,
  NotSeen = 4,
  NoAdverts = 5,
  /** The server refused the reward of a watched advert. */
  NotGranted = 6,
}

/** The result of an advert, as reported to the server. */
enum Outcome {
  BrokenOff = 0,
  NotShown = 1,
  Seen = 2,
}

type HostAnswer = { result?: number; msg?: unknown; adUnit?: string } | null | undefined;
type OnReward = ((reward: AdReward | null) => void) | null | undefined;
type OnRefusal = ((code: number) => void) | null | undefined;

/** A watched advert whose reward the server has not confirmed yet. */
interface Claim {
  id: number;
  /** Identifies the claim, so that the server grants a repeated one only once. */
  key: number;
  onReward: OnReward;
  onRefusal: OnRefusal;
  show: boolean;
}

const DOUBLE_TAP = 500;
const NO_ADVERTS = 30032501; // 暂时没有可看的广告，请稍后再试
/** Month cards whose owners get the rewards without watching adverts. */
const FREEING_CARDS = [11_000_001, 11_000_002];

export const advertRow = (id: number): AdvertRow | undefined => GameModules.Config.AdvertisementConfig?.[id];
const now = (): number => GameModules.GameServer.serverTimeMilli;

/** Adverts that the player can watch for a reward, a limited number of times per day. */
export class AdModel extends BaseSystem {
  private lastShowAdTime = 0;
  /** The advert that the host loads or shows. Further taps on the same one do nothing. */
  private requested = 0;
  /** Adverts that were watched after their caller had given up. The next request is granted without another view. */
  private readonly watched = new Set<number>();
  private counts: Record<number, number> = {};
  private times: Record<number, number> = {};
  /** When the last reward of an advert arrived, by the client's clock. */
  private readonly arrivals: Record<number, number> = {};
  private readonly getAdRewardRequestQue = new Set<Claim>();

  // ---- server data

  initData({ adRecords = {}, adTimes = {} }: Pick<RechargeInfo, 'adRecords' | 'adTimes'>): void {
    this.counts = { ...adRecords };
    this.times = { ...adTimes };
  }

  /** On a new day nothing has been watched, so the server may leave out the records. */
  setAdCount(records: Record<number, number> = {}): void {
    this.counts = { ...records };
  }

  getAdCount = (id: number): number => this.counts[id] ?? 0;
  getAdMaxCount = (id: number): number => advertRow(id)?.count ?? 0;
  getAdLastCount = (id: number): number => Math.max(0, this.getAdMaxCount(id) - this.getAdCount(id));

  /** The server time in ms from which the advert can be watched again; 0 if it can be watched now. */
  getNextAdTIme(id: number): number {
    const { cd = 0 } = advertRow(id) ?? {};
    const next = (this.times[id] ?? 0) + cd * 1000;
    // Without a waiting time, a server clock that is ahead must not cause one.
    return cd && next > now() ? next : 0;
  }

  checkAd(id: number, tell = false): number {
    const refuse = (code: Refusal, why: string): number => {
      if (tell) tip(why);
      return code;
    };
    if (!advertRow(id)) return Refusal.Unknown;
    if (!this.getAdLastCount(id)) return refuse(Refusal.UsedUp, say('今日次数已用完'));
    return this.getNextAdTIme(id) ? refuse(Refusal.TooEarly, say('稍后才能再看')) : Refusal.None;
  }

  checkIsSkipAd = (): boolean => FREEING_CARDS.some((card) => GameModules.RechargeModel?.checkMonthCard(card));

  /** Whether the player can get rewards of adverts on this host. */
  hasAdverts = (): boolean => AppInfo.supportAd || this.checkIsSkipAd();

  /** Like `hasAdverts`, but tells the player if there are none. */
  checkHasAds(): boolean {
    if (this.hasAdverts()) return true;
    tip(NO_ADVERTS);
    return false;
  }

  // ---- show adverts

  /**
   * Shows an advert. If `claim` is true, the reward of the advert is requested from the server; otherwise the caller grants something
   * itself in `onReward`.
   */
  showRewardAd(id: number, onReward?: OnReward, onRefusal?: OnRefusal, show = true, claim = true): void {
    const refusal = this.checkAd(id, true);
    if (refusal) {
      onRefusal?.(refusal);
      return;
    }
    const reward = (): void => (claim ? this.sendAdReward(id, onReward, show, onRefusal) : onReward?.(null));
    if (this.checkIsSkipAd()) {
      console.log('跳过广告成功');
      // The second half of a double tap would use up another advert of the day, also while the caller asks for what the first one brings.
      if (claim && frame.now() - (this.arrivals[id] ?? Number.NEGATIVE_INFINITY) < DOUBLE_TAP)
        onRefusal?.(Refusal.NotSeen);
      else if (!claim || !this.isClaimed(id)) reward();
    } else if (system.runtime === 'alipay' && platform.isBrowser) {
      tip(say('PC端相关功能正在建设中，敬请期待'));
      onRefusal?.(Refusal.NoAdverts);
    } else if (!AppInfo.supportAd) {
      tip(NO_ADVERTS);
      onRefusal?.(Refusal.NoAdverts);
    } else if (Date.now() - this.lastShowAdTime < (this.requested === id ? HOST_PATIENCE : DOUBLE_TAP))
      onRefusal?.(Refusal.NotSeen);
    else if (this.watched.delete(id)) reward();
    else {
      this.lastShowAdTime = Date.now();
      const refuse = onRefusal ? (): void => onRefusal(Refusal.NotSeen) : undefined;
      const play = (): void => void this.play(id, reward, refuse);
      if (system.runtime === 'meituan') askFirst(play, () => refuse?.());
      else play();
    }
  }

  /** A caller without `refuse` does not wait for the advert, so he gets the reward however late the host answers. */
  private async play(id: number, reward: () => void, refuse: (() => void) | undefined): Promise<void> {
    this.lastShowAdTime = Date.now();
    this.requested = id;
    let [seen, notSeen] = [reward, refuse];
    const giveUp = (): void => {
      [seen, notSeen] = [() => this.keep(id), undefined];
      tip(NO_ADVERTS);
      refuse?.();
    };
    const asked: Promise<HostAnswer> = platform.showRewardAd(id).catch((error: unknown) => ({ msg: String(error) }));
    if (refuse) hostAnswer(asked).catch(giveUp);
    const answer = await asked;
    if (this.requested === id) this.requested = 0;
    if (answer?.result === 1) this.sendAdResult(id, Outcome.Seen, answer.msg, seen);
    else if (answer?.result === 0)
      this.sendAdResult(id, Outcome.NotShown, answer.msg, () => {
        if (system.runtime === 'yw') tip(say('暂不支持广告'));
        else tip(NO_ADVERTS);
        notSeen?.();
      });
    else this.sendAdResult(id, Outcome.BrokenOff, answer?.msg, () => notSeen?.());
    const sdk = adSdk();
    sdk?.advertShown?.(sdk.info?.()?.adId ?? 0, 'rewarded', answer?.adUnit ?? '', Date.now());
  }

  private keep(id: number): void {
    this.watched.add(id);
    tip(say('广告已看完，下次无需再看即可获得奖励'));
  }

  /** Reports the result to the server, then calls `goOn`, whether or not the report succeeded. */
  sendAdResult(id: number, status: number, msg: unknown, goOn: () => void): void {
    let isOver = false;
    const once = (): void => {
      if (!isOver) goOn();
      isOver = true;
    };
    this.Rpc(RequestId.advertResult, { id, status, msg }, once, once, once);
  }

  // ---- rewards

  /** Whether the reward of this advert was requested a moment ago. */
  private isClaimed = (id: number): boolean =>
    [...this.getAdRewardRequestQue].some((claim) => claim.id === id && now() - claim.key < HOST_PATIENCE);

  sendAdReward(id: number, onReward?: OnReward, show = true, onRefusal?: OnRefusal): void {
    const claim = { id, key: Math.floor(now()), onReward, onRefusal, show };
    this.getAdRewardRequestQue.add(claim);
    this.askFor(claim);
  }

  private askFor(claim: Claim): void {
    const { id, key, onReward, onRefusal, show } = claim;
    const answered = (): boolean => this.getAdRewardRequestQue.delete(claim);
    const refused = (error?: { msg?: string }): void => {
      if (!answered()) return;
      if (error?.msg) tip(error.msg);
      onRefusal?.(Refusal.NotGranted);
    };
    const take = (reply: AdReward): void => {
      if (reply.result) refused();
      else if (answered()) {
        const reward = { ...reply, adId: id };
        this.handleAdRewardResult(reward, show);
        onReward?.(reward);
      }
    };
    this.Rpc(RequestId.advertReward, { id, key }, take, refused);
  }

  /** Requests unconfirmed rewards again. On many hosts, the connection is interrupted while an advert is shown. */
  checkRequest(): void {
    for (const claim of this.getAdRewardRequestQue) this.askFor(claim);
  }

  /** Counts an advert after the server has granted its reward. */
  handleAdRewardResult({ result, adId, time, count, rewardInfo }: AdReward, show = true): void {
    if (result) return;
    this.counts[adId] = count ?? this.getAdCount(adId) + 1;
    this.times[adId] = time || now();
    this.arrivals[adId] = frame.now();
    if (show) registry.get('GetRewardView')?.Open(rewardInfo);
  }

  /** Counts an advert whose reward was granted by the caller. */
  countAd(adId: number): void {
    this.handleAdRewardResult({ result: 0, adId, time: 0, rewardInfo: { items: [] } }, false);
  }
}

/** On one host, the player must confirm before an advert starts. */
function askFirst(play: () => void, refuse: () => void): void {
  platform.admtReport?.();
  registry.get('UserWarn')?.ins().showWarnLabel(say('是否观看广告？'), { func: play }, { func: refuse });
}
