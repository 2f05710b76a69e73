/*
 * Shows the rewards for invited friends on one tab and the player's share of their spending, as
 * red packets, on the other. Messages of the invite model and changes of the tab both lead to
 * `refresh`, which fills the open tab and updates the red points from the model. The panel works
 * out each row beforehand, including its status, so the renderers only draw it and turn taps into
 * calls of the model.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, Event, type TextRun } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { TouchOptimizeHelper } from '../../launcher/screen/TouchOptimizeHelper';
import { CostType } from '../../ui/currency/CostItem';
import { CommonRewardPreviewPop } from '../../ui/popups/bubbles/CommonRewardPreviewPop';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { rebateFor } from './rules';

const RULES = 67;
const LEAST_PACKETS = 4;
const FRIEND = 30033863; // 第{0}位好友
const REBATES = 30033865; // 好友充值，你可得到其中{0}%的灵玉 每位好友最多积存{1}灵玉
const NOTHING_YET = 30033918; // 好友充值后，这里会有你的红包
const DIGITS = 0xfff384;
const model = () => GameModules.InviteModel;

export interface InviteYouYiJinItem extends InviteYouYiJinItemSkin {}
/** The reward that the host itself offers, with its numbers in gold. */
export class InviteYouYiJinItem extends Component {
  setData(words: string): void {
    // The group in the pattern keeps the numbers in the result: 'Get 20 now' becomes 'Get ', '20'
    // and ' now'. The filter drops the empty strings that appear when the text starts or ends with
    // a number, and leaves nothing for an empty text.
    const parts = words.split(/(\d+)/).filter(Boolean);
    this.labContent.textFlow = parts.map(
      (part): TextRun => (/\d/.test(part) ? { text: part, style: { textColor: DIGITS } } : { text: part }),
    );
  }
}

/**
 * The values are positions in `TABS` and in the tab bar, so the order has to match there.
 */
enum Tab {
  Friends = 0,
  Rebates = 1,
}

/**
 * `waits` is a function, so the red points follow the current state of the model at each refresh.
 * `state` is the skin state that the panel takes on for the tab.
 */
const TABS = [
  { img: 'fxyl_txt_yq_1', state: 'invite', waits: () => model().hasInviteReward() },
  { img: 'fxyl_txt_fl_1', state: 'reward', waits: () => model().haveRebateReward() },
];

export interface InviteMainPanelTab extends InviteMainPanelTabSkin {}
export class InviteMainPanelTab extends ItemRenderer<(typeof TABS)[number]> {
  override hitTest = TouchOptimizeHelper.hitTestSelf;

  protected override dataChanged(): void {
    this.titleImg.source = this.data.img;
  }
}

/**
 * The values also pick the skin state in `InviteMainPanelItem`, so a new value needs its state at
 * the same position there.
 */
enum Friend {
  Expected = 0,
  /** The friend has joined, and the reward can be claimed. */
  Came = 1,
  Rewarded = 2,
}

interface FriendRow {
  /**
   * Counts from 1, like the keys of `inviteRewardStatus`.
   */
  index: number;
  rewards: readonly Stack[];
  status: Friend;
  youyijinDesc: string;
}

export interface InviteMainPanelItem extends InviteMainPanelItemSkin {}
/** The reward for the n-th invited friend. */
export class InviteMainPanelItem extends ItemRenderer<FriendRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Added once, but it reads `data` at the time of the tap, so it also fits when the renderer is
    // given another row. A tap on a rewarded row does nothing.
    this.optBtn.addClickEvent(() => {
      const { status, index } = this.data;
      if (status === Friend.Expected) void model().invite();
      else if (status === Friend.Came) model().acceptInviteReward(index);
    });
  }

  protected override dataChanged(): void {
    const { index, rewards, status, youyijinDesc } = this.data;
    this.currentState = ['invite', 'reward', 'opened'][status];
    this.titleLabel.text = text(FRIEND, index);
    // The first reward has its own icon; the list shows the remaining ones.
    this.itemIcon.data = rewards[0];
    this.itemList.updateData(rewards.slice(1));
    UIUtils.ShowRedPoint(this.optBtn, status === Friend.Came);
    const isPromised = status === Friend.Expected && !!youyijinDesc;
    Util.setIncludeInLayoutVisible(this.youyijinItem, isPromised);
    this.youyijinItem.setData(youyijinDesc);
  }
}

interface Packet {
  index: number;
  /** The money that the friend has spent, in yuan. */
  num: number;
  /**
   * 0 in an empty packet, which belongs to no friend.
   */
  uid: string | 0;
  weight: number;
}

export interface InviteMainPaneRedPackItem extends InviteMainPaneRedPackItemSkin {}
/** A red packet with the player's share of a friend's spending. */
export class InviteMainPaneRedPackItem extends ItemRenderer<Packet> {
  override hitTest = TouchOptimizeHelper.hitTestSelf;
  mIndex = -1;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      const { num, uid } = this.data;
      // The request carries the money spent, not the share that is shown. An empty packet has
      // neither money nor a friend, so the tap only explains what will appear here.
      if (num > 0 && uid) model().SendGetInviteRebate(uid, num);
      else tip(NOTHING_YET);
    });
  }

  protected override dataChanged(): void {
    const { index, num } = this.data;
    this.mIndex = index;
    this.currentState = num > 0 ? 'haveReward' : 'emptyReward';
    // Converts the friend's spending into the player's share in jade, at the rate of the model.
    const costCount = rebateFor(num, model().GetRebateRate());
    this.rewardItem.data = { costType: CostType.Prop, costId: Item.Jade, costCount, notChangeColor: true };
  }
}

