/*
 * Shows the skill and attribute slots of one elf's weapon and joins neighbouring ones with lines.
 * Both a change of elf and an upgrade refill the slots from the model's records, redraw the lines
 * and then announce the chosen slot with ELF_ATTR_SLOT_SETTLE. A click only moves the choice and
 * announces it again. The index of the chosen slot is the state that ties these paths together,
 * and it refers to the slots of the latest fill.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, type DisplayObject, Image, type TouchEvent } from '../../../engine';
import { playOnce } from '../../../ui/spine';
import type { SlotSkill } from '../results';
import { rowOf } from '../rules';
import { WeaponKind } from '../weapon';

const [LIT, DARK] = [0xfff8aa, 0xb0b0b0];
const [LIT_LINE, DARK_LINE] = [0xf6d878, 0x55515f];
const LINE = 8;
/** Number of patterns in the skins. */
const PATTERNS = 5;
/** Places of the slots if the tables have more than the pattern: in rows that turn at their ends. */
const ROWS = { columns: 4, x: 52, y: 4, width: 160, height: 146 };

/** Icon of the slot's skill, for tables without pictures for such slots. */
export const skillIconOf = ({ skillId, curSkillId }: SlotSkill): string =>
  GameModules.Config.SkillConfig?.[skillId || curSkillId]?.icon ?? '';

export interface ElfSkillSlot extends ElfSkillSlotSkin {}
/** A slot of a weapon: square ones raise a skill, round ones an attribute. */
export class ElfSkillSlot extends ItemRenderer<SlotSkill> {
  protected override dataChanged(): void {
    const { state, skillType, lv, maxLv, icon, iconBlack } = this.data;
    this.currentState = skillType === WeaponKind.Skill ? 'skill' : 'attr';
    // An empty or absent picture falls back to the icon of the skill itself.
    this.icon.source = (state ? icon : iconBlack) || skillIconOf(this.data);
    this.lightImg.visible = state;
    this.rateLab.text = `${lv}/${maxLv}`;
    this.rateLab.textColor = state ? LIT : DARK;
    this.lockImg.visible = !state;
    Util.setGray(this.icon, !state);
    this.setSelect(false);
  }

  setSelect(isChosen: boolean): void {
    this.chooseImg.visible = isChosen;
  }

  playLightSpine(): void {
    void playOnce(this.lightSp);
  }
}

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Position and rotation in degrees of the line between the centres of two slots. */
export function lineBetween(a: Box, b: Box): { x: number; y: number; rotation: number; length: number } {
  const [ax, ay] = [a.x + a.width / 2, a.y + a.height / 2];
  const [bx, by] = [b.x + b.width / 2, b.y + b.height / 2];
  // Boxes 10,20 and 110,140, both 80 by 80, have the centres 50,60 and 150,180. The middle is
  // 100,120, and atan2(-120, -100) gives -129.8 degrees, which floor turns into -130.
  return {
    x: Math.floor((ax + bx) / 2),
    y: Math.floor((ay + by) / 2),
    rotation: Math.floor((Math.atan2(ay - by, ax - bx) * 180) / Math.PI),
    length: Math.hypot(ax - bx, ay - by),
  };
}

export interface ElfPatternCell extends ElfPatternCell1Skin {}
/** The slots of an elf's weapon, which are unlocked one after another. Each kind of weapon has its own pattern. */
export class ElfPatternCell extends Component {
  elfId = 0;
  private slots: ElfSkillSlot[] = [];
  private curIndex = 0;

  setData(id: number): void {
    this.elfId = id;
    const { weaponShow = 1 } = rowOf(GameModules.Config, id) ?? {};
    // Numbers above 5 start again from the first pattern: 5 stays 5, 6 becomes 1 and 9 becomes 4.
    // Zero or a missing row gives 1.
    this.skinName = `ElfPatternCell${(((weaponShow || 1) - 1) % PATTERNS) + 1}Skin`;
    this.itemGroup.addClickEvent(this.choose, this);
    // Must come before the fill, which moves the index only to lit slots. Without the reset, an
    // elf with no lit slot would keep the choice of the previous one.
    this.curIndex = 0;
    this.fill();
  }

  /** Highlights the upgraded slots. */
  updateData(risen: readonly number[]): void {
    this.fill();
    for (const slot of this.slots) if (risen.includes(slot.data.insert)) slot.playLightSpine();
  }

  private fill(): void {
    const records = GameModules.ElfModel.getElfAttrDataList(this.elfId) ?? [];
    this.makeSlots(records.length);
    this.slots = (this.itemGroup.children as ElfSkillSlot[]).slice(0, records.length);
    for (const [index, slot] of this.slots.entries()) {
      slot.data = { ...records[index], index };
      // The last lit slot wins, so states true, true, false choose index 1. A refill thus replaces
      // the player's own choice if any slot is lit.
      if (slot.data.state) this.curIndex = index;
    }
    this.drawLines();
    this.settle();
  }

  private makeSlots(count: number): void {
    const { children } = this.itemGroup;
    // With enough slots in the skin, its own arrangement stays. Otherwise all slots are placed
    // anew, not just the added ones.
    if (count <= children.length) return;
    while (children.length < count) this.itemGroup.addChild(new ElfSkillSlot());
    for (const [i, slot] of children.entries()) {
      const [row, at] = [Math.floor(i / ROWS.columns), i % ROWS.columns];
      // Odd rows run backwards, so that successive slots stay neighbours: index 3 is at x 532, y
      // 4, and index 4 directly below it at y 150.
      const column = row % 2 ? ROWS.columns - 1 - at : at;
      Object.assign(slot, { x: ROWS.x + column * ROWS.width, y: ROWS.y + row * ROWS.height });
    }
  }

  private settle(): void {
    for (const [index, slot] of this.slots.entries()) slot.setSelect(index === this.curIndex);
    const slot = this.slots[this.curIndex];
    if (slot) dispatch(MessageDef.ELF_ATTR_SLOT_SETTLE, slot.data);
  }

  private drawLines(): void {
    this.lineGroup.removeChildren();
    // Because of the slice, i is the index of the slot before this one.
    for (const [i, slot] of this.slots.slice(1).entries()) {
      const { length, ...place } = lineBetween(this.slots[i], slot);
      const line = this.lineGroup.addChild(new Image('panel_white_png'));
      Object.assign(line, {
        ...place,
        width: length,
        height: LINE,
        anchorOffsetX: length / 2,
        anchorOffsetY: LINE / 2,
      });
      // A line takes its colour from the later of its two slots.
      line.tint = slot.data.state ? LIT_LINE : DARK_LINE;
    }
  }

  private choose({ target }: TouchEvent): void {
    // The click may hit a part inside a slot, so the search climbs to the slot itself.
    let part = target as DisplayObject | null;
    while (part && !(part instanceof ElfSkillSlot)) part = part.parent;
    const index = part ? this.slots.indexOf(part) : -1;
    if (index < 0 || index === this.curIndex) return;
    this.curIndex = index;
    this.settle();
  }
}
