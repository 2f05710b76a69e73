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

/** Updates the dug blocks, and shows the rewards after their effects. */
function hit(stage: Stage, { updated, added }: Dug): void {
  const done = afterAll(updated.length, () => stage.showFound());
  stage.handleBlocks(updated, added);
  for (const block of updated) {
    const view = stage.viewOf(block.uid);
    if (view) view.playEff(done);
    else done();
  }
}

const goalOf = ({ reply }: Dug): Cell => ({ meter: reply.playerMeter, col: reply.playerCol });

const stand = ({ player }: Stage): MineAction => MinePlayerEntityAction.create(player, player.stand, true);

/** Moves the player along the path of the dig. */
function dash(stage: Stage, dug: Dug): MineAction {
  const { player } = stage;
  const points = dug.request.path.map((cell) => stage.pointOf(cell));
  if (points.length < 2) return call(() => Object.assign(player, stage.pointOf(goalOf(dug))));
  const ms = Math.min(LONGEST, Math.max(SHORTEST, DASH * (points.length - 1)));
  const along = (share: number): void => {
    const at = share * (points.length - 1);
    const [from, to] = [points[Math.floor(at)], points[Math.ceil(at)]];
    player.x = from.x + (to.x - from.x) * (at % 1);
    player.y = from.y + (to.y - from.y) * (at % 1);
  };
  return inTurn([
    call(() => void GameModules.SoundManager?.PlayEffect(DASH_SOUND)),
    MinePlayerEntityAction.create(player, 'm_dash_1_2', true),
    MineGlideAction.create(ms, along, Ease.sineInOut),
  ]);
}

function explode(stage: Stage, dug: Dug): MineAction {
  const { col, meter } = dug.request;
  const target = () => stage.viewOf(GameModules.MineModel.getPreTestDataMap()[col]?.[meter] ?? 0);
  return inTurn([
    call(() => stage.playeEff(100, target(), () => {})),
    wait(FUSE),
    call(() => hit(stage, dug)),
    wait(500),
  ]);
}

/** Moves the player up with a rocket. The blocks beside him break as he passes them. */
function flyUp(stage: Stage, dug: Dug, meterBefore: number): MineAction {
  const { player } = stage;
  const { reply, updated, added } = dug;
  const climb = Math.max(CLIMB, CLIMB * (reply.meter - meterBefore));
  const from = { x: player.x, y: player.y };
  const to = stage.pointOf(goalOf(dug));
  const isNear = ({ meter }: MineBlock) => meter <= meterBefore + 2;
  const breakAt = (blocks: readonly MineBlock[]): void => {
    stage.updateBlocks(blocks);
    for (const { uid } of blocks) stage.viewOf(uid)?.playEff(() => {});
  };
  const meters = Array.from({ length: Math.max(0, reply.meter - meterBefore - 1) }, (_, i) => meterBefore + 3 + i);
  const pause = meters.length > 1 ? Math.max(0, climb - HIT) / (meters.length - 1) : 0;
  const move = (share: number): void => {
    player.x = from.x + (to.x - from.x) * Math.min(1, 3 * share);
    player.y = from.y + (to.y - from.y) * share;
  };
  const breakBlocks = meters.flatMap((meter, i) => [
    ...(i ? [wait(pause)] : []),
    call(() => breakAt(updated.filter((block) => !isNear(block) && block.meter === meter))),
  ]);
  return inTurn([
    call(() => {
      stage.playeEff(101, undefined, () => {});
      stage.createBlocks(added);
      stage.refreshExit();
      breakAt(updated.filter(isNear));
    }),
    together([MineGlideAction.create(climb, move, Ease.sineInOut), inTurn(breakBlocks)]),
    call(() => {
      // Also creates the cells beside the anchors of the new blocks.
      stage.handleBlocks([], []);
      stage.showFound();
    }),
    stand(stage),
  ]);
}

function walk(stage: Stage, dug: Dug): MineAction {
  const arrive = (): void => {
    stage.showFound();
    stage.handleBlocks(dug.updated, dug.added);
  };
  return inTurn([dash(stage, dug), stand(stage), call(arrive)]);
}

function strike(stage: Stage, dug: Dug): MineAction {
  const { player } = stage;
  const isPlain = blockTypeOf(GameModules.Config.MineBlockConfig!, dug.updated[0]) === BlockType.Plain;
  const ownBlow = dug.request.itemId === AUTO ? MinePlayer.QUICK_DIG : MinePlayer.DIG;
  return inTurn([
    dash(stage, dug),
    together([
      MinePlayerEntityAction.create(player, player.hasOwnBlow ? SUIT_BLOW : ownBlow),
      inTurn([wait(isPlain ? 0 : HIT), call(() => hit(stage, dug))]),
    ]),
    stand(stage),
  ]);
}

/** Creates the animations of a dig or walk. `meterBefore`: the highest meter before it. */
export function actionsOf(stage: Stage, dug: Dug, meterBefore: number): MineAction {
  const { itemId } = dug.request;
  if (itemId === BOMB) return explode(stage, dug);
  if (itemId === ROCKET) return flyUp(stage, dug, meterBefore);
  return (itemId === ENERGY || itemId === AUTO) && dug.updated.length ? strike(stage, dug) : walk(stage, dug);
}
