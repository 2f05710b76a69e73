/*
 * Maps figure names to the functions that draw them, and finds a figure for names that have no
 * drawing. The tables for living things, gear and effects are merged with those of other modules
 * into `made`; where two tables share a key, the later one wins. `figureFor` asks the likeness
 * rules for a key that exists in `made` and then calls its function, so the entries wrapped here
 * do no drawing until a figure is requested. The result is not kept here, so each request calls
 * the function again.
 */
import { artifactBanners } from '../artifacts/banners';
import { blockRigs } from '../blockMaster/rigs';
import { bloodStar } from '../bloodlines/stars';
import { boardFigures } from '../board/figures';
import { linkFigures } from '../boards/figures';
import { towerEffects } from '../doubleTower/effects';
import { towerLadderRigs } from '../doubleTower/ladder/rigs';
import { towerProps } from '../doubleTower/props';
import { towerShips } from '../doubleTower/ship';
import { towerShots } from '../doubleTower/shots';
import { pinningKnife } from '../dungeon/dart';
import { portal } from '../dungeon/portal';
import { nestEggs } from '../eggs/shells';
import { fishingRigs } from '../fishing/rigs';
import { flyerRigs } from '../flappyMan/rigs';
import { gardenFigures } from '../garden/figures';
import { bowls } from '../gathering/bowl';
import { minerRigs } from '../goldenMiner/rigs';
import { gourdFigures } from '../gourds/figures';
import { roadRigs } from '../heroRoad/rigs';
import { homelandFigures } from '../homeland/effects';
import { raceRigs } from '../horseRace/rigs';
import { huntShells } from '../hunt/shells';
import { greatTarget, target } from '../knives/targets';
import { farmFigures } from '../land/effects';
import { mineRigs } from '../mine/rigs';
import { kettle, mould } from '../mooncakes/mould';
import { kinds as mountKinds } from '../mounts/kinds';
import { newYearRigs } from '../newYear/rigs';
import { offerFigures } from '../offers/banner';
import { rebornRigs } from '../rebornSim/rigs';
import { rivalRigs } from '../rivals/rigs';
import { knifeEffects } from '../rotateKnife/rigs';
import { treasureRigs } from '../searchTreasure/rigs';
import { buds } from '../season/bud';
import { soulHuntRigs } from '../soulHunt/rigs';
import { suitCards } from '../suitDraw/cards';
import { surviveRigs } from '../survive/rigs';
import { towerRigs } from '../synthTower/rigs';
import { teamRunRigs } from '../teamfight/run/rigs';
import { teamFightRigs } from '../teamfight/show/rigs';
import { templeRigs } from '../temple/rigs';
import { heroFigures } from '../valhalla/figures';
import { vortexRigs } from '../vortex/rigs';
import { luckyDog } from '../welfare/dog';
import { beast } from './beast';
import { bird } from './bird';
import { ancestorBirds, ancestors } from './bloodlines';
import { bosses } from './bosses';
import { box } from './box';
import { caskets } from './casket';
import { cauldron } from './cauldron';
import { arrow, cut, gust, quake, streak } from './effects/blows';
import { type Colors, flash, hit, rise, tap } from './effects/flashes';
import { footprint, missile, ray } from './effects/flights';
import { aura, clash, dizzy, dust, frameGlow, shield, signs, smoke } from './effects/lasting';
import { dropLight, openLight, rowShine, slotShine } from './effects/loot';
import { banner, calls, clouds, curtain, thunder } from './effects/scenes';
import { words } from './effects/shapes';
import { skillEffects } from './effects/skills';
import { egg } from './egg';
import { elves } from './elves';
import type { Figure } from './figure';
import { floater } from './floater';
import { mount } from './gear/mount';
import { slash } from './gear/slash';
import { weapon } from './gear/weapon';
import { wings } from './gear/wings';
import * as rules from './likeness';
import { beasts, birds, floaters, outfits } from './looks';
import { layers, person } from './person';
import { foods, moments, pets } from './pets';
import { souls } from './souls';
import { stoneDoors } from './stoneDoor';

