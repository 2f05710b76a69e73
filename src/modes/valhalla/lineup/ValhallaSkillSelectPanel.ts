/*
 * Lets the player fill the fight positions with hero skills, by dragging or from a skill's
 * details, and shows the bonuses of the carried skills. The model holds the state: a list of hero
 * ids by position, which put edits and sends as a whole. The panel does not redraw then, but when
 * one of the observed messages arrives. A redraw fills the positions first, then hands the
 * filtered skills to the pager, which calls back to draw a page, and finally shows the bonuses,
 * which depend on the freshly filled positions.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, type ItemTapEvent, parseMarkup } from '../../../engine';
import { Pages } from '../../../ui/lists/Pages';
import { CommonDescPop2 } from '../../../ui/popups/bubbles/CommonDescPop';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupList } from '../../../ui/popups/lists/PopupList';
import { SkillDetailType, ValhallaSkillDetail } from '../../../ui/skills';
import { showStanding } from '../../../ui/spine';
import { CardDrag, cellAt } from '../../../ui/touch';
import { openWindow } from '../../../ui/windows';
import { type HeroSkillData, ValhallaSkillItem } from '../heroes/cells';
import { type CarriedSkill, raisedSkill } from '../heroes/plans';
import { bondAttributes, ELEMENTS, NOBODY, rowOf, valuesOf } from '../heroes/rules';

const NAME = 30036034; // 技能
const NO_PLACE = 30032747; // 没有空着的技能位了
const MORE = 30036011; // 再带一个{0}系技能，羁绊会更强
const NO_BOND = 30036218; // 还没有形成羁绊
/**
 * Base of the element names: element n is at ELEMENT + n, so element 2 uses 30020193. The bonus
 * texts are counted from BOND in the same way.
 */
const ELEMENT = 30020191;
const ALL = 30036036; // 全部
/** The texts of the elements' bonuses follow. */
const BOND = ALL;
const PAGE = 15;
const [NOW, OTHER] = ['#ffd98a', '#b5b0a6'];

const model = () => GameModules.ValhallaModel;
const allElements = (): string => text(ALL);

interface Skill extends HeroSkillData {
  /** Kind of the hero with this skill; −1 for an empty place. */
  id: number;
}

/** Number of used skills of an element. */
interface Bond {
  element: number;
  count: number;
}

function bondText(element: number, count: number): string {
  const { num } = Util.getFirstAttr(bondAttributes(GameModules.Config, element, count));
  // The value is divided by 100 for display: 1250 is written as 12.5.
  return text(BOND + element, count, num / 100);
}

export interface ValhallaSkillBondCell extends ValhallaSkillBondCellSkin {}
/** Bonus for several skills of an element. Its button shows the next levels. */
export class ValhallaSkillBondCell extends ItemRenderer<Bond> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.helpBtn.addClickEvent(this.onHelp, this);
  }

  protected override dataChanged(): void {
    this.bondLab.text = bondText(this.data.element, this.data.count);
  }

  private onHelp(): void {
    const { element, count } = this.data;
    // A row is highlighted only if its count equals the bond's own; with a count of 3, the rows
    // for 2 and 4 keep the other colour.
    const lines = valuesOf(GameModules.Config.ValhallaSkillAttrConfig?.[element]).map(
      (row) => `<font color=${row.count === count ? NOW : OTHER}>${bondText(element, row.count)}</font>`,
    );
    CommonDescPop2.show({ textFlow: parseMarkup(lines.join('\n')), bindNode: this.helpBtn });
  }
}

export interface ValhallaSkillSlot extends ValhallaSkillSlotSkin {}
/** Position for a fight skill, with its hero. */
export class ValhallaSkillSlot extends ItemRenderer<Skill> {
  protected override dataChanged(): void {
    const row = rowOf(GameModules.Config, this.data.id);
    this.standImg.source = row ? `hero_stand_${row.quality}` : 'hero_stand';
    showStanding(this.figure, row?.appearId);
    this.skillItem.data = this.data;
    // New data may arrive while a drag has lit this position, so the glow is reset with it.
    this.light(false);
  }

  /** Highlights the position where a dragged skill would be placed. */
  light(isLit: boolean): void {
    this.glowImg.visible = isLit;
  }
}

export interface ValhallaSkillSelectPanel extends ValhallaSkillSelectPanelSkin {}
/** Selection of the skills used in fights. Drag them into, between and out of positions; a tap shows the details. */
export class ValhallaSkillSelectPanel extends BaseView {
  static override NAME = NAME;
  /** 0 shows all elements. */
  private element = 0;
  private pages!: Pages<CarriedSkill>;

