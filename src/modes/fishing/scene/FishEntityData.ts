/*
 * Turns an angler's record into the values that the scene draws: seat position, facing, spine
 * files, role data and labels. `parse` fills the object and returns it, so creation and filling
 * fit in one expression. The result is a snapshot and does not follow later changes of the record.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { type ShowData, ShowDataKey } from '../../../ui/spine/avatarParts';
import type { Angler } from '../messages';
import { FishConst } from '../model/FishConst';

const LEVEL = 30020021; // {0}级

/** Data for the display of an angler. */
export class FishEntityData {
  pos = 0;
  /** The player's id. */
  handle = '';
  food = 0;
  roleShowData: ShowData = {};
  rodSpineRes = '';
  raftSpineRes = '';
  isPlayerEnterAnim = false;
  /** Position relative to the centre of the scene. */
  x = 0;
  y = 0;
  isLeft = true;
  roleName = '';
  stageName = '';
  isMe = false;

  parse(record: Angler & { isPlayerEnterAnim?: boolean }): this {
    const { dbid, pos, food, rodId, raftId, name, level, stage = 1 } = record;
    // `pos` must be an index of `PosConfig`; an unknown seat makes the destructuring throw. The
    // sign of `x` also decides `isLeft`: true below zero, false from zero up.
    const { x, y } = FishConst.PosConfig[pos];
    const fishing = GameModules.FishingModel;
    return Object.assign(this, {
      pos,
      handle: dbid,
      food,
      // Companions would sit outside the screen.
      roleShowData: { ...GameModules.FashionModel.CreteShowDataByInfo(record), [ShowDataKey.spirit]: 0 },
      rodSpineRes: fishing.getRodResById(rodId),
      raftSpineRes: fishing.getRaftResById(raftId),
      isPlayerEnterAnim: !!record.isPlayerEnterAnim,
      x,
      y,
      isLeft: x < 0,
      roleName: name || say('无名修士'),
      stageName: `${text(LEVEL, level)}·${GameModules.RoleModel.getNameByStage(stage)}`,
      isMe: dbid === GameModules.ActorModel.actorID,
    });
  }
}
