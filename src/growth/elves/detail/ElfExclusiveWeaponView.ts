/*
 * Shows and strengthens the weapon of the elf whose id is held in the shared object shown. The
 * flow starts in begin, which hands that id to the pattern; a settled slot then arrives as a
 * message, is stored, and refresh draws its icon, level, text and costs. A button leads through
 * payForElf to the request, and the result message passes the outcome on to the pattern. Before
 * the first slot message there is nothing to draw or strengthen.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ArrayCollection, parseMarkup } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import type { Stack } from '../../../ui/rows';
import { GameUtil } from '../../../ui/values/GameUtil';
import type { SlotSkill } from '../results';
import { PLACES, raceOf } from '../rules';
import { placesOf, WeaponKind } from '../weapon';
import { skillIconOf } from './ElfPatternCell';
import { payForElf } from './pay';
import { shown } from './shown';
import { isWeaponRed, setWeaponSeen } from './weaponRed';

const WAKES = 30095020; // 觉醒
/**
 * Passed on as the second argument of sendWeaponUp, to tell the two buttons apart.
 */
const [ONE, ALL] = [0, 1];

export interface ElfExclusiveWeaponView extends ElfExclusiveWeaponViewSkin {}
/** The weapon of an awakened elf. */
export class ElfExclusiveWeaponView extends BaseView {
  static override NAME = WAKES;
  /**
   * The slot that settled last. It stays undefined until the first message, and refresh and
   * strengthen both check for that.
   */
  private slot: SlotSkill | undefined;

  /**
   * Looks at the elves set in the places of setMap, not at the one being shown.
   */
  static checkRedPoint(): boolean {
    const { setMap = {} } = GameModules.ElfModel.getInfo() ?? {};
    return PLACES.some((place) => isWeaponRed(setMap[place]));
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddStep(this.oneBtn, RequestId.elfWeaponUp, () => this.strengthen(ONE));
    this._AddStep(this.allBtn, RequestId.elfWeaponUp, () => this.strengthen(ALL));
  }

  protected override OnOpen(): void {
    // The observers are registered before begin runs, so a slot message sent while the pattern
    // takes its data is not missed.
    this.observe(MessageDef.ELF_ATTR_SLOT_SETTLE, (slot) => {
      this.slot = slot;
      this.refresh();
    });
    this.observe(MessageDef.ELF_EXCLUSIVE_WEAPON_UP, (risen) => this.pattern.updateData(risen));
    this.observe(MessageDef.ELF_TAB_DATA_UPDATA, this.begin);
    this.observe(MessageDef.ELF_UP_UPDATA, this.begin);
    this.begin();
    // The weapon is marked as seen first, so that whoever answers the message below works out the
    // red points with that mark in place.
    setWeaponSeen(shown.elfId);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private begin(): void {
    const tables = GameModules.Config;
    this.forge.source = tables.ElfBaseConfig?.weaponBg[raceOf(tables, shown.elfId)] ?? '';
    this.pattern.setData(shown.elfId);
  }

  private refresh(): void {
    const { slot } = this;
    const elf = GameModules.ElfModel.getElfDataById(shown.elfId);
    // Returning here leaves the earlier content on display.
    if (!slot || !elf) return;
    const isSkill = slot.skillType === WeaponKind.Skill;
    this.icon.source = slot.icon || skillIconOf(slot);
    this.levelLab.text = `${slot.lv}/${slot.maxLv}`;
    if (isSkill) this.showSkill(slot);
    else this.showAttribute(slot);
    const isFull = slot.lv >= slot.maxLv;
    // Growing needs an awakened elf, an open slot and a level below the maximum. If the elf
    // sleeps, only the sleeping hint explains it, as the hint for a closed slot requires the
    // awakening. The hint for a full slot depends on the level alone.
    const canGrow = elf.awake > 0 && slot.state && !isFull;
    const shows = Util.setIncludeInLayoutVisible;
    shows(this.sleepsLab, !elf.awake);
    shows(this.closedLab, elf.awake > 0 && !slot.state);
    shows(this.fullLab, isFull);
    shows(this.buttonGroup, canGrow);
    shows(this.allGroup, !isSkill);
    shows(this.skillHintLab, isSkill && canGrow);
    if (!canGrow) return;
    this.oneList.dataProvider = costs(this.costs(slot));
    // This list shows the total price of all levels that can be paid now, the one above the price
    // of a single level.
    this.allList.dataProvider = costs(this.costs(slot, this.affordable(slot)));
    UIUtils.ShowRedPoint(this.oneBtn, isWeaponRed(shown.elfId));
  }

  private showSkill({ skillId, curSkillId, lv, maxLv }: SlotSkill): void {
    // Below the maximum level the text is that of skillId, if there is one; at the maximum it is
    // that of curSkillId.
    const row = GameModules.Config.SkillConfig?.[lv < maxLv && skillId ? skillId : curSkillId];
    this.nameLab.text = text(row?.skillName ?? 0);
    this.descLab.textFlow = parseMarkup(text(row?.desc ?? 0));
  }

  private showAttribute({ insert }: SlotSkill): void {
    const { attrId = 0, curAttr = 0, nextAttr } = GameModules.ElfModel.getWeaponInsertAttr(shown.elfId, insert) ?? {};
    const valueOf = (value: number): string => `+${GameUtil.formatAttrValue(attrId, value)}`;
    this.nameLab.text = Util.parseAttrName(attrId);
    // Compared with undefined rather than tested for truth, so a next value of 0 would still be
    // shown.
    this.descLab.text = valueOf(curAttr) + (nextAttr === undefined ? '' : `  →  ${valueOf(nextAttr)}`);
  }

  /** Costs of several levels. */
  private costs({ insert }: SlotSkill, levels = 1): Stack[] {
    // Without a row for this insert the costs are empty.
    const row = placesOf(GameModules.Config, shown.elfId).find((place) => place.insert === insert);
    return (row?.consumes ?? []).map(({ id, count }) => ({ id, count: count * levels }));
  }

  /** Number of affordable levels, at least 1. */
  private affordable(slot: SlotSkill): number {
    // With prices of 20 and 500 and holdings of 70 and 5000, the items allow 3 and 10 levels. If 8
    // levels remain, the result is 3. When not even one can be paid it is still 1, so the list
    // shows a real price instead of zeros.
    const most = this.costs(slot).map(({ id, count }) => Math.floor(GameModules.ItemModel.GetItemCount(id) / count));
    return Math.max(1, Math.min(slot.maxLv - slot.lv, ...most));
  }

  private strengthen(auto: number): void {
    const { slot } = this;
    const { ElfModel: model } = GameModules;
    const { elfId: id } = shown;
    // The costs handed over are those of one level for both buttons; only the auto value differs.
    // The request is sent from the callback given to payForElf.
    if (slot?.state && slot.lv < slot.maxLv)
      payForElf(id, this.costs(slot), 'ElfExclusiveWeaponUp', () => void model.sendWeaponUp(id, auto));
  }
}

/**
 * Not to be confused with the method of the same name: this one renames the fields of finished
 * stacks for the cost lists.
 */
const costs = (stacks: readonly Stack[]) =>
  new ArrayCollection(stacks.map(({ id: costId, count: costCount }) => ({ costType: 1, costId, costCount })));