  /** Whether there is a free position and a skill for it. */
  static checkRedPoint(): boolean {
    // With 2 skills carried, 4 positions and 3 skills owned this is true; with only those 2 owned
    // it is false, as nothing is left to place.
    const carried = model().getCarriedSkills().length;
    return carried < model().getEquipSkillHeroIds().length && carried < model().getOptionalSkills().length;
  }

  /**
   * The order of the children is the order of the positions: an index here is also the index in
   * the model's list of carried ids.
   */
  get slots(): ValhallaSkillSlot[] {
    return this.equipGroup.children as ValhallaSkillSlot[];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.pages = new Pages({
      ...{ left: this.leftBtn, right: this.rightBtn, label: this.pageLab, size: PAGE, round: true },
      show: (skills) => this.showSkills(skills),
    });
    this._AddClick(this.btnSort, this.chooseElement);
    this._AddItemClick(this.skillList, ({ item, itemRenderer }: ItemTapEvent) =>
      this.tell(item as Skill, itemRenderer),
    );
    for (const slot of this.slots) this._AddClick(slot, () => this.tell(slot.data, slot.skillItem));
    this.letDrag();
  }

  /**
   * Sets up two drags: from the list to a position, and from a position to another one or back to
   * the list. The lookups take functions, so they work on the current children, not on those
   * present at setup.
   */
  private letDrag(): void {
    const slotAt = cellAt(() => this.slots);
    const cardAt = cellAt(() => this.skillList.children as ValhallaSkillItem<Skill>[]);
    const listAt = cellAt(() => [this.groupSkills]);
    const over = (place: unknown): void => {
      for (const slot of this.slots) slot.light(slot === place);
    };
    new CardDrag<ValhallaSkillItem<Skill>, ValhallaSkillSlot>(this, {
      cardAt(x, y) {
        const card = cardAt(x, y);
        // A carried skill stays in the list but cannot be dragged from there, only from its
        // position.
        return card && !card.data.isEquip ? card : undefined;
      },
      placeAt: slotAt,
      copy: copyOf,
      over,
      drop: (_card, slot, { id }) => {
        if (!slot) return;
        GameModules.GuideUtil?.endDragGuide();
        this.put(id, this.slots.indexOf(slot));
      },
    });
    new CardDrag<ValhallaSkillSlot, DisplayObject>(this, {
      cardAt(x, y) {
        const slot = slotAt(x, y);
        return slot && slot.data.id > 0 ? slot : undefined;
      },
      placeAt: (x, y) => slotAt(x, y) ?? listAt(x, y),
      copy: copyOf,
      lift: ({ skillItem }, lifted) => {
        skillItem.alpha = lifted ? 0.3 : 1;
      },
      over,
      drop: (_slot, place, { id }) => {
        // Dropping on the list empties the position, which is looked up only now. A drop outside
        // both has no place and changes nothing.
        if (place === this.groupSkills) this.put(NOBODY, this.placeOf(id));
        else if (place) this.put(id, this.slots.indexOf(place as ValhallaSkillSlot));
      },
    });
  }

  /**
   * Gives −1 if the hero's skill is not carried; put ignores such a place.
   */
  private placeOf(hero: number): number {
    return model().getEquipSkillHeroIds().indexOf(hero);
  }

  /** Puts a skill into a position. The previous one moves to the other's old position. */
  private put(hero: number, place: number): void {
    const carried = model().getEquipSkillHeroIds();
    // NOBODY may occur several times, so it must not be searched for: indexOf could find another
    // empty position, and the removed skill would move there instead of leaving.
    const from = hero === NOBODY ? NOBODY : carried.indexOf(hero);
    if (place < 0 || place === from) return;
    // The old position must be filled before the target is overwritten. With the ids 5, 8 and an
    // empty third place, moving 5 to place 1 gives 8, 5, empty. A hero 9 who is not carried has no
    // old position, so putting him at place 0 drops 5: 9, 8, empty.
    if (from >= 0) carried[from] = carried[place];
    carried[place] = hero;
    model().sendValhallaSkillEquip(carried);
  }