/**
 * A value must be callable without arguments. That is why `tap` can stand in a table as it is,
 * while `flash` needs a wrapper that passes its colours.
 */
type Makers = Record<string, () => Figure>;

/**
 * The colour sets are shared, so a change here recolours several effects at once: `gold` is used
 * by the flash, the hit, a cut, a missile and two of the frames, among others.
 */
const gold: Colors = { light: '#ffe08a', rim: '#f0b43c', spark: '#fff3c4' };
const jade: Colors = { light: '#bfe6d6', rim: '#3e8e7e', spark: '#eafaf2' };
const green: Colors = { light: '#bfe8a8', rim: '#5b9a4a', spark: '#e6f7d4' };
const red: Colors = { light: '#f6b0a2', rim: '#c5523f', spark: '#ffd9ce' };
const blue: Colors = { light: '#a9d8f2', rim: '#4c7fa8', spark: '#ffffff' };

/** Creates the figures of one kind, by the names of their looks. */
const each = <T>(looks: Record<string, T>, make: (look: T) => Figure, ending = ''): Makers =>
  Object.fromEntries(Object.entries(looks).map(([name, look]) => [name + ending, () => make(look)]));

/**
 * One set of looks can fill several names: `leafling` also gives `leafling_elf` at size 0.45 and
 * `leafling_companion` at size 0.8. The likeness rules build names with these endings, so an
 * ending changed here must change there too.
 */
const living: Makers = {
  ...each(beasts, beast),
  ...each(birds, bird),
  ...each(floaters, floater),
  // Elves are shown much larger than other floating figures.
  ...each(floaters, (look) => floater({ ...look, size: 0.45 }), '_elf'),
  ...each(elves, floater),
  ...each(floaters, (look) => floater({ ...look, size: 0.8, looksLeft: true }), '_companion'),
  ...each(outfits, person),
  ...each(pets, beast),
  ...each(foods, floater),
  ...each(souls, floater),
  ...each(bosses, beast),
  ...each(ancestors, beast),
  ...each(ancestorBirds, bird),
  ...heroFigures,
};

/** The parts of an avatar. */
const gear: Makers = {
  ...Object.fromEntries(
    Object.entries(outfits).flatMap(([name, outfit]) => [
      [`${name}_weapon`, () => weapon(outfit.weapon)],
      ...Object.entries(layers).map(([piece, make]) => [`${name}_${piece}`, () => make(outfit)]),
    ]),
  ),
  bones: layers.bones,
  // The likeness rules give plain names like this one as answers. If a key is renamed here only,
  // its rule no longer finds it, and the search goes on to later rules or ends at `flash`.
  slash: () => slash('#bfe8ff'),
  torch: () => weapon({ kind: 'torch', blade: '', hilt: '#8a5a33' }),
  shovel: () => weapon({ kind: 'shovel', blade: '#dfe8ee', hilt: '#8a5a33' }),
  // Names that start with `sp_wing_` and have no drawing share these three by the remainder of
  // their number: 3 gives `butterfly`, 4 gives `wings` and 5 gives `flameWings`.
  wings: () => wings({ kind: 'feather', color: '#fdfaf0', tip: '#f2c14e' }),
  butterfly: () => wings({ kind: 'butterfly', color: '#9fb8ec', tip: '#e58fc0' }),
  flameWings: () => wings({ kind: 'flame', color: '#f2a03d', tip: '#c5523f' }),
  // Names that start with `sp_sword_` pick one of these four by number, but the mount kinds added
  // below have exact keys, and an exact key wins over the rules.
  flyingSword: () => mount({ kind: 'sword', color: '#cfe3ec', trim: '#e9b84c' }),
  cloud: () => mount({ kind: 'cloud', color: '#fdf9ef', trim: '#e9b84c' }),
  gourd: () => mount({ kind: 'gourd', color: '#e0a24a', trim: '#c5523f' }),
  leaf: () => mount({ kind: 'leaf', color: '#86bf78', trim: '#e9b84c' }),
  ...Object.fromEntries(mountKinds.map(({ id, look }) => [`sp_sword_${id}`, () => mount(look)])),
};

