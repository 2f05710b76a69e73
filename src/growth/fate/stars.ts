/*
 * Draws the talent tree and describes its talents. Names, texts and icons are looked up by talent
 * id and kung-fu type, because the same talent can differ between types. Each star is built for
 * one fixed talent and only its state changes afterwards, through separate calls for choice,
 * activity and red point. The connecting lines share the stars' grid constants and are redrawn as
 * a whole from the talents and the active ids.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, Ease, parseMarkup, Shape } from '../../engine';
import { TalentKind } from '../../ui/rows';
import { lookOf, SkillDetailType, talentOf } from '../../ui/skills/kinds';
import { GameUtil } from '../../ui/values/GameUtil';
import type { TalentRow } from './rules';

/** The grid of the tree: five columns, and two lines for each row of stars. */
export const [COLUMN, ROW] = [120, 160];
const [BRIGHT, DIM, DARK] = [0xffffff, 0xc2c8d6, 0x8f99b0];
const [LINE, UNLIT, LIT] = [6, 0x6f83ad, 0xf6da92];

/** The description of a talent. Some have a different one for each kung-fu type. */
export function describeTalent(id: number, kungfu: number): { name: string; desc: string } | undefined {
  const talent = talentOf({ id, type: kungfu, skillType: SkillDetailType.Talent });
  if (!talent) return undefined;
  if (talent.skillType === TalentKind.Attributes) {
    // The gains come one per line. Joining them with full-width spaces keeps them together in one
    // bold line below the description.
    const gains = GameUtil.getAttrDesc(talent.skillAttrs ?? {}).replaceAll('\n', '　');
    return { name: text(talent.title), desc: `${text(talent.desc)}\n<font color="#286257"><b>${gains}</b></font>` };
  }
  // Talents of other kinds take name and text from the fight skill they give. Without a row for
  // that skill the result is undefined, which the book item shows as empty texts.
  const skill = GameModules.Config.SkillConfig?.[talent.skillId];
  return skill && { name: text(skill.skillName), desc: text(skill.desc) };
}

export const iconOf = (id: number, kungfu: number): string =>
  lookOf({ id, type: kungfu, skillType: SkillDetailType.Talent })?.icon ?? '';

export interface FateNewTalentPointItem extends FateNewTalentPointItemSkin {}
/** Talent in the tree. */
export class FateNewTalentPointItem extends Component {
  constructor(readonly talent: TalentRow) {
    super();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The frame of the chosen star is 44 larger than its icon, so 136 around a skill of 92 and 120
    // around the others.
    const size = this.talent.skillType === TalentKind.Skill ? 92 : 76;
    Object.assign(this.icon, { width: size, height: size });
    Object.assign(this.selectImg, { width: size + 44, height: size + 44 });
    this.chooseSkill(false);
    this.flare.visible = false;
  }

  chooseSkill(isChosen: boolean): void {
    this.selectImg.visible = isChosen;
  }

  /** Highlights active talents; available ones are brighter than others. */
  lightSkill(isActive: boolean, isReached: boolean): void {
    this.icon.source = iconOf(this.talent.id, GameModules.RoleModel.kungfuId);
    this.lightImg.visible = isActive;
    this.icon.tint = isActive ? BRIGHT : isReached ? DIM : DARK;
  }

  showRedPoint(isShown: boolean): void {
    this.redPoint.visible = isShown;
  }

  /** Animation of a new talent. */
  playAnim(): void {
    const { flare, icon } = this;
    flare.visible = true;
    // The flare grows and fades while the icon bounces. Both chains start together, and hiding the
    // flare at the end restores the state set on creation.
    chain(flare, [
      [0, { ...scale(0.4), alpha: 1 }],
      [12, { ...scale(2.4), alpha: 0 }, Ease.cubicOut],
    ]).call(() => {
      flare.visible = false;
    });
    chain(icon, [
      [0, scale(0.6)],
      [5, scale(1.25), Ease.backOut],
      [5, scale(1), Ease.sineInOut],
    ]);
  }
}

/** Connections between talents. */
export class FateLinks extends Component {
  private readonly lines = new Shape();

  constructor() {
    super();
    // Lines overlap the area of the stars, so they must not take touches.
    this.touchEnabled = this.touchChildren = false;
    this.addChild(this.lines);
  }

  /** Draws all connections, those between active talents on top. */
  draw(talents: readonly TalentRow[], active: readonly number[]): void {
    const pen = this.lines.graphics.clear();
    const places = new Map(talents.map((talent) => [talent.id, talent]));
    // Each link runs from a talent to one of its prerequisites. Ids that are not among the given
    // talents yield no link.
    const links = talents.flatMap((talent) =>
      talent.pre.flatMap((id) => places.get(id) ?? []).map((to) => [talent, to]),
    );
    const isLit = (link: TalentRow[]) => link.every(({ id }) => active.includes(id));
    // Later strokes cover earlier ones, so the unlit pass has to come first.
    for (const [lit, color] of [
      [false, UNLIT],
      [true, LIT],
    ] as const) {
      pen.lineStyle(LINE, color, lit ? 1 : 0.55);
      for (const link of links) {
        if (isLit(link) !== lit) continue;
        // Rows and positions start at 1, so subtracting 0.5 gives the centre of a cell: row 2,
        // position 3 lies at x 300, y 240.
        const [from, to] = link.map(({ row, position }) => ({ x: (position - 0.5) * COLUMN, y: (row - 0.5) * ROW }));
        // The line bends at half height. Between rows 2 and 1 it leaves y 240, crosses at 160 and
        // ends at 80.
        const middle = (from.y + to.y) / 2;
        pen.moveTo(from.x, from.y).lineTo(from.x, middle).lineTo(to.x, middle).lineTo(to.x, to.y);
      }
    }
  }
}

interface BookEntry {
  id: number;
  kungfu: number;
}

export interface FateNewTalentBookItem extends FateNewTalentBookItemSkin {}
export class FateNewTalentBookItem extends ItemRenderer<BookEntry> {
  protected override dataChanged(): void {
    const { id, kungfu } = this.data;
    const said = describeTalent(id, kungfu);
    this.icon.source = iconOf(id, kungfu);
    this.nameLab.text = said?.name ?? '';
    this.descLab.textFlow = parseMarkup(said?.desc ?? '');
  }
}
