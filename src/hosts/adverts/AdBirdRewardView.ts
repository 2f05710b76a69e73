import { DateUtils } from '../../core/dates/DateUtils';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { IdleMapRaid } from '../../main/map/IdleMapRaid';
import { advertRow } from './AdModel';

const SYSTEM = System.AdvertBird;
/** The advert ids for the first bird of the day and for later ones. */
const [FIRST, LATER] = [23, 24];
const NEVER = -1;
const [BREAK, SPREAD] = [300, 300];
const CARDS = 14;

const leftToday = (advert: number): boolean => GameModules.AdModel.getAdLastCount(advert) > 0;

/** Whether birds appear on this server: it must be new, and selected by the operator. */
function isBirdLand(): boolean {
  const { openDay, serverId: ranges } = AppInfo.params.AdBird ?? {};
  return (
    !!openDay &&
    !!ranges &&
    GameModules.GameServer.serverOpenDay <= openDay &&
    ranges.some(([first, last]) => UserInfo.ServerID >= first && UserInfo.ServerID <= last) &&
    GameModules.UnlockSystem.isSystemUnlock(SYSTEM)
  );
}

export interface AdBirdRewardView extends AdBirdRewardViewSkin {}
/** The reward of a bird that appears on the map; the player gets it for watching an advert. Also determines when birds appear. */
export class AdBirdRewardView extends BaseEuiView {
  /** The server time in seconds of the next bird. */
  static nextReciveTime = NEVER;
  static CURRENT_BIRD_COUNT = 0;
  private closeFunc: (() => void) | null = null;
  private adType = FIRST;

  // ---- time of the next bird

  static GetSaveLocalKey = (): string => `${Util.getUserSerialInfo()}AdBirdTime`;

  private static get mark(): number {
    return Number(storage.getItem(AdBirdRewardView.GetSaveLocalKey())) || 0;
  }

  private static set mark(seconds: number) {
    storage.setItem(AdBirdRewardView.GetSaveLocalKey(), String(seconds));
  }

  static ResetAdBirdTime(): void {
    AdBirdRewardView.nextReciveTime = NEVER;
    if (AdBirdRewardView.CURRENT_BIRD_COUNT || !isBirdLand() || ![FIRST, LATER].some(leftToday)) return;
    const now = GameModules.GameServer.serverTime;
    const { mark } = AdBirdRewardView;
    if (!mark || DateUtils.isSameDay(mark * 1000, now * 1000)) {
      AdBirdRewardView.nextReciveTime = mark + (advertRow(LATER)?.cd ?? 0) + Math.floor(Math.random() * SPREAD);
      return;
    }
    AdBirdRewardView.nextReciveTime = now + BREAK;
    AdBirdRewardView.mark = now - BREAK;
  }

  static OnUpdateCheckShowAdBird(_elapsed: number): void {
    const { nextReciveTime: due } = AdBirdRewardView;
    const now = GameModules.GameServer.serverTime;
    if (due === NEVER || now < due) return;
    const map = GameModules.RaidMgr.mMapRaid as unknown as IdleMapRaid | undefined;
    if (!map?.getMainRole()) return;
    AdBirdRewardView.nextReciveTime = NEVER;
    AdBirdRewardView.mark = now;
    AdBirdRewardView.CURRENT_BIRD_COUNT++;
    map.CreateFollowADBird(GameModules.ActorModel.actorID, now);
  }

  // ---- reward

  protected override initUI(): void {
    this._AddClick(this.btnRecive, this.onClickRecive);
    this._AddClick(this.imgJump, this.onGotoMonthCard);
  }

  protected override OnOpen(closeFunc: (() => void) | null = null): void {
    this.closeFunc = closeFunc;
    this.adType = leftToday(FIRST) ? FIRST : LATER;
    this.listReward.updateData(advertRow(this.adType)?.rewards ?? []);
    this.playerChanged();
  }

  protected override playerChanged(): void {
    const isFree = GameModules.AdModel.checkIsSkipAd();
    this.descLab.text = isFree ? say('灵鸟衔来宝物，请收下') : say('灵鸟衔来宝物，观看广告即可收下');
    Util.setIncludeInLayoutVisible(this.imgJump, !isFree);
  }

  protected override OnClose(): void {
    this.closeFunc?.();
    AdBirdRewardView.ResetAdBirdTime();
  }

  private onClickRecive(): void {
    GameModules.AdModel.showRewardAd(this.adType, () => {
      // The player may have let the bird wait. The next one must not come before its advert can be watched.
      AdBirdRewardView.mark = GameModules.GameServer.serverTime;
      this.CloseSelf();
    });
  }

  /** Owners of a month card need not watch adverts. */
  private onGotoMonthCard(): void {
    this.CloseSelf();
    GameModules.JumpSystem.jumpToView(CARDS);
  }
}
