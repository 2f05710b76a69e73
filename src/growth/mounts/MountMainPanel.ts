/*
 * Shows one selected mount with its upgrades and tools next to the grid of all mounts, and turns
 * taps into requests to MountModel. The panel itself remembers only the selected uid and looks the
 * mount up in the model on each access. A request does not redraw anything here; the model
 * announces the change once the answer has been stored, and updateUI then redraws the whole panel.
 * Resetting, smelting and buying a place send their request only from the callback of a
 * confirmation.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { Item, Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { type DisplayObject, type ItemTapEvent, parseMarkup } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RequestId } from '../../net/protocol/messages';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { SkillInfoShowPanel } from '../../ui/skills';
import { playOnce, ShowDataKey } from '../../ui/spine';
import { repeatUpgrade } from '../../ui/touch';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow, showWayTo } from '../../ui/windows';
import type { MountCell } from './cells';
import { attributeLines, learnsAt, levelText, nameOf, passiveLooks, skillWords } from './describe';
import { MountAttrShowView } from './MountAttrShowView';
import { MountEntranceView } from './MountEntranceView';
import { MountResonancePanel } from './MountResonancePanel';
import { MountSwallowView, materialsFor } from './MountSwallowView';
import { priceOf } from './price';
import {
  canSwallow,
  type Mount,
  placePrice,
  qualityOf,
  RARE,
  resetReturn,
  STONE,
  smeltReturn,
  upgradeCost,
} from './rules';

const RESET = 30030613; // 重置
const RESET_FIRST = 30030614; // 重置后坐骑回到1级
const RESET_SECOND = 30030615; // 星级与被动技能保留
const SMELT = 30030618; // 熔炼坐骑
const SMELT_FIRST = 30030619; // 熔炼后坐骑消失
const SMELT_SECOND = 30030620; // 返还驭风石
const SMELT_RARE = 30032798; // 这是一只养成多时的珍稀坐骑，熔炼后无法找回。请输入下方数字确认
const NOT_GROWN = 30030616; // 坐骑尚未升级，无需重置
const LOCKED = 30030617; // 坐骑已锁定，请先解锁
const LOCKED_TOO = 30030622; // 坐骑已锁定，请先解锁
const RIDDEN = 30030621; // 骑乘中的坐骑不能熔炼
const PLANNED = 30096006; // 该坐骑正在方案中使用
const COUNT = 30030612; // 坐骑 {0}/{1}
const BUY_PLACE = 30030633; // 一个坐骑栏位
/** Minimum star for a confirmation before a rare mount is consumed. */
const GROWN = 6;
const REPEAT = 200;
const SHARE = 'ShareSelectionView';
const LOOKS = 'DisguiseMainView';

/**
 * A function, so the tables are looked up at each use and not once when the module loads.
 */
const tables = () => GameModules.Config;

export interface MountMainPanel extends MountMainPanelSkin {}
/** Page with a selected mount, its upgrades and the list of all. */
export class MountMainPanel extends BaseView {
  static override get NAME(): string {
    return say('坐骑');
  }
  private selectUid = -1;

  /** The ridden mount could rise. */
  static checkLevelUpShowRedPoint(): boolean {
    const mount = GameModules.MountModel.getWearData();
    const cost = mount && upgradeCost(tables(), mount);
    // Without a ridden mount, or at its highest level, there is no cost and therefore no red dot.
    return !!cost && GameModules.ItemModel.checkItemEnough(cost.id, cost.count, false);
  }

