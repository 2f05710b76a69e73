/*
 * Supplies the contents of two result popups, one for a building that has reached a new level and
 * one for decorations that have gained stars. Both classes only override describe, which turns the
 * arguments into a title, a picture and lines comparing old and new values for the Showcase base
 * class. The values come from config rows and HomelandModel.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { Showcase, type ShowcaseData } from '../../../ui/popups/showcase/Showcase';
import { rowOf } from '../buildings/costs';

const RAISED = 30107023; // {0}升级了
const YIELD = 30107053; // 产量
const PER_HOUR = 30107056; // {0}/时
const ROOM = 30107054; // 容量
const LEVEL = 30030033; // 级
const STARS = 30107048; // 星级

/** A workshop has reached a level. */
export class HomelandBuildingLvUpView extends Showcase<[id: number, level: number]> {
  protected override describe(id: number, level: number): ShowcaseData {
    const rows = GameModules.Config.HomelandBuildngResourceConfig?.[id];
    // The level passed in is the new one, so the row before it holds the old values. A missing row
    // shows as 0 in both lines.
    const [before, now] = [rows?.[level - 1], rows?.[level]];
    // The hourly figure is 12 times the count in the row, so a count of 5 is shown as 60.
    const yieldOf = (row: typeof now) => text(PER_HOUR, 12 * (row?.material.count ?? 0));
    return {
      title: text(RAISED, ResDataPath.GetItemNameById(id)),
      picture: rowOf(id)?.icon,
      name: ResDataPath.GetItemNameById(id),
      quality: rowOf(id)?.qualityId,
      note: `${level}${text(LEVEL)}`,
      lines: [
        { id: 0, val: 0, name: text(YIELD), strVal: yieldOf(before), strVal2: yieldOf(now) },
        {
          ...{ id: 0, val: 0, name: text(ROOM) },
          strVal: String(before?.materialMax ?? 0),
          strVal2: String(now?.materialMax ?? 0),
        },
      ],
    };
  }
}

interface Gain {
  id: number;
  leftLv: number;
  rightLv: number;
}

/** Decorations have got stars. The best one is shown, the others are named. */
export class HomelandBuildingStarUpView extends Showcase<[gains: readonly Gain[]]> {
  protected override describe(gains: readonly Gain[] = []): ShowcaseData {
    // Sorts a copy by falling quality and leaves the caller's array alone. A decoration without a
    // row counts as quality 0, and equal qualities keep their order.
    const sorted = [...gains].sort((a, b) => (rowOf(b.id)?.qualityId ?? 0) - (rowOf(a.id)?.qualityId ?? 0));
    const [best] = sorted;
    const name = ({ id }: Gain) => ResDataPath.GetItemNameById(id);
    // Without gains there is nothing to compare, so only the title is returned.
    if (!best) return { title: text(STARS) };
    const model = GameModules.HomelandModel;
    const [before, now] = [best.leftLv, best.rightLv].map((star) => model.getBuildingBattleAttr(best.id, star, true));
    // The lines follow the attributes of the new star level. One that did not exist before starts
    // from 0.
    const attributes = Object.keys(now).map((id) => ({
      id: Number(id),
      val: Math.floor(before[id] ?? 0),
      val2: Math.floor(now[id]),
    }));
    const others = sorted
      .slice(1)
      .map((gain) => ({ id: 0, val: 0, name: name(gain), strVal: `${gain.leftLv}★`, strVal2: `${gain.rightLv}★` }));
    return {
      title: text(STARS),
      picture: rowOf(best.id)?.icon,
      name: name(best),
      quality: rowOf(best.id)?.qualityId,
      note: `${best.leftLv}★ → ${best.rightLv}★`,
      lines: [...attributes, ...others],
    };
  }
}
