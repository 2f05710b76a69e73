import type { Figure, Part } from '../figure';
import { hooksFor } from '../hooks';
import { named } from '../names';
import { cape, face, farArm, hairBack, hairFront, type Looks, legs, nearArm, torso } from './art';
import { gestures, personClips } from './clips';
import { personJoints } from './joints';

export type { Looks } from './art';

const HEIGHT = 306;
const hooks = hooksFor(120, HEIGHT);
const hands = ['center', 'wuqi_1', 'wuqi_2', 'wuqi_4', 'huoba_1'];

const c = personClips;
/** People also have the animation names that are used for animals and spirits. */
const allNames = {
  ...named({
    stand: c.m_stand_1,
    sit: c.m_stand_2,
    ready: c.m_stand_3,
    back: c.m_stand_back_1,
    turn: c.m_turn_back_1,
    extra: c.m_extra_1,
    walk: c.m_walk_1,
    move: c.m_walk_1,
    stop: c.m_moveStop,
    crouch: c.m_dash_1_1,
    dash: c.m_dash_1_2,
    rise: c.m_jump_2,
    touch: c.m_jump_3,
    flip: c.m_jump_4,
    land: c.m_jump_5,
    blows: [c.m_attack_1_a, c.m_attack_2_a, c.m_attack_3_a, c.m_attack_4_a],
    hurt: c.hurt,
    die: c.die,
    stun: c.stun,
    gain: c.gain,
    dig: c.dig,
    appear: c.m_jump_5,
  }),
  ...gestures,
  ...c,
};

const base = {
  joints: [...hooks, ...personJoints],
  clips: personClips,
  hooks: [...hooks.map(({ name }) => name), ...hands],
};

/** A complete person as one figure. */
export const person = (looks: Looks): Figure => ({
  ...base,
  clips: allNames,
  parts: [
    ...hairBack(looks),
    ...farArm(looks),
    ...cape(looks),
    ...legs(looks),
    ...torso(looks),
    ...face(looks),
    ...hairFront(looks),
    ...nearArm(looks),
  ],
});

/** A figure that moves like a complete person but shows only some of the parts. It looks left, because the game mirrors avatars. */
const layer = (parts: Part[], carriesHooks = false): Figure => ({
  ...base,
  parts,
  looksLeft: true,
  hooks: carriesHooks ? base.hooks : [],
});

/** The parts of an avatar as separate figures. The others are attached to the legs and to the bones. */
export const layers = {
  bones: (): Figure => layer([], true),
  face: (looks: Looks): Figure => layer(face(looks)),
  helmet: (looks: Looks): Figure => layer(hairFront(looks)),
  helmet_b: (looks: Looks): Figure => layer(hairBack(looks)),
  body: (looks: Looks): Figure => layer(torso(looks)),
  body_h: (looks: Looks): Figure => layer(nearArm(looks)),
  body_b: (looks: Looks): Figure => layer([...farArm(looks), ...cape(looks)]),
  legs: (looks: Looks): Figure => layer(legs(looks), true),
};
