import type { Clip } from './figure';

/** The animations of all living figures. */
export interface Deeds {
  stand: Clip;
  /** Rests, if it has to wait for a long time. */
  sit: Clip;
  /** Waits for a fight. */
  ready: Clip;
  /** Looks in the opposite direction. */
  back: Clip;
  turn: Clip;
  /** A funny movement from time to time. */
  extra: Clip;
  walk: Clip;
  move: Clip;
  stop: Clip;
  crouch: Clip;
  dash: Clip;
  rise: Clip;
  touch: Clip;
  flip: Clip;
  land: Clip;
  /** Four different blows. */
  blows: readonly [Clip, Clip, Clip, Clip];
  hurt: Clip;
  die: Clip;
  stun: Clip;
  gain: Clip;
  dig: Clip;
  /** Enters the scene. */
  appear: Clip;
}

/** Fights wait for the end of some animations. So every figure has all of them, under every name used in the game. */
export function named(d: Deeds): Record<string, Clip> {
  const [first, second, third, fourth] = d.blows;
  const attacks = [first, second, third, fourth, second, third, fourth, first];
  return {
    m_stand_1: d.stand,
    m_stand_2: d.sit,
    m_stand_3: d.ready,
    m_stand_back_1: d.back,
    m_turn_back_1: d.turn,
    m_extra_1: d.extra,
    m_walk_1: d.walk,
    m_move_1: d.move,
    m_move_2: d.move,
    m_moveStop: d.stop,
    m_moveStop_2: d.stop,
    m_dash_1_1: d.crouch,
    m_dash_1_2: d.dash,
    dash_normal: d.dash,
    m_jump_1: d.crouch,
    m_jump_2: d.rise,
    m_jump_3: d.touch,
    m_jump_4: d.flip,
    m_jump_5: d.land,
    ...Object.fromEntries(attacks.map((blow, i) => [`m_attack_${i + 1}_a`, blow])),
    ...Object.fromEntries(d.blows.map((blow, i) => [`m_attack_${i + 1}_b`, blow])),
    m_attack_1: first,
    attack: first,
    attack_1: first,
    attack_before_normal: d.crouch,
    hurt: d.hurt,
    hurt_1: d.hurt,
    die: d.die,
    stun: d.stun,
    gain: d.gain,
    dig: d.dig,
    stand: d.stand,
    move: d.move,
    m_stand: d.stand,
    m_stand_jx: d.ready,
    m_extra: d.extra,
    admission: d.appear,
    admission_jx: d.appear,
    a_1: d.stand,
    a_2: d.stand,
    a_3: d.extra,
  };
}
