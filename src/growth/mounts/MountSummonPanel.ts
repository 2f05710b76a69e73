/*
 * Runs the summoning screen: it displays the current offer, lets the player choose a mount to
 * summon, and replaces the offer through a paid or a free refresh. The mount model owns the offer
 * and the counters, while the panel keeps only the chosen index and two flags for running
 * requests. Messages, player changes and taps on the list lead to update, which repairs the choice
 * before it redraws the details, the wish and the refresh controls. Both refresh buttons pass
 * through the same questions before a request is sent.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { CardPrivilege } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { type DisplayObject, type ItemTapEvent, parseMarkup } from '../../engine';
import { whenFree } from '../../ui/interruptions';
import { TableView } from '../../ui/popups/TableView';
import { askInTurn } from '../../ui/popups/warn/questions';
import { percent } from '../../ui/values/percent';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { classOf, openWindow } from '../../ui/windows';
import { attributeLines, nameOf, passiveLooks, skillWords } from './describe';
import { MountSummonWishView } from './MountSummonWishView';
import { MountSwallowRewardView } from './MountSwallowRewardView';
import { priceOf } from './price';
import { type OfferedMount, qualityOf, RARE, REFRESH_ADVERT, summonCost, TREASURE, untilRare } from './rules';

const BUSY = 30020146; // 正在进行中，请稍候
const FULL = 30030637; // 坐骑栏已满，请先整理
const RARE_LEAVES = 30030644; // 其中还有珍稀坐骑，刷新后就会离开，确定刷新吗？
const TREASURE_LEAVES = 30020319; // 其中还有至尊坐骑，刷新后就会离开，确定刷新吗？
const WISH_LEAVES = 30030654; // 心愿坐骑就在其中，刷新后就会离开，确定刷新吗？
const NO_WISH = 30030605; // 许下心愿，刷新足够次数后必定出现
const WISH = 30030610; // 心愿 {0}/{1} 次，届时必现{2}
const FREE = 30030609; // 今日免费：
const PRIVILEGE = 30030643; // 再刷新{0}次，必现珍稀坐骑
const NO_PRIVILEGE = 30030642; // 终身卡持有者，多次刷新后必现珍稀坐骑
const TO_PRIVILEGE = 30030650; // 查看终身卡

interface Shop {
  getShopPackPrivilegeList(type: number): number[];
  getPrivilegeParam(type: number, card: number): number;
}

const tables = () => GameModules.Config;
const isSummoned = (mount: OfferedMount): boolean => GameModules.MountModel.isSummoned(mount);
/** The number of free refreshes from curios, which need no advert. */
const bonus = (): number => GameModules.CuriosModel?.getMountFreeRefreshCount() ?? 0;
/**
 * With 2 configured refreshes and a bonus of 1 the total is 3, so freeLeft gives 2 after one use.
 */
const freeTotal = (): number => (tables().SwordBaseConfig?.callRefreshFreeCount ?? 0) + bonus();
/**
 * A used count above the total, such as 3 of 2, gives 0 instead of -1.
 */
const freeLeft = (): number => Math.max(0, freeTotal() - GameModules.MountModel.getFreeRefreshCount());
/**
 * Only the first free refresh can skip the advert, however large the bonus is: as soon as the used
 * count is 1, this turns false.
 */
const needsNoAdvert = (): boolean => bonus() > 0 && !GameModules.MountModel.getFreeRefreshCount();
/** Without adverts, only refreshes from privileges are free. */
const hasAdverts = (): boolean => !!GameModules.AdModel?.hasAdverts();
/**
 * There must be a use left and a way to take it. With a bonus of 2 but no adverts, the player gets
 * one free refresh, because the second would need an advert.
 */
const isFree = (): boolean => freeLeft() > 0 && (needsNoAdvert() || hasAdverts());

export interface MountSummonPanel extends MountSummonPanelSkin {}
/** Offers three mounts. The player can summon them or refresh the selection. */
export class MountSummonPanel extends BaseView {
  static override get NAME(): string {
    return say('召唤');
  }
  /**
   * Index into the offer, with -1 for no choice.
   */
  private chosen = -1;
  /**
   * Set from the sending of a refresh until its answer or failure. Further refreshes are refused
   * in the meantime.
   */
  private isRefreshing = false;
  private isSummoning = false;

