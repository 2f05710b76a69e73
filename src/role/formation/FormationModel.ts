/*
 * Keeps the player's wings record and changes it through server replies and pushes. Calculations
 * are left to the functions from rules, which get the tables and a record; without a record the
 * methods here return empty results. Most replies are written to the record first, then done runs,
 * and then the refresh event tells the views to read again. A purchase sends no such event, so its
 * caller has to refresh in done.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { GrowthModel } from '../../growth/base/GrowthModel';
import { PushId, RequestId } from '../../net/protocol/messages';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { GradeReply } from './messages';
import {
  type AttrStep,
  baseAttributes,
  type FormationInfo,
  type FormationRow,
  type FormationTables,
  formationAttributes,
  gradeAttributes,
  isFull,
  isSated,
  specialAttribute,
} from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/formation/FormationModel': {
      ShopConfig?: Record<number, { cost: Stack[] }>;
    };
  }
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/formation': FormationTables;
  }
}

const SLOT = 3;
const ENCHANT_FAILED = 30032752; // 铭刻失败，请再接再厉
const BOUGHT = 30032109; // 获得了新的羽翼

/** The player's wings and their upgrades. */
export class FormationModel extends GrowthModel {
  protected override readonly slot = SLOT;
  private _formationInfo: FormationInfo | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.formation, this.onFormationInfo);
  }

  initData(info: FormationInfo): void {
    this._formationInfo = info;
  }

  get formationInfo(): FormationInfo | null {
    return this._formationInfo;
  }

  private onFormationInfo(info: FormationInfo): void {
    // Replaces the whole record, so a reference taken earlier no longer follows it. This has to
    // come before the events, whose listeners read the new one.
    this.initData(info);
    this.changed(MessageDef.FORMATION_INFO_REFRESH);
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  setEquippedId(id: number): void {
    // Changes the record in place without an event; the caller signals the change.
    if (this._formationInfo) this._formationInfo.equippedId = id;
  }

  // ---- the wings

  getFormationList(): FormationRow[] {
    return records(GameModules.Config.FormationConfig).filter((row) => row !== undefined);
  }

  /** Order: equipped, owned, others. */
  formationListSort(list: readonly FormationRow[]): FormationRow[] {
    // With 5 equipped, 2 and 7 owned and 1 missing, the ranks 0, 1, 1 and 2 give the order 5, 2,
    // 7, 1; equal ranks go by id.
    const rank = ({ id }: FormationRow): number =>
      id === this._formationInfo?.equippedId ? 0 : this.isHaveFormation(id) ? 1 : 2;
    // Sorts a copy, since sort would reorder the caller's list.
    return [...list].sort((a, b) => rank(a) - rank(b) || a.id - b.id);
  }

  isHaveFormation(id: number): boolean {
    // False as long as there is no record.
    return !!this._formationInfo?.owns.includes(id);
  }

  getFormationEnchantList(): number[] | null {
    return this._formationInfo?.enchant ?? null;
  }

  get isFull(): boolean {
    return !!this._formationInfo && isFull(GameModules.Config, this._formationInfo);
  }

  /** Whether the wings can use no more of a material. */
  isSated(item: number): boolean {
    return !!this._formationInfo && isSated(GameModules.Config, this._formationInfo, item);
  }

  // ---- attributes

  getBaseAttr(info = this._formationInfo): AttrStep[] {
    // Leaving out info means the player's own record, whereas an explicit null gives an empty
    // list, because defaults replace only undefined.
    return info ? baseAttributes(GameModules.Config, info) : [];
  }

  getGradeAttr(info = this._formationInfo): AttrStep[] {
    return info ? gradeAttributes(GameModules.Config, info) : [];
  }

  /**
   * Here −1 means the wings equipped in the given record, which need not be the player's own.
   */
  getSpAttrs(formation = -1, info = this._formationInfo): AttrStep | undefined {
    return info
      ? specialAttribute(GameModules.Config, formation === -1 ? info.equippedId : formation, info)
      : undefined;
  }

  getAttrByInfo(info: FormationInfo | null): Attributes {
    return info ? formationAttributes(GameModules.Config, info) : {};
  }

  getAttrs(): Attributes {
    return this.getAttrByInfo(this._formationInfo);
  }

  // ---- requests

  sendFormationEquip(id: number, done?: (id: number) => void): void {
    this.ask(RequestId.formationEquip, { id }, null, (reply) => {
      // The record takes the id from the reply, and does so before the preset, the callback and
      // the events make use of it.
      this.setEquippedId(reply.id);
      GameModules.PresetModel?.SetPresetFormation(reply.id);
      done?.(reply.id);
      this.changed(MessageDef.FORMATION_INFO_REFRESH);
      dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
    });
  }

  /** Uses feathers for an upgrade. `done` receives whether a level was gained. */
  sendFormationUpgrade(count: number, done?: (up: boolean) => void): void {
    // Splits off up, which is only news for the caller; the rest of the reply is merged into the
    // record.
    this.askOnce(RequestId.formationUpgrade, { count }, null, ({ up = false, ...growth }) => {
      Object.assign(this._formationInfo!, growth);
      done?.(up);
      this.changed(MessageDef.FORMATION_INFO_REFRESH);
    });
  }

  sendFormationUpgradeGrade(done?: (reply: GradeReply) => void): void {
    this.askOnce(RequestId.formationUpgradeGrade, {}, null, (reply) => {
      const { grade, level, exp } = reply;
      // Copies just these three fields, so that nothing else in the reply ends up in the record
      // and owned wings and enchantments stay untouched.
      Object.assign(this._formationInfo!, { grade, level, exp });
      GameModules.SoundManager?.PlayEffect('effect_realmWin_mp3');
      done?.(reply);
      this.changed(MessageDef.FORMATION_INFO_REFRESH);
    });
  }

  /** Enchants one place; −1 all affordable ones. */
  sendFormationEnchant(index: number, done?: () => void): void {
    this.askOnce(RequestId.formationEnchant, { index }, null, (reply) => {
      // Any other result is a failed attempt: the levels stay, done does not run and a tip
      // appears. Sound and refresh follow in both cases.
      if (reply.result === 0) {
        this._formationInfo!.enchant = reply.enchant;
        done?.();
      } else tip(ENCHANT_FAILED);
      GameModules.SoundManager?.PlayEffect('effect_formation_enchant_mp3');
      this.changed(MessageDef.FORMATION_INFO_REFRESH);
    });
  }

  sendBuyFormation(shopItem: number, done?: () => void): void {
    // Looks up the wings by their shop item, because the purchase itself knows only that number.
    const bought = this.getFormationList().find(({ shopItemId }) => shopItemId === shopItem);
    GameModules.ShopModel?.sendBuyItem(shopItem, 1, true, () => {
      // Adds the wings at once, but not twice if the record has come to include them in the
      // meantime.
      if (bought && !this.isHaveFormation(bought.id)) this._formationInfo?.owns.push(bought.id);
      tip(BOUGHT);
      done?.();
    });
  }

  /** The price of wings that the player lacks. */
  priceOf({ shopItemId }: FormationRow): Stack | undefined {
    const shop = GameModules.Config.ShopConfig;
    // Takes the first part of the cost; undefined if the shop has no such row, which hides the buy
    // button.
    return shop?.[shopItemId]?.cost[0];
  }
}
