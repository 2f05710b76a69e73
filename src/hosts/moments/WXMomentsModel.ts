import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { Util } from '../../core/util/Util';
import { hostAnswer } from '../../core/view/hostAnswer';
import { storage, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RequestId } from '../../net/protocol/messages';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { TaskStatus } from '../../ui/tasks/rules';
import type { Deeds } from './messages';
import { CIRCLE_TASKS, Count, Deed, type SignInRow } from './rules';

const DEEDS = {
  wechat: [Deed.Likes, Deed.Comments, Deed.OfficialLikes, Deed.OfficialComments],
  alipay: [Deed.Likes, Deed.Comments, Deed.OfficialLikes, Deed.OfficialComments, Deed.Posts],
};
/** Tasks whose progress the host does not report. */
const UNCOUNTED: Record<string, number> = { wechat: 100_005, alipay: 100_004 };
const [HOME_PAGE, HOT_POSTS] = ['WXMomentsHomePageSource', 'WXMomentsHotPostsRedPoint'];

const held = (item: Count): number => GameModules.ItemModel?.GetItemCount(item) ?? 0;
const hasCircle = (): boolean => system.runtime === 'wechat' || system.runtime === 'alipay';
const open = ({ rewardInfo }: { rewardInfo: RewardInfo }): void => registry.get('GetRewardView')?.Open(rewardInfo);
const load = (key: string): string => storage.getItem(Util.getUserSerialInfo() + key) ?? '';
const save = (key: string, value: string): unknown => storage.setItem(Util.getUserSerialInfo() + key, value);

/** The game's community on two hosts, with rewards for visiting it and taking part. */
export class WXMomentsModel extends BaseSystem {
  wxCircleData = { firstSignGot: false, signedDay: 0, signRewardGetDay: 0 };
  /** Whether the player allows the game to read his activity in the community; null until the host has answered. */
  wxCircleAuth: boolean | null = null;
  private asked: Promise<Deeds | undefined> | undefined;

  override Init(): void {
    if (!hasCircle()) return;
    for (const item of [Count.First, Count.Signed, Count.Rewarded])
      MessageCenter.ins().addListener(`${MessageDef.ITEM_UPDATE}${item}`, this.InitData, this);
  }

  InitData(): void {
    this.wxCircleData = {
      firstSignGot: held(Count.First) !== 0,
      signedDay: held(Count.Signed),
      signRewardGetDay: held(Count.Rewarded),
    };
    dispatch(MessageDef.WX_MOMENT_DATA_UPDATE);
  }

  // ---- activity of the player

  /**
   * Returns the player's activity, or undefined if the host does not report it or the player does not allow it. Simultaneous calls share
   * one request.
   */
  getWxCircleData(): Promise<Deeds | undefined> {
    this.asked ??= hostAnswer(this.askHost())
      .catch((error: unknown) => {
        console.warn('circle:', error);
        return undefined;
      })
      .finally(() => {
        this.asked = undefined;
      });
    return this.asked;
  }

  private async askHost(): Promise<Deeds | undefined> {
    if (system.runtime === 'wechat' && platform.wx_getGameClubData)
      return this.decipher(await platform.wx_getGameClubData(DEEDS.wechat));
    if (system.runtime === 'alipay' && platform.zfb_getGameClubData) {
      const told: { dataType: number; value: number }[] | undefined = await platform.zfb_getGameClubData(DEEDS.alipay);
      return told && Object.fromEntries(told.map(({ dataType, value }) => [dataType, value]));
    }
    if (AppInfo.LOCAL_DEBUG) return Object.fromEntries(DEEDS.alipay.map((deed) => [deed, 0]));
    if (hasCircle()) console.warn('当前版本不支持获取游戏圈数据');
    return undefined;
  }

