/*
 * Describes souls as data for a shared detail window: title, figure or slots, skills and
 * attributes. One panel shows a single soul, also under a second name for chat; the other shows
 * the souls that another player's pets carry. Both build their skill cells in the same way, but
 * only the single soul gets the list of washed attributes with their ranges.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { List, TileLayout } from '../../engine';
import { attrLines, type Detail, DetailPanel, type SlotData } from '../../ui/details';
import { GameUtil } from '../../ui/values/GameUtil';
import { PetSoulInfoWashAttrItem, type WashAttribute } from './cells';
import { PetSoulConst } from './consts';
import {
  type CarriedSouls,
  markIn,
  type PetSoul,
  type PetSoulRow,
  scoreOf,
  skillCells,
  soulAttributes,
  soulRow,
  starRowOf,
} from './rules';

const TITLE = 30108038; // 宠魂详情
const AWAKENING = 30108013; // 异化
/** Scale at which the tallest soul fits. */
const FIGURE = 1.05;
const { CriAttrId } = PetSoulConst;

/**
 * No soul gives an empty list instead of failing, as for a player without `mainData`. `isLight` is
 * set last, so it wins over the value of the cell.
 */
const skillsOf = (soul: PetSoul | undefined): Detail['skills'] => ({
  cell: 'PetSoulInfoWashSkillItem',
  entries: soul ? skillCells(GameModules.Config, soul, false).map((cell) => ({ ...cell, isLight: true })) : [],
});

/** Each attribute with its range, and the awakening grade: they show how well the soul was washed. */
function washed(soul: PetSoul, row: PetSoulRow): List {
  const { AttrConfig, PetSoulQualityConfig } = GameModules.Config;
  const all = soulAttributes(GameModules.Config, soul);
  // An attribute without a config row is left out rather than shown without a name.
  const lines = Object.entries(all.attrs).flatMap(([id, value]): WashAttribute[] => {
    const attribute = AttrConfig?.[id];
    if (!attribute) return [];
    const { icon, name } = attribute;
    const range = { value, maxValue: all.maxAttrs[id], markType: markIn(all, id) };
    return [{ id: Number(id), icon, name: text(name), ...range }];
  });
  const canAwaken = (PetSoulQualityConfig?.[row.quality]?.special ?? 0) > 0;
  // Added after the attributes even if the quality cannot awaken; −1 then takes the place of the
  // soul's own grade.
  lines.push({ icon: 'jingpo_bm_biaoqian_yi', name: text(AWAKENING), spType: canAwaken ? soul.special : -1 });
  const list = new List();
  list.itemRenderer = PetSoulInfoWashAttrItem;
  const layout = new TileLayout();
  Object.assign(layout, { requestedColumnCount: 1, verticalGap: 4 });
  Object.assign(list, { layout, horizontalCenter: 0 });
  list.updateData(lines);
  return list;
}

/** Details of a soul, owned or as a kind. */
export class PetSoulDetailPanel extends DetailPanel<[soul: PetSoul]> {
  protected override describe(soul: PetSoul): Detail | undefined {
    const row = soulRow(GameModules.Config, soul.id);
    // Read from the star row of the soul; 0 if there is none.
    const crit = starRowOf(GameModules.Config, soul)?.attrs[CriAttrId] ?? 0;
    return (
      row && {
        title: text(TITLE),
        figure: row.appearId,
        scale: FIGURE,
        name: text(row.name),
        quality: row.quality,
        mark: ResDataPath.GetElementIcon(row.races),
        note:
          say('评分 {0}　星级 {1}', scoreOf(GameModules.Config, soul), soul.star) +
          `　${Util.parseAttrName(CriAttrId)}：${GameUtil.formatAttrValue(CriAttrId, crit)}`,
        skills: skillsOf(soul),
        part: washed(soul, row),
      }
    );
  }
}
export const ChatPetSoulDetailPanel = PetSoulDetailPanel;

function slotOf(soul: PetSoul | null): SlotData {
  const row = soul ? soulRow(GameModules.Config, soul.id) : undefined;
  // An empty object keeps the slot in its position, so later souls do not move up.
  return row ? { id: row.id, picture: row.icon, quality: row.quality, name: text(row.name) } : {};
}

/** Souls carried by another player's pets, and their attributes. */
export class OtherPlayerPetSoulDetailPanel extends DetailPanel<[souls?: CarriedSouls]> {
  /**
   * The default lets the window open without an argument, with no slots, skills or attributes.
   */
  protected override describe({ petSouls, attr, mainData }: CarriedSouls = { petSouls: [], attr: {} }): Detail {
    return {
      title: say('宠魂'),
      slots: { entries: petSouls.map(slotOf) },
      skills: skillsOf(mainData),
      attrs: attrLines(attr),
    };
  }
}
