import type { Rows } from '../../../core/config/rows';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, parseMarkup } from '../../../engine';
import { classOf } from '../../../ui/windows';
import { jobIcon, jobName } from '../heroes/jobs';

/** Properties of a hero in tower defence fights. */
export interface FighterRow {
  occupation: number;
  damageType: number;
  /** Frames between two attacks, 60 per second. */
  attackSpeed: number;
  skillDesc: number;
  passiveDesc: number;
  passiveDesc2: number;
  heroDesc: number;
}

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla/growth': { DoubleTowerHeroConfig: Rows<FighterRow> };
  }
}

const ROLE = 30036047; // 定位：{0}
const DAMAGE = 30036324; // 攻击方式：
const SPEED = 30036325; // 攻击间隔：
const SECONDS = 30036069; // 秒
const SKILL = 30036319; // 技能
const FIRST_GIFT = 30036320; // 天赋
const SECOND_GIFT = 30036321; // 觉醒天赋
/** Text ids by damage type, starting with 1. */
const DAMAGES = [30036326, 30036327, 30036328, 30036329]; // 物理 / 法术 / 真实 / 治疗
const FRAMES = 60;
const [HEALTH, ATTACK] = [1, 2];

export type Formation = Record<number, number>;
/** Calculations of the tower defence mode, if it exists. */
interface Towers {
  calHeroAddAttr(attribute: number, hero: number): number;
  calHeroAddAttrByLv(
    ...args: [attribute: number, hero: number, level: number, star: number, side: number, formation?: Formation]
  ): number;
}

/** A hero's properties in tower defence fights; undefined if the player has not unlocked them. The hero windows then have a single page. */
export const fighterOf = (id: number): FighterRow | undefined =>
  registry.has('DoubleTowerModel') && GameModules.UnlockSystem.isSystemUnlock(System.DoubleTower)
    ? GameModules.Config.DoubleTowerHeroConfig?.[id]
    : undefined;

/** Names and descriptions of a hero's skills in tower defence fights; none if the player has not unlocked them. */
export function fighterSkills(id: number): { name: string; desc: string }[] {
  const row = fighterOf(id);
  if (!row) return [];
  return [
    { name: text(SKILL), desc: text(row.skillDesc) },
    { name: text(FIRST_GIFT), desc: text(row.passiveDesc) },
    { name: text(SECOND_GIFT), desc: text(row.passiveDesc2) },
  ];
}

/** A value in tower defence fights, for the player's own hero or any hero of a level. */
export function fighterValue(attribute: number, id: number, level?: number, formation?: Formation): number {
  const towers = classOf<Towers>('DoubleTowerModel');
  if (!towers) return 0;
  if (level === undefined) return towers.calHeroAddAttr(attribute, id);
  return towers.calHeroAddAttrByLv(attribute, id, level, 1, formation ? 2 : 0, formation);
}

export interface ValhallaSkillDescItem extends ValhallaSkillDescItemSkin {}
export class ValhallaSkillDescItem extends ItemRenderer<{ name: string; desc: string }> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
    this.descLab.textFlow = parseMarkup(this.data.desc);
  }
}

export interface HeroFighterBox extends HeroFighterBoxSkin {}
/** Shows a hero's tower defence properties. */
export class HeroFighterBox extends Component {
  show(id: number, valueOf: (attribute: number) => number): void {
    const row = fighterOf(id);
    if (!row) return;
    this.jobImg.source = jobIcon(row.occupation);
    this.jobLab.text = text(jobName(row.occupation));
    this.roleLab.text = text(ROLE, text(row.heroDesc));
    this.damageLab.text = text(DAMAGE) + text(DAMAGES[row.damageType - 1] ?? 0);
    this.speedLab.text = text(SPEED) + (row.attackSpeed / FRAMES).toFixed(2) + text(SECONDS);
    this.attrList.updateData(
      [ATTACK, HEALTH].map((attribute) => ({ id: attribute, val: valueOf(attribute), isAdd: true })),
    );
    this.skillList.updateData(fighterSkills(id));
  }
}