  /** Only the game server can decrypt the data of this host. */
  private decipher(secret: { encryptedData: string; iv: string } | undefined): Promise<Deeds | undefined> {
    if (!secret) return Promise.resolve(undefined);
    const { encryptedData, iv } = secret;
    return new Promise((resolve) => {
      const nothing = (): void => resolve(undefined);
      const told = ({ data }: { data: { dataList: { dataType: { type: number }; value: number }[] } }): void =>
        resolve(Object.fromEntries(data.dataList.map(({ dataType, value }) => [dataType.type, value])));
      this.Rpc(RequestId.circleData, { encryptedData, iv }, told, nothing, nothing);
    });
  }

  isWxCircleAuth = async (): Promise<boolean> => !!(await this.getWxCircleData());

  /** Asks the host for the permission, and loads the player's activity if it is granted. */
  async checkAuth(): Promise<void> {
    this.wxCircleAuth = await this.isWxCircleAuth();
    dispatch(MessageDef.WX_MOMENT_AUTH_UPDATE);
  }

  async checkDataUpdate(): Promise<void> {
    const deeds = await this.getWxCircleData();
    if (!deeds) return;
    if (system.runtime === 'alipay') this.Rpc(RequestId.circleDeeds, { deeds });
    if (this.wxCircleAuth) return;
    // The player has given his permission during a visit.
    this.wxCircleAuth = true;
    dispatch(MessageDef.WX_MOMENT_AUTH_UPDATE);
  }

  // ---- rewards

  getSignInData = (): SignInRow[] => records(GameModules.Config.CommunitySignInConfig);
  isCanGetFirstReward = (): boolean => !this.wxCircleData.firstSignGot && this.wxCircleData.signedDay > 0;

  /** The ids of the tasks whose progress the host reports, in the order of the table. */
  get taskIds(): number[] {
    const ids = GameModules.Config.CommunityBaseConfig?.task ?? [];
    return ids.filter((id) => id !== UNCOUNTED[system.runtime] && GameModules.Config.TaskConfig?.[id]);
  }

  sendWxCircleGetSignFirstReward(): void {
    this.askOnce(RequestId.circleFirstReward, {}, null, open);
  }

  /** Claims the rewards of all days so far. */
  sendWxCircleGetSignReward(): void {
    this.askOnce(RequestId.circleSignReward, {}, null, open);
  }

  sendWxCircleGetTaskReward(taskId: number): void {
    GameModules.TaskModel?.sendTaskReward([taskId], CIRCLE_TASKS);
  }

  // ---- red dots of the pages

  static getHomePageRedPoint(): boolean {
    const { guideMomentsHomePageSoruce: banner } = AppInfo.params;
    return !!banner && banner !== WXMomentsModel.getWXMomentsHomePageSource();
  }

  static getRookieRedPoint = (): boolean => GameModules.WXMomentsModel.isCanGetFirstReward();

  static getSignInRedPoint(): boolean {
    const { wxCircleData, getSignInData } = GameModules.WXMomentsModel;
    // A server may go on counting after the last day of the calendar.
    return Math.min(wxCircleData.signedDay, getSignInData().length) > wxCircleData.signRewardGetDay;
  }

  static getTaskRedPoint = (): boolean =>
    GameModules.WXMomentsModel.taskIds.some(
      (id) => GameModules.TaskModel?.getTaskDataById(id)?.status === TaskStatus.Done,
    );

  static getHotPostRedPoint(): boolean {
    const { hotPostsRedPoint: news } = AppInfo.params;
    return !!news && String(news) !== WXMomentsModel.getWXMomentsHotPostsRedPoint();
  }

  // ---- content that the player has seen

  static getWXMomentsHomePageSource = (): string => load(HOME_PAGE);
  static getWXMomentsHotPostsRedPoint = (): string => load(HOT_POSTS);

  static setWXMomentsHomePageSource(source: string): void {
    save(HOME_PAGE, source);
    dispatch(MessageDef.WX_MOMENT_BANNER_UPDATE);
  }

  static setWXMomentsHotPostsRedPoint(news: number): void {
    save(HOT_POSTS, String(news));
    dispatch(MessageDef.WX_MOMENT_HOT_UPDATE);
  }
}
