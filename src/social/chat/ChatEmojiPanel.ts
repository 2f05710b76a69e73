/*
 * Lets the player pick an emoji by group and sends it to the chat channel the owner has set.
 * updateTabView builds the tabs, keeps or replaces the selected group and hands over to showFaces,
 * which fills the list with that group's emojis. A tap ends in choose, which sends a usable emoji
 * through ChatModel or offers the group for sale if the emoji is locked. Until setChatChannel has
 * run, the channel is -1 and a tap neither sends nor buys.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, ItemTapEvent } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import type { EmojiGroupRow } from './emojis';
import { TALK_SYSTEM } from './tabs';

const TOO_FAST = 30032748; // 太快了，歇一歇吧
const BUY_GROUP = 30020270; // 这一组表情
const SOLD_OUT = 30020275; // 这组表情已经停售
/**
 * In milliseconds of server time. An emoji exactly 2000 after the last one is still refused, one
 * at 2001 passes.
 */
const PAUSE = 2000;
const [NO_PRIORITY, LIMITED] = [1000, 100];

interface GroupTab {
  group: number;
  icon: string;
  /** Emojis must be purchased. */
  isLimit: boolean;
  priority: number;
}

interface Face {
  id: number;
  icon: string;
  isLock: boolean;
}

/**
 * Merges with the class of the same name, which gives the skin's parts typed fields.
 */
export interface ChatEmojiBtnTab extends ChatEmojiBtnTabSkin {}
export class ChatEmojiBtnTab extends ItemRenderer<GroupTab> {
  protected override dataChanged(): void {
    this.icon.source = this.data.icon;
    this.limit.visible = this.data.isLimit;
  }
}

export interface ChatEmoji extends ChatEmojiSkin {}
export class ChatEmoji extends ItemRenderer<Face> {
  protected override dataChanged(): void {
    this.emoji.source = this.data.icon;
    this.lockGroup.visible = this.data.isLock;
    this.emoji.alpha = this.data.isLock ? 0.5 : 1;
  }
}

/**
 * Higher ranks come first. A group without priority gets 1000 even if it is limited, a limited one
 * 100, another its own priority. So a limited group of priority 5 ranks 100 until it is bought,
 * then 5.
 */
const rankOf = ({ priority, isLimit }: GroupTab): number => {
  if (priority === -1) return NO_PRIORITY;
  return isLimit ? LIMITED : priority;
};

export interface ChatEmojiPanel extends ChatEmojiPanelSkin {}
/** The emoji selection by groups. Groups that are for sale can be bought here. */
export class ChatEmojiPanel extends Component {
  private group = -1;
  private tab = -1;
  /**
   * Set when a message is sent, not when it is accepted, so a refused emoji also starts the pause.
   */
  private sentAt = 0;
  private isSending = false;
  private sent: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.childrenTabBar.addEventListener(ItemTapEvent.ITEM_TAP, ({ item }: ItemTapEvent) => {
      this.group = (item as GroupTab).group;
      this.showFaces();
    });
    this.emojiList.addEventListener(ItemTapEvent.ITEM_TAP, ({ item }: ItemTapEvent) => this.choose(item as Face));
  }

  override onEnter(): void {
    super.onEnter();
    MessageCenter.ins().addListener(MessageDef.FASHION_EMOJI_UPDATE, this.updateTabView, this);
    this.updateTabView();
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
    // An answer that arrives after closing must not call back into the former owner.
    this.sent = undefined;
  }

  /** Sets the channel for sending emojis. `sent` runs afterwards. */
  setChatChannel(tab: number, sent: () => void): void {
    this.tab = tab;
    this.sent = sent;
    this.showFaces();
  }

  private updateTabView(): void {
    const { ChatModel: chat } = GameModules;
    const asTab = ({ id, icon, isLinkage, priority }: EmojiGroupRow): GroupTab => ({
      group: id,
      icon,
      isLimit: isLinkage === 1 && !chat.checkEmojiGroupIsBuy(id),
      priority: priority || -1,
    });
    const shown = chat.emojis.groups.filter(({ id }) => chat.checkEmojiIsShow(id)).map(asTab);
    shown.sort((a, b) => rankOf(b) - rankOf(a) || a.group - b.group);
    // Keeps the player's selection across updates while its group is still shown. Otherwise the
    // first tab is taken, or -1 if there are no tabs.
    if (!shown.some(({ group }) => group === this.group)) this.group = shown[0]?.group ?? -1;
    this.childrenTabBar.updateData(shown);
    this.childrenTabBar.selectedIndex = shown.findIndex(({ group }) => group === this.group);
    this.showFaces();
  }

  private showFaces(): void {
    const { Config, ChatModel: chat, FashionModel: looks } = GameModules;
    // Emojis can be locked only in groups with isLinkage 1; those of other groups are usable
    // without asking FashionModel.
    const isLinkage = Config.EmojiGroupConfig?.[this.group]?.isLinkage === 1;
    this.emojiList.updateData(
      chat.emojis.idsOf(this.group).map((id): Face => {
        const { icon = '' } = Config.EmojiConfig?.[id] ?? {};
        return { id, icon, isLock: isLinkage && !looks.checkCanUseEmoji(id) };
      }),
    );
  }

  private choose({ id, isLock }: Face): void {
    const { ChatModel: chat, UnlockSystem: unlocks } = GameModules;
    const now = GameServer.serverTimeMilli;
    if (!unlocks.isSystemUnlockTip(TALK_SYSTEM) || this.tab < 0) return;
    if (this.isSending || !chat.checkChatLimit(this.tab)) return;
    // Tested before the pause, so the offer to buy also opens right after sending.
    if (isLock) this.buy();
    else if (now - this.sentAt <= PAUSE) tip(TOO_FAST);
    else {
      this.sentAt = now;
      this.isSending = true;
      const release = () => {
        this.isSending = false;
      };
      const done = () => {
        release();
        this.sent?.();
      };
      chat.sendChat(JSON.stringify({ content: '', emoji: id }), this.tab, null, done, release);
    }
  }

  private buy(): void {
    const { ChatModel: chat, FashionModel: looks, ItemModel: items, Config } = GameModules;
    // Held for the callback below: the purchase is for this group even if another tab is selected
    // while the dialog is open.
    const { group } = this;
    if (!chat.checkEmojiGroupCanBuy(group)) {
      // Groups that were never meant for sale stay silent; the tip is for those with isBuy 1.
      if (Config.EmojiGroupConfig?.[group]?.isBuy === 1) tip(SOLD_OUT);
      return;
    }
    const costs = looks.getBuyEmojiCosts(group);
    if (!costs.length || !items.checkItemsEnough(costs)) return;
    const [{ id: itemId, count: itemCount }] = costs;
    const confirm = { func: () => looks.sendPurchaseEmojiGroup(group) };
    UserWarn.ins().showItemCost(text(BUY_GROUP), confirm, null, 'itemCost', { itemId, itemCount });
  }
}