export interface InviteMainPanel extends InviteMainPanelSkin {}
/** The friends that the player has invited, and the rewards for them. */
export class InviteMainPanel extends BaseEuiView {
  private _selectIndex = Tab.Friends;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.dailyBtn, () => openWindow('InviteDailyDetailPanel'));
    this._AddClick(this.firstBtn, this.takeFirst);
    this._AddClick(this.goInviteBtn, () => void model().invite());
    this._AddEvent(Event.CHANGE, this.childrenTabBar, this.tabChanged);
    this.mWindowHelpId = RULES;
    this.childrenTabBar.updateData(TABS);
    this.childrenTabBar.selectedIndex = Tab.Friends;
    this.childrenTabBar.validateNow();
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.INVITE_DATE_UPDATA, this.refresh);
    this.observe(MessageDef.INVITE_YOUYIJIN_DATA_UPDATE, this.refresh);
    this.observe(MessageDef.INVITE_REBATE_DATA_UPDATE, this.refresh);
    // The observers above are registered first, so no answer can be missed. The `refresh` at the
    // end draws what is already known without waiting for the answers.
    model().refreshInviteData();
    void model().refreshYouYiJinData();
    this.refresh();
  }

  private tabChanged(): void {
    // The bar gives -1 if nothing is selected; the panel then falls back to the friends instead of
    // reading outside `TABS`.
    this._selectIndex = Math.max(0, this.childrenTabBar.selectedIndex);
    this.refresh();
  }

  private refresh(): void {
    this.currentState = TABS[this._selectIndex].state;
    if (this._selectIndex === Tab.Friends) this.showFriends();
    else this.showRebates();
    // The button opens the window with both the daily and the total rewards, so either of them
    // sets the point.
    UIUtils.ShowRedPoint(this.dailyBtn, model().hasDailyReward() || model().IsCanRecieveShareReward());
    Util.setIncludeInLayoutVisible(this.firstBtn, !!AppInfo.params.shareCfg.firstInvite && !model().firstInvite);
    UIUtils.ShowRedPoint(this.firstBtn, model().hasFirstReward());
    // Covers both tabs and not just the open one, so the player also sees rewards waiting on the
    // other.
    for (const [i, { waits }] of TABS.entries()) {
      const tab = this.childrenTabBar.getElementAt(i) as InviteMainPanelTab | undefined;
      if (tab) tab.redPoint.visible = waits();
    }
  }

  private showFriends(): void {
    const { inviteCount, inviteRewardStatus: taken } = model().inviteData;
    const youyijinDesc = model().GetYouYiJinDesc();
    const rows = records(GameModules.Config.InviteRewardConfig).map(({ reward }, i): FriendRow => {
      const index = i + 1;
      // A taken reward is checked first, so it isn't offered again. With 3 friends and the rewards
      // 1 and 2 taken, rows 1 and 2 are rewarded, row 3 can be claimed, and the rows from 4 on
      // still expect a friend.
      const status = taken[index] ? Friend.Rewarded : index <= inviteCount ? Friend.Came : Friend.Expected;
      return { index, rewards: reward, status, youyijinDesc };
    });
    this.inviteList.updateData(rows);
    // Moves the list to the first row that isn't finished, in the example above to position 2, the
    // third friend. If everything is taken, the result is -1 and the list stays where it is.
    const next = rows.findIndex(({ status }) => status !== Friend.Rewarded);
    if (next >= 0) this.scrollOnce(this.inviteList, next, () => this.inviteList.moveToIndex(next));
    // On this tab the rows show the host's promise themselves.
    Util.setIncludeInLayoutVisible(this.youyijinItem, false);
  }

  private showRebates(): void {
    // The rate is in hundredths of a percent: 1500 is shown as 15.
    this.desc.text = text(REBATES, model().GetRebateRate() / 100, model().GetMaxWelfare());
    this.redPoketList.updateData(packetsOf(model().inviteData.inviteRebateList));
    const promise = model().GetYouYiJinDesc();
    Util.setIncludeInLayoutVisible(this.youyijinItem, !!promise);
    this.youyijinItem.setData(promise);
  }

  /**
   * Without a reward to claim, the tap shows a preview of it next to the button.
   */
  private takeFirst(): void {
    if (model().hasFirstReward()) model().acceptFirstReward();
    else CommonRewardPreviewPop.show(GameModules.Config.InviteBaseConfig?.firstInvite ?? [], this.firstBtn);
  }
}

/**
 * Added to the weight of empty packets. It keeps them behind the filled ones as long as there are
 * no more than 1000 packets.
 */
const EMPTY = 1000;

/** Returns the red packets, at least `LEAST_PACKETS`. `weight` sorts those with money first. */
export function packetsOf(spent: Readonly<Record<string, number>>): Packet[] {
  // Friends who have spent nothing get no packet of their own. For { a: 30, b: 0, c: 5 } the
  // packets of a and c get the weights 0 and 1, and two empty ones with 1002 and 1003 fill up to
  // four.
  const friends = Object.entries(spent).filter(([, num]) => num > 0);
  return Array.from({ length: Math.max(LEAST_PACKETS, friends.length) }, (_, index) => {
    // Past the last friend, the pair of zeros makes an empty packet.
    const [uid, num] = friends[index] ?? [0, 0];
    return { index, num, uid, weight: index + (num ? 0 : EMPTY) };
  });
}