  /** Whether the mount can absorb another one. */
  static checkSwallowShowRedPoint(): boolean {
    const mount = GameModules.MountModel.getWearData();
    // Mounts used in a preset do not count as material here, so the dot stays off when only those
    // are left.
    return !!mount && canSwallow(tables(), mount) && materialsFor(mount).some(({ uid }) => !isPlanned(uid));
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { MountModel: model, ViewManager: windows } = GameModules;
    // The mount is looked up at the moment of the tap, not when the handler is registered. Without
    // a selected mount the tap does nothing.
    const withMount = (act: (mount: Mount) => unknown) => () => void (this.mount && act(this.mount));
    // The result is inverted: the callback returns true when no upgrade was possible, which ends
    // the repetition.
    repeatUpgrade(this.btnLevelUp, RequestId.mountUpgrade, REPEAT, () => !this.onClickLevelUp());
    this._AddClick(this.btnReset, withMount(this.onClickReset));
    this._AddClick(this.btnSmelt, withMount(this.onClickSmelt));
    this._AddClick(
      this.btnLock,
      withMount(({ uid, lock }) => model.sendLock(uid, !lock)),
    );
    this._AddClick(
      this.btnEquip,
      withMount(({ uid }) => model.sendEquip(uid)),
    );
    this._AddClick(
      this.btnSwallow,
      withMount(({ uid }) => windows.open(MountSwallowView, uid)),
    );
    this._AddClick(this.btnSkillTips, withMount(this.onClickSkillTips));
    this._AddClick(this.btnAttrTips, () => windows.open(MountAttrShowView));
    this._AddClick(this.btnResonance, () => windows.open(MountResonancePanel));
    this._AddClick(this.btnOverview, () => windows.open(MountEntranceView));
    this._AddClick(this.btnFashion, () => openWindow(LOOKS, 1, ShowDataKey.sword));
    this._AddClick(
      this.btnShare,
      withMount(({ uid }) =>
        openWindow(SHARE, (channel: number) => GameModules.ShareModel.sendShareData(Share.Mount, [uid], channel)),
      ),
    );
    this._AddClick(this.btnSummon, () => openWindow('MountMainWin', 1));
    this._AddItemClick(this.listMount, this.onTapMountIconItem);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.YangchengTree, 'SwordFashion', this.btnFashion);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.firstRechargeGroup, registry.get('MountFirstChargeIconRule')!);
    this.addIconRule(this.limitPackageBtn, registry.get('MountLimitPackageIconRule')! as never);
  }

  protected override OnOpen(): void {
    // This is 0 when nothing is equipped; updateUI then falls back to the first owned mount.
    this.selectUid = GameModules.MountModel.getEquippedMount();
    this.observe(MessageDef.MOUNT_MAIN_PANEL_UPDATE, this.updateUI);
    // The message name carries the item id, so a changed amount of this one item also refreshes
    // the red dots.
    this.observe(`${MessageDef.ITEM_UPDATE}${STONE}`, this.updateUI);
    showWayTo(this.btnShare, SHARE);
    showWayTo(this.btnFashion, LOOKS);
    if (AppInfo.ckState) Util.setIncludeInLayoutVisible(this.btnFashion, false);
    this.updateUI();
  }

  private get mount(): Mount | null {
    return GameModules.MountModel.getMountDataByUid(this.selectUid);
  }

  // ---- display

  private updateUI(): void {
    // After the selected mount has been smelted or consumed, its uid finds nothing. The selection
    // then moves to the first mount in the model, or to -1 if none is left. The getter must be
    // read after this step.
    if (!this.mount) this.selectUid = GameModules.MountModel.getAllMountData()[0]?.uid ?? -1;
    const { mount } = this;
    for (const part of [this.groupInfo, this.groupName, this.mountItem, this.groupTools]) part.visible = !!mount;
    this.groupEmpty.visible = !mount;
    if (mount) {
      this.updateMountUI(mount);
      this.updateAttrUI(mount);
    }
    this.updateGridUI();
  }

  private updateMountUI(mount: Mount): void {
    const { id, uid, level, star, lock } = mount;
    const quality = qualityOf(tables(), mount);
    this.mountItem.SetMountData(id, star);
    this.imgNameBg.source = ResDataPath.GetQualityIconBg(quality);
    this.labName.text = `${levelText(level)} ${nameOf(mount)}`;
    QualityUtil.setLabelQualityStyle(this.labName, quality);
    this.btnLock.icon = lock ? 'common_btn_suo_close' : 'common_btn_suo_open';
    const isRidden = uid === GameModules.MountModel.getEquippedMount();
    // These conditions match the refusals in onClickReset, and the next line those in
    // onClickSmelt. Change them together, or a grey button would open a confirmation and a
    // coloured one would refuse.
    Util.setGray(this.btnReset, level <= 1 || lock || isPlannedElsewhere(uid));
    Util.setGray(this.btnSmelt, lock || isRidden || isPlanned(uid));
  }

  private updateAttrUI(mount: Mount): void {
    const show = Util.setIncludeInLayoutVisible;
    const isRidden = mount.uid === GameModules.MountModel.getEquippedMount();
    const cost = upgradeCost(tables(), mount);
    this.listAttrIcon.updateData(passiveLooks(mount));
    this.attrList.updateData(attributeLines(mount));
    show(this.btnEquip, !isRidden);
    show(this.imgEquip, isRidden);
    // No cost means the highest level is reached; the button and price give way to the picture for
    // it.
    show(this.btnLevelUp, !!cost);
    this.levelUpcost.visible = !!cost;
    if (cost) this.levelUpcost.data = priceOf(cost);
    show(this.imgMaxLevel, !cost);
    show(this.btnSwallow, canSwallow(tables(), mount));
    show(this.imgMaxStar, !canSwallow(tables(), mount));
    const skill = skillWords(mount);
    this.groupSkill.visible = !!skill;
    this.labSkillName.text = skill?.name ?? '';
    this.labSkillDesc.textFlow = parseMarkup(skill?.desc ?? '');
    // Both checks look at the ridden mount, whatever is selected, so their dots may appear only
    // while that mount is the selected one.
    this.levelRed.visible = isRidden && MountMainPanel.checkLevelUpShowRedPoint();
    this.swallowRed.visible = isRidden && MountMainPanel.checkSwallowShowRedPoint();
  }

  private updateGridUI(): void {
    const { MountModel: model } = GameModules;
    const [places, most] = [model.getGridCount(), tables().SwordBaseConfig?.gridCountMax ?? 0];
    const ridden = model.getEquippedMount();
    const isRidden = ({ uid }: Mount): number => Number(uid === ridden);
    const quality = (mount: Mount): number => qualityOf(tables(), mount);
    // Sorts a copy, because the model returns its own array and sorting works in place. The ridden
    // mount comes first, then higher quality, then lower id.
    const mounts = [...model.getAllMountData()].sort(
      (a, b) => isRidden(b) - isRidden(a) || quality(b) - quality(a) || a.id - b.id,
    );
    // There are at least as many cells as mounts, even if the table allows fewer. With 8 mounts,
    // 10 places and a maximum of 12, cells 0 to 7 hold mounts, 8 and 9 are empty, 10 can be bought
    // and 11 is locked.
    const cells = Array.from({ length: Math.max(most, mounts.length) }, (_, i): MountCell => {
      const mountData = mounts[i];
      if (!mountData) {
        if (i !== places) return { state: i < places ? 'empty' : 'lock' };
        return { state: 'canUnlock', costId: Item.Jade, costVal: placePrice(tables(), places) };
      }
      const { uid } = mountData;
      return {
        state: 'normal',
        mountData,
        onSet: uid === ridden,
        select: uid === this.selectUid,
        used: isPlanned(uid),
      };
    });
    this.listMount.updateData(cells);
    this.labMountCount.text = text(COUNT, mounts.length, places);
  }

  // ---- player actions

  private onTapMountIconItem({ item }: ItemTapEvent): void {
    const { state, mountData } = item as MountCell;
    if (state === 'normal') {
      this.selectUid = mountData!.uid!;
      // Only the selection changed, but the details and the grid's selection mark both depend on
      // it.
      this.updateUI();
    } else if (state !== 'empty') this.buyPlace();
  }

  private buyPlace(): void {
    const { MountModel: model, ItemModel: items } = GameModules;
    const price = placePrice(tables(), model.getGridCount());
    // Without a price for the next place there is nothing to buy, so no window opens.
    if (price === undefined) return;
    // The balance is checked on confirmation and not before, because it can change while the
    // window is open.
    const buy = { func: () => void (items.checkItemEnough(Item.Jade, price) && model.SendBuyGrid()) };
    UserWarn.ins().showItemCost(text(BUY_PLACE), buy, null, 'itemCost', { itemId: Item.Jade, itemCount: price });
  }

  /** Upgrades by one level. Returns whether a request was sent, so that holding the button continues. */
  private onClickLevelUp(): boolean {
    const { mount } = this;
    const cost = mount && upgradeCost(tables(), mount);
    // Covers three cases at once: no mount, highest level, and too few items.
    if (!cost || !GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) return false;
    // The effect plays only if the model reports that the request went out. If it did not, the
    // method still returns true, so a held button keeps trying.
    if (GameModules.MountModel.SendUpgrade(mount.uid)) void playOnce(this.spLevelUpEff);
    return true;
  }

  private onClickReset = (mount: Mount): void => {
    const { MountModel: model, ItemModel: items } = GameModules;
    // The first matching reason wins: level, then lock, then preset. It ends as false if nothing
    // objects. Use in the current preset is allowed, since a reset mount stays in the player's
    // possession.
    const refusal = mount.level <= 1 ? NOT_GROWN : mount.lock ? LOCKED : isPlannedElsewhere(mount.uid) && PLANNED;
    if (refusal) {
      tip(refusal);
      return;
    }
    const fee = tables().SwordBaseConfig?.resetReturnConsume[qualityOf(tables(), mount)];
    // A quality without a fee in the table is reset for free. Otherwise the fee is checked when
    // the player confirms.
    const canPay = (): boolean => !fee || items.checkItemEnough(fee.id, fee.count);
    const reset = { func: () => void (canPay() && model.SendReset(mount.uid)) };
    UserWarn.ins().showItemCost('', reset, null, 'itemCost2', {
      itemId: STONE,
      itemCount: resetReturn(tables(), mount),
      costItemData: fee && priceOf(fee),
      title: text(RESET),
      desc1: text(RESET_FIRST),
      desc2: text(RESET_SECOND),
    });
  };

  private onClickSmelt = (mount: Mount): void => {
    const { MountModel: model } = GameModules;
    const isRidden = mount.uid === model.getEquippedMount();
    // Stricter than the reset: the ridden mount is refused, and so is one used in any preset
    // including the current one, because smelting removes the mount.
    const refusal = mount.lock ? LOCKED_TOO : isRidden ? RIDDEN : isPlanned(mount.uid) && PLANNED;
    if (refusal) {
      tip(refusal);
      return;
    }
    const send = (): void => void model.SendRelease(mount.uid);
    // Both conditions must hold. A mount with 6 stars below the quality RARE is smelted after the
    // first confirmation, and so is a RARE one with 5 stars.
    const isDear = mount.star >= GROWN && qualityOf(tables(), mount) >= RARE;
    const options = { warnWinType: 'MountSmeltHigh' };
    const askAgain = () => UserWarn.ins().showInputText({ func: send }, text(SMELT_RARE), 'input', options);
    // The second question is scheduled with doNext, so it does not open inside the callback of the
    // first.
    const smelt = { func: () => (isDear ? TimerManager.ins().doNext(askAgain, this) : send()) };
    UserWarn.ins().showItemCost('', smelt, null, 'itemCost2', {
      itemId: STONE,
      itemCount: smeltReturn(tables(), mount),
      title: text(SMELT),
      desc1: text(SMELT_FIRST),
      desc2: text(SMELT_SECOND),
    });
  };

  private onClickSkillTips = ({ id, star }: Mount): void => {
    const { skills = [], skillConds = [] } = tables().SwordConfig?.[id] ?? {};
    // Skills and star conditions are parallel arrays, matched by index. With conditions [0, 3, 6]
    // and 3 stars, the first two skills are unlocked and the third is locked.
    const lines = skills.flatMap((skill, i) => {
      const row = tables().SkillConfig?.[skill];
      const state = star >= skillConds[i] ? ('unlock' as const) : ('lock' as const);
      const [name, des] = [text(row?.skillName ?? 0), text(row?.desc ?? 0)];
      // Skills without a table row are dropped, but the others keep the number of their original
      // position.
      return row ? [{ name, lv: i + 1, tip: learnsAt(skillConds[i]), des, state }] : [];
    });
    if (lines.length) openWindow(SkillInfoShowPanel, lines);
  };

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.btnLevelUp, 2: this.btnSwallow, 3: this.btnEquip };
  }
}

/**
 * Without a PresetModel this and the next function answer false, so presets then block nothing.
 */
const isPlanned = (uid: number): boolean => !!GameModules.PresetModel?.IsMountUsed(uid);
const isPlannedElsewhere = (uid: number): boolean => !!GameModules.PresetModel?.IsMountUsedExceptCurPlan(uid);
