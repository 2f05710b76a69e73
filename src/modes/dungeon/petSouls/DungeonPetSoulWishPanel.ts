/*
 * Lets the player pick one preferred soul per privileged quality and sends the picks to the
 * server. The order of qualities links everything: index 0 or 1 selects the list, the quality and
 * the entry in chosen. Model data flows into chosen, taps change it locally, and each change
 * redraws both lists; nothing is sent until the OK button is pressed. Without the right to wish, a
 * tap on a soul leads to the recharge offer instead.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { soulLook } from './cells';

const TITLE = 30108069; // 宠魂心愿
const TIP = 30108070; // 选择最想遇见的宠魂
const MORE = 30108078; // 出现同品质的宠魂时，必有你许愿的那一种
const NOT_OFFERED = 30032617; // 暂未开放，敬请期待
/**
 * OFFER is the argument for the recharge window; WISHES is appended to the PRIVILEGE_UPDATE
 * message name, so only that privilege triggers a redraw.
 */
const [OFFER, WISHES] = [11_000_021, 44];
const [SOME, NONE] = [0x0ca53b, 0xd64e4e];
const [DIM, CLEAR] = [0x878787, 0xffffff];

enum WishState {
  Open = 0,
  Chosen = 1,
  /** All wishes of this quality are used up. */
  Closed = 2,
}

interface Wish {
  id: number;
  quality: number;
  icon: string;
  races: number;
  state: WishState;
}

export interface DungeonPetSoulWishItem extends DungeonPetSoulWishItemSkin {}
/** A soul that can be selected as a wish. */
export class DungeonPetSoulWishItem extends ItemRenderer<Wish> {
  protected override dataChanged(): void {
    const { id, state } = this.data;
    const isChosen = state === WishState.Chosen;
    this.petSoulItem.data = soulLook(id);
    this.nameLab.text = text(GameModules.Config.PetSoulConfig?.[id]?.name ?? 0);
    this.imgSelected.visible = isChosen;
    this.petSoulItem.tint = isChosen ? DIM : CLEAR;
    this.alpha = state === WishState.Closed ? 0.5 : 1;
  }
}

export interface DungeonPetSoulWishPanel extends DungeonPetSoulWishPanelSkin {}
/** The player's preferred souls, one for each high quality. */
export class DungeonPetSoulWishPanel extends BaseEuiView {
  /** Selected souls: higher quality, then lower quality. */
  private chosen = [0, 0];

  private get qualities(): number[] {
    // reverse() works in place, so the copy protects the shared config table. A configured [5, 6]
    // becomes [6, 5] here, on each access.
    return [...(GameModules.Config.PetSoulBaseConfig?.privilegeQuality ?? [])].reverse();
  }

  private get lists() {
    return [
      { list: this.itemList0, name: this.labName0, count: this.labCount0 },
      { list: this.itemList1, name: this.labName1, count: this.labCount1 },
    ];
  }

  private get mayWish(): boolean {
    return GameModules.PetSoulModel.getWishCountMax() > 0;
  }

  protected override initUI(): void {
    this.commonWin.Title = text(TITLE);
    this.labTip.textFlow = Util.generateTextFlowByLangId(TIP);
    this.labTip1.textFlow = Util.generateTextFlowByLangId(MORE);
    this._AddClick(this.btnOk, () => this.onOkBtn());
    this._AddClick(this.jumpGroup, this.onJumpGroupClick);
    // The index captured here tells choose which slot of chosen the tapped list belongs to.
    for (const [i, { list }] of this.lists.entries())
      this._AddItemClick(list, ({ item }: ItemTapEvent) => this.choose(i, (item as Wish).id));
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.PET_SOUL_WISH_UPDATE, () => this.initViewData());
    // A privilege change only redraws, so picks not yet confirmed survive. A wish update goes
    // through initViewData and replaces them with the model's values.
    this.observe(`${MessageDef.PRIVILEGE_UPDATE}${WISHES}`, () => this.updateViewUI());
    this.initViewData();
  }

  private initViewData(): void {
    this.chosen = this.qualities.map((quality) => GameModules.PetSoulModel.getWishId(quality));
    this.updateViewUI();
  }

  private updateViewUI(): void {
    Util.setIncludeInLayoutVisible(this.btnOk, this.mayWish);
    Util.setIncludeInLayoutVisible(this.jumpGroup, !this.mayWish);
    for (const [i, { list, name, count }] of this.lists.entries()) {
      const quality = this.qualities[i];
      const left = GameModules.PetSoulModel.getWishCount(quality);
      // Used-up wishes take precedence: with left at 0 even the picked soul is Closed, so it
      // appears faded and without the selection mark.
      const stateOf = (id: number) =>
        left <= 0 ? WishState.Closed : id === this.chosen[i] ? WishState.Chosen : WishState.Open;
      const souls = records(GameModules.Config.PetSoulConfig).filter((soul) => soul.quality === quality);
      list.updateData(souls.map(({ id, icon, races }): Wish => ({ id, quality, icon, races, state: stateOf(id) })));
      name.text = QualityUtil.getQualityName(quality);
      QualityUtil.setLabelQualityStyle(name, quality);
      count.text = String(left);
      count.textColor = left > 0 ? SOME : NONE;
    }
  }

  private choose(index: number, id: number): void {
    if (!this.mayWish) {
      this.onJumpGroupClick();
      return;
    }
    // Tapping the picked soul again does not deselect it, and a quality without wishes left
    // accepts no pick.
    if (id === this.chosen[index] || GameModules.PetSoulModel.getWishCount(this.qualities[index]) <= 0) return;
    this.chosen[index] = id;
    this.updateViewUI();
  }

  private onJumpGroupClick(): void {
    if (!openWindow('FirstRechargeMainPanel', OFFER)) tip(NOT_OFFERED);
  }

  private onOkBtn(): void {
    const model = GameModules.PetSoulModel;
    // Slots with no pick (id 0) or no wishes left are dropped. With chosen [0, 64033] and one wish
    // left for each quality, only [64033] is sent; if nothing remains, the window stays open.
    const ids = this.chosen.filter((id, i) => id > 0 && model.getWishCount(this.qualities[i]) > 0);
    if (!ids.length) return;
    model.cs_pet_soul_set_wish(ids);
    this.CloseSelf();
  }
}
