import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { hostObject, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import { countOf, daysSince, desktopVisits, visits } from './calendars';
import { cameFromDesktop, cameFromOwnList, cameFromSide } from './entrances';
import { areDesktopVisitsOffered, areVisitsOffered, isShortcutOffered, Shortcut } from './offers';

/** A page of the host that is shown above the game. */
interface HostPage {
  load(options: { openlink: string }): Promise<unknown>;
  on(event: string, listener: () => void): void;
  show(): Promise<unknown>;
}

const taken = (item: number) => (): boolean => countOf(item) >= 1;

const DESKTOP_REWARD = -3;
const CLAIM = 'claim';
/** Delay of the question about the shortcut, and pause after a failed one, in ms. */
const [QUERY_DELAY, QUERY_PAUSE] = [1000, 60_000];
const GIFT_TAKEN = 0;
const giftRefusals = (): Record<number, string> => ({ 2: say('兑换码已使用'), 3: say('福袋领取失败') });

/** Rewards for players who open the game through certain entrances of the host: the desktop, the side bar or a list of favourites. */
export class FuliModel extends BaseSystem {
  /** True after the player was asked to add the game to his desktop. The host is then asked whether he has done it. */
  zfbShortcutQueryFlag = false;
  private _sceneCode: number | string | undefined;
  private zfbShortcutQueryer: Promise<void> | null = null;
  /** What was sent since the login or the last change of day. A server that refuses it is not asked again. */
  private readonly sent = new Set<unknown>();
  /** Items count what the server already knows. */
  private hasItems = false;
  private wecarePageManager: HostPage | undefined;

  constructor() {
    super();
    this.regNetMsg(PushId.giftBagResult, this.onTTGiftBag);
    MessageCenter.ins().addListener(MessageDef.ENGINE_GAME_RESUME, this.sceneUpdate, this);
    MessageCenter.ins().addListener(MessageDef.BAG_UPDATE, this.itemsArrived, this);
    const { PLAYER_LEVEL_UPDATE, PLAYER_DAY_UPDATE, SCENE_CODE_UPDATE, DESTTOP_SHORT_UPDATE } = MessageDef;
    for (const event of [PLAYER_LEVEL_UPDATE, PLAYER_DAY_UPDATE, SCENE_CODE_UPDATE, DESTTOP_SHORT_UPDATE])
      MessageCenter.ins().addListener(event, this.reportVisit, this);
    this.sceneUpdate();
  }

  override OnDayTimer(): void {
    this.sent.clear();
  }

  override OnSocketClose(): void {
    this.sent.clear();
    this.hasItems = false;
  }

  private itemsArrived(): void {
    this.hasItems = true;
    this.reportVisit();
  }

  // ---- entrance that the player used

  sceneUpdate(): void {
    void this.askForScene();
    this.sent.delete('query');
    if (system.runtime === 'alipay' && UserInfo.zfbShortcut === 0 && this.zfbShortcutQueryFlag) {
      this.zfbShortcutQueryFlag = false;
      this.doQueryZFBShortcut().catch(console.warn);
    }
    dispatch(MessageDef.SCENE_UPDATE);
  }

  private async askForScene(): Promise<void> {
    try {
      this._sceneCode = (await platform.getLaunchScene()) ?? undefined;
    } catch (error) {
      console.warn('The host does not tell how the game was opened.', error);
    }
    console.log('场景值', this._sceneCode);
    dispatch(MessageDef.SCENE_CODE_UPDATE);
  }

  isDesktopJoin = (): boolean => cameFromDesktop(this._sceneCode);
  isMyAppJoin = (): boolean => cameFromOwnList(this._sceneCode);
  isTTSideJoin = (): boolean => cameFromSide(this._sceneCode);

  // ---- one-time rewards

  isGuideDesktopRewardGet = taken(DESKTOP_REWARD);
  isGuideMyAppRewardGet = taken(-4);
  isTTSideRewardGet = taken(-15);
  isPCLoginRewardGet = taken(-16);
  isPhoneBindRewardGet = taken(-20);
  isDYMini2AppRewardGet = taken(-21);
  isLuckyDogRewardGet = taken(-22);

  // ---- daily rewards

  getDayByLastSignTime = daysSince;
  getTTSignInMaxDay = (): number => visits.length;
  getZFBSignInMaxDay = (): number => desktopVisits.length;
  isGotAllTTSignInRewards = (): boolean => visits.isOver;
  isGotAllZFBSignInRewards = (): boolean => desktopVisits.isOver;
  canRecieveTTSignInReward = (): boolean => visits.hasReward;
  canRecieveZFBSignInReward = (): boolean => desktopVisits.hasReward;
  requestTTSignInReward = (day?: number, claiming?: () => void): void => visits.claim(day, claiming);
  requestZFBSignInReward = (day?: number): void => desktopVisits.claim(day);
  tryRequestZFBSignInReport = (): void => this.report(desktopVisits.dueReport);

  tryRequestTTSignInReport(): void {
    if (this.isDesktopJoin() || this.isTTSideJoin()) this.report(visits.dueReport);
  }

  /** Reports what the player has done at the host. Needs no window, so a refusal shows no message. */
  private reportVisit(): void {
    if (!this.hasItems || !GameModules.PlayerInfoModel?.playerInfo) return;
    if (areVisitsOffered()) this.tryRequestTTSignInReport();
    if (areDesktopVisitsOffered()) this.tryRequestZFBSignInReport();
    if (isShortcutOffered()) this.checkShortcut();
  }

  private report(item: number | undefined): void {
    if (item !== undefined && this.isFirst(item)) this.Rpc(RequestId.itemReward, { id: item });
  }

  private isFirst(what: unknown): boolean {
    const isFirst = !this.sent.has(what);
    this.sent.add(what);
    return isFirst;
  }

  // ---- desktop shortcut on Alipay, known only to the host's server

  private checkShortcut(): void {
    const state = UserInfo.zfbShortcut ?? null;
    console.log('支付宝设首icon检测, ', state);
    if (state === null) this.askForShortcut();
    // The connection may have been lost between adding the shortcut and the claim.
    else if (state !== Shortcut.Missing && !this.sent.has(CLAIM)) this.claimShortcut();
  }

  private askForShortcut(): void {
    if (!this.isFirst('query')) return;
    this.doQueryZFBShortcut().catch((error: unknown) => {
      console.warn(error);
      const again = (): void => {
        this.sent.delete('query');
        this.reportVisit();
      };
      TimerManager.ins().doTimer(QUERY_PAUSE, 1, again, this);
    });
  }

  /** Asks whether the player has a desktop shortcut. Simultaneous calls share one request. */
  doQueryZFBShortcut(): Promise<void> {
    this.zfbShortcutQueryer ??= this.queryShortcut().finally(() => {
      this.zfbShortcutQueryer = null;
    });
    return this.zfbShortcutQueryer;
  }

  private async queryShortcut(): Promise<void> {
    console.log('开始查询支付宝设首任务状态 0');
    UserInfo.zfbShortcut = null;
    await new Promise((done) => setTimeout(done, QUERY_DELAY));
    console.log('开始查询支付宝设首任务状态 1');
    const body = { appId: AppInfo.appId, openId: UserInfo.openId };
    const answer = await HttpLogic.getInst().requestThirdApi({ func: '/zfb/shortcutQuery', method: 'POST', body });
    if (!answer) throw new Error('no answer about the shortcut');
    console.log('支付宝设首任务状态查询结果', answer);
    UserInfo.zfbShortcut = answer.result;
    if (answer.result === 1 && !this.isGuideDesktopRewardGet()) this.claimShortcut();
    if ((answer.result ?? null) !== null) dispatch(MessageDef.DESTTOP_SHORT_UPDATE);
  }

  /** Claims the reward for the desktop shortcut and reports it to the host. */
  claimShortcut(): void {
    this.sent.add(CLAIM);
    GameModules.PlayerInfoModel.sendItemReward(DESKTOP_REWARD);
    platform.reportCustomEvent?.('center_setappc_prize_receive', {});
  }

  // ---- charity page on WeChat

  async loadWeCare(): Promise<void> {
    try {
      const page: HostPage = hostObject<{ createPageManager(): HostPage }>('wx')!.createPageManager();
      await page.load({ openlink: AppInfo.params.wecareOpenLink });
      page.on('onClose', () => {});
      this.wecarePageManager = page;
    } catch (error) {
      console.log('loadWeCare:An error occurred:', error);
      throw new Error('Failed to load WeCare pageManager');
    }
  }

  async showWeCare(): Promise<unknown> {
    try {
      if (!this.wecarePageManager) await this.loadWeCare();
      return await this.wecarePageManager!.show();
    } catch (error) {
      console.log('showWeCare:An error occurred:', error);
      tip(say('今日公益计划点赞已满'));
      return undefined;
    }
  }

  // ---- gifts of the host

  private onTTGiftBag(message: PushOf<typeof PushId.giftBagResult>): void {
    if (!message) return;
    if (message.result === GIFT_TAKEN) registry.get('GetRewardView')?.Open(message.rewardInfo);
    else if (giftRefusals()[message.result]) tip(giftRefusals()[message.result]);
  }
}
