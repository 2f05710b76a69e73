/*
 * Turns a fish or a ship's log posted in the chat into the Detail that the base class DetailPanel
 * expects. Both panels override only describe: it looks up names and pictures in the config tables
 * by the shared id, and returns undefined when there is nothing to describe.
 */
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { Image } from '../../../engine';
import { type Detail, DetailPanel, itemName } from '../../../ui/details';
import { FishHelp } from '../model/FishHelp';
import type { Fish } from '../rules';
import { fishSkill } from './FishInfoPanel';

const WEIGHT = 30035821; // 重量：
const DONE_AT = 30031339; // {0}于{1}补全
const LOG = { width: 568, height: 342 };

/**
 * A shared fish carries just what differs between two catches of one id; title, picture and
 * quality come from the config.
 */
export type SharedFish = Pick<Fish, 'id' | 'multi' | 'attrs' | 'skills'>;
export interface SharedLog {
  id: number;
  time: number;
}

/** Details of a fish shared in the chat. */
export class ChatFishDetailPanel extends DetailPanel<[fish?: SharedFish]> {
  protected override describe(fish?: SharedFish): Detail | undefined {
    if (!fish) return undefined;
    const { id, multi, attrs, skills } = fish;
    return {
      title: text(GameModules.Config.FishTypeConfig?.[GameModules.Config.FishConfig?.[id]?.type ?? 0]?.name ?? 0),
      picture: ResDataPath.GetImgByID(id),
      name: itemName(id),
      quality: GameModules.Config.FishConfig?.[id]?.quality,
      note: text(WEIGHT) + FishHelp.getFishWightDesc(id, multi),
      skill: fishSkill(skills),
      attrs: GameModules.FishingModel.getAttrListData(attrs, null, false).map((line) => ({ ...line, isLight: true })),
    };
  }
}

/** A completed ship's log shared in the chat. */
export class ChatFishShipLogDetail extends DetailPanel<[log?: SharedLog, name?: string]> {
  protected override describe(log?: SharedLog, name = ''): Detail | undefined {
    // A missing log is looked up as id 0, so the next line has to test the log as well as the row.
    const row = GameModules.Config.FishShipLogRewardConfig?.[log?.id ?? 0];
    if (!log || !row) return undefined;
    // The formatter takes whole seconds, so the division is floored: a time of 90500 is passed as
    // 90.
    const time = DateUtils.getFormatBySecond(Math.floor(log.time / 1000), DateUtils.TIME_FORMAT_24);
    return {
      title: text(row.name),
      note: text(DONE_AT, name, time),
      part: Object.assign(new Image(row.banner), LOG),
    };
  }
}