const effects: Makers = {
  // `likeness` returns this key when no rule leads to an existing figure, so it must stay in
  // `made`; without it `figureFor` would call undefined.
  flash: () => flash(gold),
  tap,
  hit: () => hit(gold),
  cut: () => cut(gold),
  crossCut: () => cut(red, true),
  jadeCut: () => cut(jade),
  quake: () => quake('#e3d3ae', '#8a7450'),
  arrow,
  streak: () => streak(jade),
  gust: () => gust(jade),
  dropLight,
  openLight,
  rowShine,
  slotShine,
  levelUp: () => rise(gold, '提升'),
  beam: () => rise(jade),
  heal: () => rise(green),
  aura: () => aura(jade),
  redAura: () => aura(red),
  goldAura: () => aura(gold),
  greenAura: () => aura(green),
  blueAura: () => aura(blue),
  // Completes the five auras for the `shenbing_buff_` names, which use gold, green, blue, red and
  // earth. None of the shared colour sets fits earth, so its colours are written in place.
  earthAura: () => aura({ light: '#e6cba0', rim: '#a2713c', spark: '#f6e6c8' }),
  shield: () => shield(blue),
  // The general `_fly_` rule takes one of the three missiles by the number modulo 3, in the order
  // used here. The three footprints are chosen in the same way.
  missile: () => missile(gold),
  jadeMissile: () => missile(jade),
  redMissile: () => missile(red),
  ray: () => ray(blue),
  footprint: () => footprint('#f3b9c4'),
  jadeFootprint: () => footprint('#8fd0ba'),
  blueFootprint: () => footprint('#a4c8e2'),
  smoke: () => smoke('#f6f0e2', '#cfc4ae'),
  dust: () => dust('#efe4cc', '#c9b48c'),
  dizzy,
  clash,
  sleep: () => signs(words('z', '#4c7fa8', 54, 16)),
  frameGlow: () => frameGlow(gold),
  roundGlow: () => frameGlow(gold, true),
  // A rule builds the names of the yellow, orange and red frames from the colour at the end of a
  // `_kbg_` name plus `Frame`. If one of these keys is missing, such a name can still reach the
  // plain `frameGlow` through the later `_kbg` rule.
  yellowFrame: () => frameGlow({ light: '#fff2a0', rim: '#f2d23c', spark: '#fffbe0' }),
  orangeFrame: () => frameGlow({ light: '#ffc88a', rim: '#ee8a2e', spark: '#fff0dc' }),
  redFrame: () => frameGlow(red),
  clouds,
  curtain,
  // `glad` is true for winning, promotion, the championship, ascending and finishing. A draw and a
  // plain end have false, like the defeats.
  victory: () => banner({ text: '胜利', color: '#c5523f', cloth: '#e9a63c', glad: true }),
  promoted: () => banner({ text: '晋级', color: '#286257', cloth: '#e9c25c', glad: true }),
  stopped: () => banner({ text: '止步', color: '#4a5870', cloth: '#a9b4c4', glad: false }),
  champion: () => banner({ text: '冠军', color: '#b9512c', cloth: '#f0c04a', glad: true }),
  ascended: () => banner({ text: '破境', color: '#c5523f', cloth: '#e9a63c', glad: true }),
  defeat: () => banner({ text: '失败', color: '#4c5a68', cloth: '#8d97a0', glad: false }),
  draw: () => banner({ text: '平局', color: '#286257', cloth: '#93c9b8', glad: false }),
  uncleared: () => banner({ text: '未通关', color: '#4c5a68', cloth: '#b7c0c6', glad: false, size: 104 }),
  ended: () => banner({ text: '结束', color: '#286257', cloth: '#93c9b8', glad: false }),
  finished: () => banner({ text: '完成', color: '#286257', cloth: '#e9c25c', glad: true, reach: 134 }),
  thunder,
  // The spread splits the string into its nine characters, and each goes between 第 and 重, so the
  // calls run from 第一重 to 第九重. One more numeral in the string adds one more call.
  thunderCalls: () =>
    calls(
      [...'一二三四五六七八九'].map((n) => `第${n}重`),
      '#4c5fa8',
    ),
};