  /** Shows the description of a skill, with a button to select or deselect it. */
  private tell(skill: Skill, target: DisplayObject): void {
    const { id, level = 0, exLv = 0, quality, element } = skill;
    if (id <= 0) return;
    const isEquip = this.placeOf(id) >= 0;
    // Level 3 with 2 extra levels looks up the skill for level 5; if none is found, the hero's own
    // skill id is used.
    const shown = raisedSkill(GameModules.Config, id, level + exLv) ?? skill.skillId ?? 0;
    const skillItemData = { id: shown, skillType: SkillDetailType.Valhalla, quality, type: element };
    const confirm = (): void => {
      // The skill may have moved meanwhile.
      const place = this.placeOf(id);
      const free = this.slots.findIndex(({ data }) => data.id === NOBODY);
      // What the window offered decides the action. A skill removed meanwhile has place −1, which
      // put ignores; one placed meanwhile is left where it is.
      if (isEquip) this.put(NOBODY, place);
      else if (place >= 0) return;
      else if (free >= 0) this.put(id, free);
      else tip(NO_PLACE);
    };
    openWindow(ValhallaSkillDetail, { skillItemData, isEquip, exLv }, confirm, target);
  }

  protected override OnOpen(): void {
    for (const event of [
      MessageDef.VALHALLA_SKILL_EQUIP,
      MessageDef.VALHALLA_DECOMPOSE,
      MessageDef.VALHALLA_INFO_UPDATE,
      MessageDef.VALHALLA_CHANGE_PLAN,
    ])
      this.observe(event, this.updateViewUI);
    // Only opening the panel and choosing an element ask for the first page; redraws after a
    // message do not.
    this.updateViewUI();
    this.pages.goTo(0);
  }

  private updateViewUI(): void {
    const all = model().getOptionalSkills();
    const carried = model().getEquipSkillHeroIds();
    for (const [i, slot] of this.slots.entries()) {
      // An id that is not among the optional skills, or a position beyond the end of the list,
      // finds nothing and is drawn as empty.
      const known = all.find(({ id }) => id === carried[i]);
      slot.data = known ? shownAs(known) : { id: NOBODY };
    }
    this.btnSort.label = this.element ? text(ELEMENT + this.element) : allElements();
    this.pages.open(all.filter(({ element }) => !this.element || element === this.element));
    this.showBonds(this.slots.some(({ data }) => data.id === NOBODY));
  }

  private showSkills(skills: readonly CarriedSkill[]): void {
    const carried = model().getEquipSkillHeroIds();
    // The isEquip set here is what keeps a card from being dragged out of the list.
    this.skillList.updateData(skills.map((skill) => ({ ...shownAs(skill), isEquip: carried.includes(skill.id) })));
    this.emptyLab.visible = !skills.length;
  }

  private showBonds(hasRoom: boolean): void {
    const bonds = Object.entries(model().getSkillBondMap()).map(
      ([element, count]): Bond => ({ element: Number(element), count }),
    );
    // On a tie the earlier bond wins: of the counts 2, 3 and 3, the second is taken. Without bonds
    // there is no strongest one, and so no tip.
    const strongest = bonds.reduce<Bond | undefined>(
      (best, bond) => (best && best.count >= bond.count ? best : bond),
      undefined,
    );
    this.skillBondList.updateData(bonds);
    this.emptyLab1.text = bonds.length ? '' : text(NO_BOND);
    this.bondTip.text = strongest && hasRoom ? text(MORE, text(ELEMENT + strongest.element)) : '';
    for (const part of [this.emptyLab1, this.bondTip]) Util.setIncludeInLayoutVisible(part, !!part.text);
  }

  private chooseElement(): void {
    openDropDown(this.btnSort, {
      list: new PopupList(),
      host: this,
      entries: [{ str: allElements() }, ...ELEMENTS.map((element) => ({ str: text(ELEMENT + element) }))],
      selected: this.element,
      up: true,
      choose: (index) => {
        // The index is stored as the element: 0 is the entry for all, and entry n is ELEMENTS[n −
        // 1]. This requires ELEMENTS to list 1, 2, 3 and so on without gaps.
        this.element = index;
        this.updateViewUI();
        this.pages.goTo(0);
      },
    });
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.skillList.children[0], 2: this.slots[0] };
  }
}

/**
 * Turns a model entry into card data. The level is not raised here: the extra levels of the
 * element stay apart in exLv, 0 if there are none, and tell adds them.
 */
const shownAs = ({ id, skill: skillId, level, quality, element }: CarriedSkill): Skill => {
  const exLv: number = GameModules.ValhallaFormationModel?.getValhallaExSkillLv()[element] ?? 0;
  return { id, skillId, level, quality, element, exLv };
};

const copyOf = ({ data }: { data: Skill }): ValhallaSkillItem =>
  Object.assign(new ValhallaSkillItem(), { data: { skillId: data.skillId, quality: data.quality } });
