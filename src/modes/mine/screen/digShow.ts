import { GameModules } from '../../../core/modules/GameModules';
import { Ease } from '../../../engine';
import type { DigFields, DigReply } from '../messages';
import { AUTO, BOMB, blockTypeOf, type Cell, ENERGY, type MineBlock, ROCKET } from '../rules';
import { BlockType } from '../tables';
import {
  type MineAction,
  MineDelayAction,
  MineFunctionAction,
  MineGlideAction,
  MineParallelAction,
  MinePlayerEntityAction,
  MineSequenceAction,
} from './MineActionManager';
import type { MineMainBaseBlock } from './MineMainBaseBlock';
import { MinePlayer } from './MinePlayer';

/** Time in ms per meter for the camera and the flying player. */
export const CLIMB = 200;
/** Delays in ms: from the start of a dig animation to the hit, and from placing a bomb to the explosion. */
const [HIT, FUSE] = [400, 300];
/** Walking time in ms per cell, and the minimum and maximum of the total. */
const [DASH, SHORTEST, LONGEST] = [45, 90, 420];
const DASH_SOUND = 'effect_dash_1_2_mp3';
const SUIT_BLOW = 'm_attack_3_a';

const { create: wait } = MineDelayAction;
const { create: call } = MineFunctionAction;
const { create: inTurn } = MineSequenceAction;
const { create: together } = MineParallelAction;

export interface Dug {
  reply: DigReply;
  updated: MineBlock[];
  added: MineBlock[];
  request: DigFields;
}

/** Functions of the mine window that show a dig. */
export interface Stage {
  player: MinePlayer;
  pointOf(cell: Cell): { x: number; y: number };
  viewOf(uid: number): MineMainBaseBlock | undefined;
  updateBlocks(blocks: readonly MineBlock[]): void;
  handleBlocks(updated: readonly MineBlock[], added: readonly MineBlock[]): void;
  createBlocks(blocks: readonly MineBlock[]): void;
  recycleBlocks(): void;
  refreshExit(): void;
  showFound(): void;
  playeEff(kind: number, view: MineMainBaseBlock | undefined, done: () => void): void;
}

/** Returns a callback for several animations. `done` runs after the given number of calls. */
function afterAll(count: number, done: () => void): () => void {
  let left = count;
  if (!left) done();
  return () => {
    left--;
    if (!left) done();
  };
}

/** Creates the animations of a dig. */
export function actionsOf(stage: Stage, { reply, updated, added, request }: Dug, meterBefore: number): MineAction {
  const { player } = stage;
  const { itemId, path } = request;
  const stand = (): MineAction => MinePlayerEntityAction.create(player, player.stand, true);
  const goal = { meter: reply.playerMeter, col: reply.playerCol };

  const dash = (): MineAction => {
    const points = path.map((cell) => stage.pointOf(cell));
    const ms = Math.min(LONGEST, Math.max(SHORTEST, DASH * (points.length - 1)));
    const along = (share: number): void => {
      const at = share * (points.length - 1);
      const [from, to] = [points[Math.floor(at)], points[Math.ceil(at)]];
      player.x = from.x + (to.x - from.x) * (at % 1);
      player.y = from.y + (to.y - from.y) * (at % 1);
    };
    if (points.length < 2) return call(() => Object.assign(player, stage.pointOf(goal)));
    return inTurn([
      call(() => void GameModules.SoundManager?.PlayEffect(DASH_SOUND)),
      MinePlayerEntityAction.create(player, 'm_dash_1_2', true),
      MineGlideAction.create(ms, along, Ease.sineInOut),
    ]);
  };

  /** Updates the blocks at the moment of the hit. */
  const hit = (blocks: readonly MineBlock[]): void => {
    const done = afterAll(blocks.length, () => stage.showFound());
    stage.handleBlocks(blocks, added);
    for (const block of blocks) {
      const view = stage.viewOf(block.uid);
      if (view) view.playEff(done);
      else done();
    }
  };

  if (itemId === BOMB)
    return inTurn([
      call(() =>
        stage.playeEff(
          100,
          stage.viewOf(GameModules.MineModel.getPreTestDataMap()[request.col]?.[request.meter] ?? 0),
          () => {},
        ),
      ),
      wait(FUSE),
      call(() => hit(updated)),
      wait(500),
    ]);

  if (itemId === ROCKET) {
    const climb = Math.max(CLIMB, CLIMB * (reply.meter - meterBefore));
    const from = { x: player.x, y: player.y };
    const to = stage.pointOf(goal);
    const isNear = ({ meter }: MineBlock) => meter <= meterBefore + 2;
    const breakAt = (blocks: readonly MineBlock[]): void => {
      stage.updateBlocks(blocks);
      for (const { uid } of blocks) stage.viewOf(uid)?.playEff(() => {});
    };
    const meters = Array.from({ length: Math.max(0, reply.meter - meterBefore - 1) }, (_, i) => meterBefore + 3 + i);
    const pause = meters.length > 1 ? Math.max(0, climb - HIT) / (meters.length - 1) : 0;
    return inTurn([
      call(() => {
        stage.playeEff(101, undefined, () => {});
        stage.createBlocks(added);
        stage.refreshExit();
        breakAt(updated.filter(isNear));
      }),
      together([
        MineGlideAction.create(
          climb,
          (share) => {
            player.x = from.x + (to.x - from.x) * Math.min(1, 3 * share);
            player.y = from.y + (to.y - from.y) * share;
          },
          Ease.sineInOut,
        ),
        inTurn(
          meters.flatMap((meter, i) => [
            ...(i ? [wait(pause)] : []),
            call(() => breakAt(updated.filter((block) => !isNear(block) && block.meter === meter))),
          ]),
        ),
      ]),
      call(() => {
        stage.recycleBlocks();
        stage.showFound();
      }),
      stand(),
    ]);
  }

  const target = updated[0];
  const isPlain = !target || blockTypeOf(GameModules.Config.MineBlockConfig!, target) === BlockType.Plain;
  if ((itemId !== ENERGY && itemId !== AUTO) || !target)
    return inTurn([
      dash(),
      stand(),
      call(() => {
        stage.showFound();
        stage.handleBlocks(updated, added);
      }),
    ]);
  const ownBlow = itemId === AUTO ? MinePlayer.QUICK_DIG : MinePlayer.DIG;
  return inTurn([
    dash(),
    together([
      MinePlayerEntityAction.create(player, player.hasOwnBlow ? SUIT_BLOW : ownBlow),
      inTurn([wait(isPlain ? 0 : HIT), call(() => hit(updated))]),
    ]),
    stand(),
  ]);
}