/**
 * Keys that begin with `sp_` are complete names, which `likeness` returns at once without trying
 * its rules. The order of the spreads matters when keys are equal: an entry of `skillEffects`, for
 * example, would replace one of `effects`.
 */
const made: Makers = {
  ...living,
  ...gear,
  ...effects,
  ...skillEffects,
  ...artifactBanners,
  sp_ui_blood_star: bloodStar,
  box: () => box({ wood: '#3f9484', metal: '#e9b84c' }),
  sp_ui_alchemy_cauldron: cauldron,
  ...buds,
  ...gardenFigures,
  ...homelandFigures,
  ...farmFigures,
  ...linkFigures,
  ...gourdFigures,
  sp_festival_mould_1: mould,
  sp_festival_mould_2: kettle,
  sp_ui_knife_target: target,
  sp_ui_knife_target_great: greatTarget,
  ...suitCards,
  ...huntShells,
  ...offerFigures,
  ...bowls,
  sp_lucky_dog: () => beast(luckyDog),
  ...fishingRigs,
  ...vortexRigs,
  ...newYearRigs,
  ...nestEggs,
  ...caskets,
  ...stoneDoors,
  ...boardFigures,
  ...soulHuntRigs,
  ...raceRigs,
  ...knifeEffects,
  ...rivalRigs,
  ...treasureRigs,
  ...surviveRigs,
  ...mineRigs,
  ...templeRigs,
  ...towerRigs,
  ...towerShips,
  ...towerProps,
  ...towerShots,
  ...towerEffects,
  ...flyerRigs,
  ...blockRigs,
  ...minerRigs,
  ...roadRigs,
  ...rebornRigs,
  ...teamFightRigs,
  ...teamRunRigs,
  ...towerLadderRigs,
  sp_ui_dungeon_portal: portal,
  sp_ui_jingjuegucheng_feidao: pinningKnife,
  // Without this entry the name matches no rule and would get the gold `flash` in place of the
  // jade one.
  sp_ui_pet_merge: () => flash(jade),
  // The name contains `_boom`, so without its own entry the rules would answer with the plain
  // `hit`.
  sp_ui_pet_boom: () => moments(flash(gold), { a_3: 1.4, a_4: 1.9 }),
  // The eggs need exact keys because no rule matches their names; without them all three would
  // become the same `flash`.
  sp_ui_pet_egg1: () => egg({ shell: '#cfe6b4', spots: '#7fb069' }),
  sp_ui_pet_egg2: () => egg({ shell: '#bcdcf2', spots: '#5b8fd0' }),
  sp_ui_pet_egg3: () => egg({ shell: '#ffe0a0', spots: '#e2793c' }),
};

/**
 * Taken once when the module loads, after the tables are merged. Names that only a rule can answer
 * are not in the list, so a name that is absent here can still be drawn by `figureFor`.
 */
export const figureNames = Object.keys(made);

/** Returns the existing figure that replaces one without a drawing. */
export const likeness = (name: string): string => rules.likeness(name, made);

/**
 * The call needs no test for undefined, because `likeness` returns either an own key of `made` or
 * `flash`.
 */
export const figureFor = (name: string): Figure => made[likeness(name)]();
