import { GameModules } from '../../core/modules/GameModules';
import { CommonUtils } from '../../core/util/CommonUtils';
import type { MapEntity } from '../entity/MapEntity';
import { MoveTeam } from '../map/teams/MoveTeam';
import { kept, type Script } from './script';

interface Place {
  x: number;
  y: number;
}

const { MOVE_SPEED } = MoveTeam;
const DASH = 32;
const JUMP = 5;
/** Duration of the streak in ms, and its height above the ground in px. */
const STREAK = 320;
const BODY = 44;
/** Length in px of the first, middle and last jump. The animations last 10, 11 and 8 frames. */
const JUMP_DISTANCE_1 = (MOVE_SPEED * JUMP * 10) / 30 - 20;
const JUMP_DISTANCE_2 = (MOVE_SPEED * JUMP * 11) / 30 - 20;

/** Moves straight to a position, at `factor` times the walking speed. */
function* glide(who: MapEntity, to: Place, factor: number): Script {
  const from = { x: who.x, y: who.y };
  const duration = (1000 * Math.hypot(to.x - from.x, to.y - from.y)) / (MOVE_SPEED * factor);
  for (let time = 0; time < duration; ) {
    time += yield;
    const share = Math.min(1, time / duration);
    who.SetPos(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
  }
}

/** Draws the streak behind a character who dashes. */
function streak({ x, y }: Place, to: Place): void {
  const { MapEffMgr: effects } = GameModules;
  effects.PlayGroundEff('sp_skill_yanwu_1', { x, y });
  const line = effects.PlayGroundEff('sp_skill_fly_streak', { x, y: y - BODY })?.mc;
  if (!line) return;
  line.rotation = (Math.atan2(to.y - y, to.x - x) * 180) / Math.PI;
  line.scaleX = Math.hypot(to.x - x, to.y - y) / STREAK;
}

/** Crouches, then dashes to a position. */
export function* dash(who: MapEntity, to: Place): Script {
  who.LookPos(to.x);
  yield* kept(who.playOnce('m_dash_1_1'));
  streak(who, to);
  who.play('m_dash_1_2');
  GameModules.SoundManager?.PlayEffect('effect_dash_1_2_mp3', 1);
  yield* glide(who, to, DASH);
}

/** End points of the jumps along a path. The first jump is shorter if the distance is not a multiple. */
export function leaps(from: Place, to: Place): Place[] {
  const distance = Math.hypot(to.x - from.x, to.y - from.y);
  const between = Math.max(0, Math.floor((distance - JUMP_DISTANCE_1 + 50) / JUMP_DISTANCE_2));
  const first = Math.min(JUMP_DISTANCE_1, distance - between * JUMP_DISTANCE_2);
  return Array.from({ length: between + 1 }, (_, i) => CommonUtils.GetLinePoint(from, to, first + i * JUMP_DISTANCE_2));
}

/** Approaches in jumps and lands briefly between them. */
export function* doubleJump(who: MapEntity, to: Place): Script {
  who.LookPos(to.x);
  yield* kept(who.playOnce('m_jump_1'));
  for (const [i, place] of leaps(who, to).entries()) {
    void who.playOnce(i ? 'm_jump_4' : 'm_jump_2');
    yield* glide(who, place, JUMP);
    yield* kept(who.playOnce('m_jump_3'));
  }
  void who.playOnce('m_jump_5');
  yield* glide(who, to, JUMP);
}
