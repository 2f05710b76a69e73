/*
 * Generates the configuration tables for artifacts from the lists of kinds, skills and materials
 * and from a few formulas for costs, rates and attributes. Helpers above the export mostly produce
 * pairs of id and row, which `Object.fromEntries` gathers into tables. Tables refer to each other
 * by computed ids, so the functions for these ids must be used on both sides. Limits such as the
 * number of stars and quenchings are shared constants, which keeps levels, rows and descriptions
 * in step.
 */
import { type ArtifactBaseRow, ArtifactType } from '../../src/growth/artifacts/rules';
import { byId, stack, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { type Kind, kinds, lines, QUALITIES } from './kinds';
import { elementGroups, elementSkills, forgedSkills, groups, QUENCHINGS, STARS, skillId } from './skills';
import {
  CHARM,
  ESSENCE,
  FIRST_LEVEL,
  HAMMER,
  IRON,
  materials,
  PLAIN,
  QUENCH_LEVEL,
  SAND,
  SECOND_LEVEL,
  SEEDS,
  SPLINTER,
} from './things';

/**
 * The skill id is added to each base. The distance of 100,000 between them must stay larger than
 * the highest skill id, or names and descriptions would share keys.
 */
export const [SKILL_NAME, SKILL_TEXT] = [93_610_000, 93_710_000];
export const [NAME, TEXT] = [91_000_000, 92_000_000];
/**
 * The first of six consecutive keys, which alternate between the title and the text of a rule.
 */
export const RULES = 93_899_001;

/**
 * Rounds, but never below 1, so that no cost or attribute vanishes for low qualities.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));

/** The guide to the first quenching: its button in the window for upgrades. */
const [QUENCH_GUIDE, UPGRADE_WINDOW, QUENCH_BUTTON] = [11072, 5062, 5051];
const quenchGuide = { panel: UPGRADE_WINDOW, pos: QUENCH_BUTTON, force: 0, interrupt: 0 };

/** The visual effect of an artifact's attack. */
const EFFECT = 2103;

/** The maximum level of each quality. Each quenching adds ten levels for the best ones. */
const LEVELS: Record<number, number> = { 3: 20, 4: 30, 5: 40, 6: 50, 7: 50 };
const QUENCH_QUALITY = 6;
const [STEP, FORGE_LEVEL] = [10, 10];
/**
 * Quality 5 ends at its own 40 levels, while quality 6 reaches 50 + 5 × 10 = 100. The last
 * quenching row must end at the same level.
 */
const levelsOf = (quality: number): number => LEVELS[quality] + (quality >= QUENCH_QUALITY ? QUENCHINGS * STEP : 0);
/** The maximum level of an artifact, by the number of times that it was quenched. */
const QUENCH_FROM = 50;

/**
 * These are the levels reached by a breakthrough, not those it starts from: the step from 4 to 5
 * is the first. The same list sets the level conditions of the additional attributes, so an edit
 * changes both.
 */
const BREAKTHROUGHS = [5, 10, 15, 20, 25, 30, 40, 50, 60, 70, 80, 90, 100];

/** Minimum and maximum number of stars of a forged skill. The first ones have no stars. */
const STARS_OF: Record<number, [number, number]> = { 4: [1, 3], 5: [1, 4], 6: [2, 5], 7: [2, STARS] };

/** Iron for the step from a level to the next. */
const ironFor = (quality: number, level: number): number => whole((1 + level * 0.55) * (quality - 1) * 0.8);

/**
 * Makes one row per level, with the price of the step to the next level and what the artifact
 * returns at the present one. `spent` accumulates from row to row, so the levels must be built in
 * ascending order.
 */
function upgradeRows(quality: number) {
  const most = levelsOf(quality);
  let spent = 0;
  return Object.fromEntries(
    Array.from({ length: most }, (_, i) => {
      const level = i + 1;
      // Returns a base amount and 80% of the iron spent so far. It must be computed before `spent`
      // grows, as this level's step isn't paid yet. For quality 3, level 1 returns 30; the first
      // step costs 2 iron, so level 2 returns 30 + 2 = 32.
      const returns = [stack(IRON, 10 * quality + Math.round(spent * 0.8))];
      const iron = ironFor(quality, level);
      const isHard = BREAKTHROUGHS.includes(level + 1);
      // The rate loses two points every second level, and a breakthrough another 15. Level 4 leads
      // to a breakthrough and gets 100 - 4 - 15 = 81. The lower bounds take hold late: ordinary
      // steps stay at 60 from level 40 on, and the breakthrough from level 49 gets 40 instead of
      // 37.
      const rate = Math.max(isHard ? 40 : 60, 100 - Math.floor(level / 2) * 2 - (isHard ? 15 : 0));
      spent += iron;
      // The highest level has no next step, so its row has no price but still needs its returns.
      if (level === most) return [level, { rate: 0, returns }];
      const consumes = [stack(IRON, iron)];
      // The same iron plus charms, three of them for a breakthrough. It is the full price with
      // charms, not an addition to `consumes`.
      const totalConsumes = [...consumes, stack(CHARM, isHard ? 3 : 1)];
      return [level, { consumes, totalConsumes, rate, returns }];
    }),
  );
}

/** The values of the additional attributes, by quality. */
const extrasOf = (quality: number): Record<number, number> =>
  Object.fromEntries(
    Object.entries({ 1: 300, 2: 60, 3: 30, 4: 10 }).map(([id, value]) => [id, whole(value * 1.45 ** (quality - 3))]),
  );

/** The attributes that a suitable skill adds for each star. */
const FORGED: Record<ArtifactType, number[]> = { [ArtifactType.Main]: [12, 205], [ArtifactType.Second]: [11, 13] };
/**
 * Quality 5 and attribute 205 give 5205. The skill table refers to these ids and the attribute
 * table is keyed by them. Attributes must stay below 1000 to keep the ids distinct.
 */
const forgedId = (quality: number, attribute: number): number => quality * 1000 + attribute;

/**
 * Calls `row` once for each quality and keys the results by it.
 */
const byQuality = <Row>(row: (quality: number) => Row): Record<number, Row> =>
  Object.fromEntries(QUALITIES.map((quality) => [quality, row(quality)]));

const TRIES = 10;
/**
 * Hammers by the number of earlier forgings, so the list needs `TRIES` entries. They are scaled by
 * (quality - 2) / 3 and rounded up: quality 5 pays exactly these numbers, while the last entry of
 * 6 becomes 2 for quality 3 and 10 for quality 7.
 */
const HAMMERS = [0, 1, 1, 2, 2, 3, 3, 4, 5, 6];

/**
 * The two lists of groups contain only those without `fits`: 11 to 13 and 31 to 33. Fitting groups
 * are found by attribute in `ArtifactForgeSkillConfig`. The ten splinters for an essence are also
 * written out in the splinter's description, which must change with them.
 */
const base: ArtifactBaseRow = {
  capacity: 100,
  forgeCountMax: TRIES,
  forgeLevel: FORGE_LEVEL,
  forgeHours: 24,
  // The first time is free.
  forgeConsume: byQuality((quality) =>
    Object.fromEntries(HAMMERS.map((count, i) => [i, stack(HAMMER, Math.ceil((count * (quality - 2)) / 3))])),
  ),
  skillLvLimit: STARS_OF,
  skillGourps: groups.filter(({ type, fits }) => type === ArtifactType.Main && !fits).map(({ id }) => id),
  eSkillGourps: groups.filter(({ type, fits }) => type === ArtifactType.Second && !fits).map(({ id }) => id),
  eAttrLevelCond: BREAKTHROUGHS,
  extraAttrs: byQuality(extrasOf),
  quenchQuality: QUENCH_QUALITY,
  quenchMatchAttrs: { 5: 300 },
  quenchPieceCount: { [ESSENCE]: stack(SPLINTER, 10) },
  quenchSelectQuality: Object.fromEntries(SEEDS.map((id, i) => [i + 1, { id }])),
  resetConsume: [stack(SAND, 2)],
};

const forgeRows = Object.fromEntries(
  Array.from({ length: STARS }, (_, i) => {
    // The rate for another star is 0 in the last row, since there is no seventh star.
    const level = i + 1;
    return [
      level,
      {
        level,
        upRate: [100, 70, 50, 35, 20, 0][i],
        fitRate: 40,
        fitReturns: [stack(HAMMER, 2 * level)],
        unfitReturns: [stack(HAMMER, 3 * level)],
      },
    ];
  }),
);

/** Row 0 is for artifacts that were never quenched. It only defines their maximum level. */
const quenchRows = Object.fromEntries(
  Array.from({ length: QUENCHINGS + 1 }, (_, times) => {
    // Row 0 ends at level 50, row 1 covers 50 to 60, and row 5 ends at 100. The returned essence
    // is everything paid so far: after three quenchings 2 + 4 + 6 = 12 = 3 × 4. Sand comes back
    // only in part, 3 of the 6 paid.
    const row = {
      level: QUENCH_FROM + (times - 1) * STEP,
      levelmax: QUENCH_FROM + times * STEP,
      attrs1: times ? { 12: 150 * times } : {},
      addAttrs1: times ? { 12: 10 } : {},
      attrs2: times ? { 11: 150 * times } : {},
      addAttrs2: times ? { 11: 10 } : {},
      consumes: times ? [stack(ESSENCE, 2 * times), stack(SAND, times)] : [],
      returns: times ? [stack(ESSENCE, times * (times + 1)), stack(SAND, times)] : [],
    };
    return [times, row];
  }),
);

/**
 * Variants share the large picture of variant 1 but have their own icons: 16712 shows
 * `artifact_16711_L` and `artifact_16712`. The main attribute starts at 40 per quality and grows
 * by 2 per quality, so quality 5 has 200 and 10.
 */
const kindRow = ({ id, quality, type, attribute }: Kind) => [
  id,
  {
    id,
    quality,
    type,
    initAttrs: [{ id: attribute, value: 40 * quality, up: 2 * quality }],
    picShow: `artifact_${id - (id % 10) + 1}_L`,
    iconShow: `artifact_${id}`,
    atkEffectid: EFFECT,
  },
];

/**
 * Works for forged and element skills alike; only the icon comes from the caller. Each skill has a
 * single action, whose id is ten times its own.
 */
const skillRow = ({ id, icon, name, says }: { id: number; icon: string; name: string; says: string }) => [
  id,
  {
    id,
    skillName: words(name),
    desc: words(says),
    icon,
    effectId: EFFECT,
    actions: [id * 10],
    tagIcons: [],
  },
];

/**
 * Only places 0, 1 and 16 have an id and a name; a new place needs an entry in both lookups.
 * `more` is spread last, so its fields win over those set here.
 */
const system = (place: number, level: number, more = {}) => {
  const id = { 0: 209, 1: 210, 16: 225 }[place]!;
  return [
    id,
    {
      id,
      name: words({ 0: '法宝', 1: '护身法宝', 16: '法宝淬炼' }[place]!),
      // Only artifacts themselves are announced.
      ...(place ? {} : { icon: 'main_icon_sb', does: words('打造法宝，战斗时助你一臂之力。') }),
      conditions: fromLevel(level),
      ...more,
    },
  ];
};

/** Combines the descriptions of the lowest and the highest step: differing numbers become "from~to". */
function between(low: string, high: string): string {
  // Splitting at the tags leaves plain text at even positions and numbers at odd ones. Numbers are
  // paired by position, so both sentences need the same number of bold parts. Strikes of 3 and 4
  // become "3~4", while equal numbers stay single.
  const highest = high.split(/<\/?b>/);
  return low
    .split(/<\/?b>/)
    .map((part, i) => (i % 2 ? `<b>${part === highest[i] ? part : `${part}~${highest[i]}`}</b>` : part))
    .join('');
}

/** Describes the effect of a skill group for a quality. */
function groupSays(id: number, quality: number): string {
  // Quality 3 has no range of stars. The fallback would describe all of them, but the table below
  // only asks for qualities that have a range.
  const [least, most] = base.skillLvLimit[quality] ?? [1, STARS];
  const [low, high] = [least, most].map((stars) => forgedSkills.find((one) => one.group === id && one.step === stars)!);
  return between(low.says, high.says);
}
function elementSays(id: number): string {
  // Element skills are created in ascending steps and the filter keeps that order, so the first
  // and last are the lowest and highest.
  const steps = elementSkills.filter(({ group }) => group === id);
  return between(steps[0].says, steps.at(-1)!.says);
}

export const tables = {
  AssetsConfig: Object.fromEntries(
    materials.map(({ id, icon, quality, called, says }) => [
      id,
      { id, name: words(called), desc: words(says), icon, quality, type: 1, ifShow: 1 },
    ]),
  ),
  GuideConfig: {
    [QUENCH_GUIDE]: {
      1: { ...quenchGuide, langId: words('法宝已至最高等级，淬炼后可以继续提升，还能引入五行之力。') },
    },
  },
  ArtifactConfig: Object.fromEntries(kinds.map(kindRow)),
  SpecialArtifactConfig: Object.fromEntries(
    kinds.flatMap(({ id, attribute, stars }) => (stars ? [[id, { id, mainType: attribute, skillStar: stars }]] : [])),
  ),
  ArtifactBaseConfig: base,
  ArtifactConsumeConfig: byQuality(upgradeRows),
  ArtifactForgeConfig: forgeRows,
  ArtifactForgeSkillConfig: Object.fromEntries(
    lines.map(({ attribute, type }) => [
      attribute,
      Object.fromEntries(
        QUALITIES.filter((quality) => STARS_OF[quality]).map((quality) => {
          // Each line in `lines` needs a group whose `fits` is its main attribute. Without one,
          // loading this module would fail here.
          const skillGroupId = groups.find(({ fits }) => fits === attribute)!.id;
          return [quality, { [type]: { skillGroupId, attr: FORGED[type].map((id) => forgedId(quality, id)) } }];
        }),
      ),
    ]),
  ),
  ArtifactForgeAttrsConfig: Object.fromEntries(
    Object.keys(STARS_OF).flatMap((quality) =>
      Object.values(FORGED)
        .flat()
        .map((attrId) => {
          // Each star adds 10 × (quality - 1): 30 for quality 4, so 180 with six stars. Rows cover
          // all stars, even those beyond the range of the quality.
          const each = 10 * (Number(quality) - 1);
          const value = Object.fromEntries(Array.from({ length: STARS }, (_, i) => [i + 1, each * (i + 1)]));
          return [forgedId(Number(quality), attrId), { attrId, value }];
        }),
    ),
  ),
  ArtifactSkillConfig: Object.fromEntries(
    groups.map(({ id }) => [
      id,
      Object.fromEntries(Array.from({ length: STARS }, (_, i) => [i + 1, { skillIds: [skillId(id, i + 1)] }])),
    ]),
  ),
  ArtifactSkillDescConfig: Object.fromEntries(
    groups.map(({ id }) => [
      id,
      Object.fromEntries(Object.keys(STARS_OF).map((quality) => [quality, { desc: words(groupSays(id, +quality)) }])),
    ]),
  ),
  ArtifactQuenchConfig: quenchRows,
  ArtifactElementSkillConfig: Object.fromEntries(
    elementGroups.map(({ id, element }) => [
      id,
      Object.fromEntries(
        elementSkills
          .filter(({ group }) => group === id)
          .map((skill) => [skill.step, { elementType: element, skillId: skill.id }]),
      ),
    ]),
  ),
  ArtifactElementSkillDescConfig: Object.fromEntries(
    elementGroups.map(({ id, type, element }) => [
      id,
      { id, type, elementType: element, desc: words(elementSays(id)), priority: element },
    ]),
  ),
  SkillConfig: Object.fromEntries([
    ...forgedSkills.map((skill) => skillRow({ ...skill, icon: `skill_artifact_${skill.group}` })),
    ...elementSkills.map((skill) => skillRow({ ...skill, icon: `sbcs_bm_yuansu_${skill.group % 10}` })),
  ]),
  RuleConfig: byId([
    {
      id: 9,
      name: words('法宝锻造'),
      text: words(
        `四品以上的法宝升至${base.forgeLevel}级，即可锻造，唤醒其中的器魂。<br>每次锻造都会重新领悟器魂，并有几率增加一星；星级不会降低。<br>与法宝契合的器魂更强，还会带来额外属性。<br>首次锻造后，须在${base.forgeHours}小时内完成，最多${base.forgeCountMax}次。`,
      ),
    },
    {
      id: 110,
      name: words('法宝淬炼'),
      text: words(
        '六品以上的法宝升满并锻造出器魂后，可以淬炼。<br>每次淬炼都能提升等级上限与淬炼属性。<br>首次淬炼会得到一种五行与一种器灵，两者相合时才会生效。<br>使用灵种，可指定五行，且必与器灵相合。',
      ),
    },
    {
      id: 111,
      name: words('五行重炼'),
      text: words('重炼会得到新的五行与器灵，由你决定是否替换；不替换时，原来的保持不变。'),
    },
  ]),
  /** The effects that skills of the second type add to their owner. */
  SkillEffectConfig: Object.fromEntries(
    [
      { id: 3101, wordArt: 'battle_txt_shanbi' },
      { id: 3102, wordArt: 'battle_txt_fanji' },
    ].map((buff) => [
      buff.id,
      { ...buff, group: buff.id, type: 100, icon: 'buff_eye', hitEffs: ['sp_skill_aura_gold'], iconAnim: 1 },
    ]),
  ),
  SystemConfig: Object.fromEntries([
    system(0, FIRST_LEVEL, inCalendar(6.5, 'palace', PLAIN, 2)),
    system(1, SECOND_LEVEL),
    system(16, QUENCH_LEVEL),
  ]),
};