  /**
   * Uses the same isFree as the free button, so the red point and the button agree on whether a
   * free refresh can be taken.
   */
  static checkRedPoint = (): boolean => !!GameModules.MountModel.mountInfo?.optionalSwords.length && isFree();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.optionList, ({ itemIndex }: ItemTapEvent) => {
      this.chosen = itemIndex;
      this.update();
    });
    this._AddClick(this.btnSummon, this.summon);
    this._AddClick(this.btnRefresh, () => this.askToRefresh(this.payRefresh));
    this._AddClick(this.btnFree, () => this.askToRefresh(this.freeRefresh));
    this._AddClick(this.wishGroup, () => openWindow(MountSummonWishView));
    this._AddClick(this.btnChance, this.showChances);
    this._AddClick(this.btnCard, () => openWindow('SuperGiftMainView', classOf('LifetimeCard') as never));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.YangchengTree, 'SwordFreeSummon', this.btnFree);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.firstRechargeGroup, registry.get('MountFirstChargeIconRule')!);
    this.addIconRule(this.limitPackageBtn, registry.get('MountLimitPackageIconRule')! as never);
  }

  protected override OnOpen(): void {
    // Clears flags left over from a request that was still running when the panel was last open,
    // since they would block the buttons.
    this.isRefreshing = this.isSummoning = false;
    this.btnChance.visible = !!tables().SwordBaseConfig?.callRates;
    for (const event of [MessageDef.MOUNT_SUMMON_UPDATE, MessageDef.CURIOS_INFO_UPDATE])
      this.observe(event, this.update);
    this.update();
  }

  protected override playerChanged(): void {
    this.update();
  }

  private get offer(): OfferedMount[] {
    return GameModules.MountModel.mountInfo?.optionalSwords ?? [];
  }

  // ---- display

  private update(): void {
    const { offer } = this;
    // An index of -1 and an index beyond a shorter offer both read undefined here, so both select
    // the first mount not yet summoned. If all are summoned, findIndex gives -1 and showChosen
    // hides the details.
    if (!offer[this.chosen]) this.chosen = offer.findIndex((mount) => !isSummoned(mount));
    // Copies the mounts, so that isChosen is not written into the model's own objects.
    this.optionList.updateData(offer.map((mount, i) => ({ ...mount, isChosen: i === this.chosen })));
    this.showChosen(offer[this.chosen]);
    this.showWish();
    this.showRefreshes();
  }

  private showChosen(mount: OfferedMount | undefined): void {
    const canBeHad = !!mount && !isSummoned(mount);
    this.detailGroup.visible = !!mount;
    this.btnSummon.enabled = canBeHad;
    this.summonCost.visible = canBeHad;
    if (!mount) return;
    this.summonCost.data = priceOf(summonCost(tables(), mount));
    this.attrList.updateData(attributeLines(mount));
    this.skillList.updateData(passiveLooks(mount).filter(({ id }) => id > 0));
    const { name, desc } = skillWords(mount) ?? { name: '', desc: '' };
    this.skillLab.textFlow = parseMarkup(`<b>${name}</b> ${desc}`);
  }

  private showWish(): void {
    const { wishId = 0, wishCounter = 0 } = GameModules.MountModel.mountInfo ?? {};
    const count = tables().SwordBaseConfig?.callWishCount ?? 0;
    this.wishTile.data = wishId ? { state: 'normal', mountData: { id: wishId } } : { state: 'add' };
    // With a counter of 12 and a count of 50, the text gets 12, 50 and the name of the wished
    // mount.
    this.wishLab.text = wishId ? text(WISH, wishCounter, count, nameOf({ id: wishId })) : text(NO_WISH);
    this.btnWishSwitch.visible = wishId > 0;
  }

  private showRefreshes(): void {
    const cost = tables().SwordBaseConfig?.callRefreshConsume;
    if (cost) this.refreshCost.data = priceOf(cost);
    // The group stays visible after the last free refresh is used. Only the button is disabled
    // then, and the label still shows the count.
    Util.setIncludeInLayoutVisible(this.freeGroup, bonus() > 0 || hasAdverts());
    this.btnFree.enabled = isFree();
    this.advertImg.visible = isFree() && !needsNoAdvert();
    // Without adverts, only the first refresh of the day can be free.
    const [left, total] = hasAdverts() ? [freeLeft(), freeTotal()] : [Number(isFree()), 1];
    UIUtils.setLeftTimesLabel(this.freeLab, left, total, text(FREE));
    const shop = classOf<Shop>('ShopModel');
    // Only the first card in the list is used. A missing shop, an empty list and a parameter of 0
    // all give a period of 0, which replaces the countdown with the hint and the card button.
    const [card] = shop?.getShopPackPrivilegeList(CardPrivilege.RareMounts) ?? [];
    const period = card ? (shop?.getPrivilegeParam(CardPrivilege.RareMounts, card) ?? 0) : 0;
    const { bestCounter = 0 } = GameModules.MountModel.mountInfo ?? {};
    this.privilegeLab.text = period ? text(PRIVILEGE, untilRare(period, bestCounter)) : text(NO_PRIVILEGE);
    this.btnCard.label = text(TO_PRIVILEGE);
    Util.setIncludeInLayoutVisible(this.btnCard, !period);
  }

  private showChances(): void {
    const rates = Object.entries(tables().SwordBaseConfig?.callRates ?? {});
    openWindow(TableView, {
      title: say('出现几率'),
      heads: [say('品质'), say('几率')],
      rows: rates.map(([quality, rate]) => ({
        cells: [QualityUtil.getQualityName(Number(quality)), percent(rate, 2)],
        quality: Number(quality),
      })),
      note: say('每次刷新出现三只坐骑，各自按此几率决定品质'),
    });
  }

  // ---- summoning

  private summon(): void {
    const { MountModel: model, ItemModel: items } = GameModules;
    const mount = this.offer[this.chosen];
    if (this.isSummoning || !mount || isSummoned(mount)) return;
    if (model.CheckGridIsFull()) {
      tip(FULL);
      return;
    }
    const { id, count } = summonCost(tables(), mount);
    if (!items.checkItemEnough(id, count)) return;
    // Runs on success, on failure and when nothing was sent. If one of these cases left the flag
    // set, summoning would stay blocked until the panel is opened again.
    const free = (): void => {
      this.isSummoning = false;
    };
    // Must be set before sendSummon: an answer that arrives during the call would otherwise clear
    // the flag first and leave it set afterwards.
    this.isSummoning = true;
    const came = (summoned: OfferedMount): void => {
      free();
      whenFree(() => openWindow(MountSwallowRewardView, summoned));
    };
    // A falsy result is treated as a request that was not sent, so the flag is released here
    // without waiting for a callback.
    if (!model.sendSummon(mount.uid, came, free)) free();
  }

  // ---- refreshing the offer

  /** Asks for a confirmation for each rare mount that would be lost. */
  private askToRefresh(refresh: () => void): void {
    if (this.isRefreshing) {
      tip(BUSY);
      return;
    }
    // Mounts already summoned are not lost by a refresh, so only the others decide which questions
    // are asked.
    const left = this.offer.filter((mount) => !isSummoned(mount));
    // The leading 0 covers an offer with nothing left, where Math.max alone would return
    // -Infinity.
    const best = Math.max(0, ...left.map((mount) => qualityOf(tables(), mount)));
    const isWished = left.some(({ id }) => id === GameModules.MountModel.mountInfo?.wishId);
    // The questions depend on the best quality left, not on the number of mounts: two mounts of
    // RARE quality still give one question. Entries that do not apply are false.
    askInTurn(
      [
        best >= RARE && { key: 'MountRefresh', text: text(RARE_LEAVES) },
        best >= TREASURE && { key: 'MountRefresh2', text: text(TREASURE_LEAVES) },
        best >= TREASURE && isWished && { key: 'MountWishRefresh', text: text(WISH_LEAVES) },
      ],
      refresh,
    );
  }

  private payRefresh = (): void => {
    const cost = tables().SwordBaseConfig?.callRefreshConsume;
    // The cost is checked when this runs, after the questions, so it is compared with the items
    // held at that moment.
    if (cost && GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) this.refresh(false);
  };

  private freeRefresh = (): void => {
    // The questions may have been open for a while, so the remaining count is read again before
    // anything is sent.
    if (this.isSummoning || freeLeft() <= 0) return;
    if (needsNoAdvert()) this.refresh(true);
    else GameModules.AdModel?.showRewardAd(REFRESH_ADVERT, () => this.refresh(true, true), undefined, true, false);
  };

  private refresh(free: boolean, isAdvert = false): void {
    // Repeats the check of askToRefresh, because questions or an advert can lie between the two
    // and another refresh may have started.
    if (this.isRefreshing) return;
    const done = (): void => {
      this.isRefreshing = false;
    };
    this.isRefreshing = true;
    const came = (): void => {
      // An advert is counted when the answer arrives, so a refresh that fails does not use it up
      // in the count.
      if (isAdvert) GameModules.AdModel.countAd(REFRESH_ADVERT);
      done();
      // The old index would point at an unrelated mount in the new offer. Resetting it before
      // update makes the first available mount the chosen one.
      this.chosen = -1;
      this.update();
      // A quick second tap must not replace mounts that the player has not seen yet.
      this.stage?.touches.rowRemoved();
    };
    if (!GameModules.MountModel.sendRefresh(free, came, done)) done();
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.optionList.children[0], 2: this.btnSummon, 3: this.btnRefresh };
  }
}
