/*
 * Generates the configuration tables of the survive mode from short descriptions and formulas.
 * Skills, monsters and chapters are first written as compact rows, which helpers complete with
 * defaults and derived values such as icon names and scales. Waves are computed from chapter and
 * wave number, so difficulty changes in the formulas and not row by row. The tables refer to each
 * other by plain numeric ids: waves name monsters, monsters name enemy skills, and upgrades name
 * the skills they change. The exported object at the end joins everything.
 */
import { SurviveAttributeType as T } from '../../src/modes/survive/SurviveConst';
import type { AttributeEntry, SurviveMonsterRow, SurviveSkillRow, WaveRow } from '../../src/modes/survive/tables';
import { byId, Item, joined, numbered, stacks, words } from '../kit';

/**
 * Resource names carry the file type as a suffix, so survive_skill_116 becomes
 * survive_skill_116_png.
 */
const png = (name: string): string => `${name}_png`;

// ---- skills

const [FIRE, ICE, SPARK, BODY] = [1, 2, 3, 4];
/** Unit id for changes that apply to the unit with all its skills. */
const ALL = 0;

/**
 * The target is 0 for everything, 1 to 4 for a kind of skill, or the id of a single skill, so
 * skill ids must stay clear of 0 to 4. The text holds {0} in place of the number, which is written
 * only in the change.
 */
type Step = readonly [says: string, ...changes: (readonly [target: number, attribute: T, value: number])[]];

/**
 * Splits the steps into two lists of equal length and order, so that text n describes changes n.
 * Each entry of upLvAttribute is itself a list because a step may hold several changes.
 * damage(116, 30) gives one change with id 116, attribute T.Damage and value 30.
 */
const steps = (list: readonly Step[]): Pick<SurviveSkillRow, 'upLvAttribute' | 'upLvDec'> => ({
  upLvAttribute: list.map(([, ...changes]) =>
    changes.map(([id, attrId, value]): AttributeEntry => ({ id, attrId, value })),
  ),
  upLvDec: list.map(([says]) => words(says)),
});

/**
 * Spread first into each skill row, so that later values win. Its type also decides which optional
 * fields an Attack accepts. It is not declared const like a literal type, because atk would then
 * accept nothing but 0.
 */
const nothing = {
  atk: 0,
  cd: 0,
  duration: 0,
  durhitcd: 0,
  bulletCount: 1,
  hitRange: 0,
  bulletSpeed: 0,
  repelSpeed: 0,
  repelTime: 0,
  useSoundName: '',
  specialEffect: '',
  scale: 100,
  layer: 2,
};

/**
 * A scale given here has no effect, since attack computes it after spreading the values.
 */
interface Attack extends Partial<typeof nothing> {
  /**
   * Also selects the icon, and has to be repeated in the steps of ups, where nothing checks that
   * it matches.
   */
  id: number;
  called: string;
  /**
   * Written without a final full stop, because attack appends one.
   */
  says: string;
  /**
   * One of FIRE, ICE, SPARK and BODY. The same number is the target of passives that strengthen a
   * whole kind.
   */
  kind: number;
  /**
   * Becomes openScene, and counts as 1 when left out.
   */
  from?: number;
  /** Radius in px at which the effect is drawn. */
  drawn: number;
  /**
   * Applied in this order by position, so moving a step changes the level it belongs to.
   */
  ups: Step[];
}

/**
 * Whatever is not named in the parameter list lands in values and replaces the defaults. The scale
 * fits the picture to the hit radius: skill 116 hits within 24 and is drawn at 38, so it gets 63
 * %. Without a hitRange the ratio is 1 and the scale 100.
 */
const attack = ({ id, called, says, kind, from = 1, drawn, ups, ...values }: Attack): SurviveSkillRow => ({
  ...nothing,
  ...values,
  id,
  name: words(called),
  // The effects of its upgrades follow in the same line.
  dec: words(`${says}。`),
  icon: png(`survive_skill_${id}`),
  castType: 1,
  skillKind: kind,
  weight: 100,
  openScene: from,
  scale: Math.round((100 * (values.hitRange ?? drawn)) / drawn),
  ...steps(ups),
});

/**
 * These helpers take the id of the skill as target and keep text and attribute together, so that a
 * description cannot drift from its effect.
 */
const damage = (id: number, value: number): Step => ['伤害提高{0}%', [id, T.Damage, value]];
const one = (id: number): Step => ['数量增加{0}', [id, T.BulletCount, 1]];
const wide = (id: number, value: number): Step => ['范围扩大{0}%', [id, T.HitRange, value]];
/**
 * The value is in percentage points but belongs to the flat attributes below, because it starts at
 * 0.
 */
const fast = (id: number, value: number): Step => ['冷却加快{0}%', [id, T.SkillCdSpeed, value]];
const long = (id: number, value: number): Step => ['持续时间延长{0}%', [id, T.SkillDuration, value]];

/**
 * Skills 116, 111, 121 and 154 must stay available from chapter 1, because firstSkills hands them
 * out at the start.
 */
const attacks: Attack[] = [
  {
    id: 116,
    called: '流火弹',
    says: '向最近的敌人发射火球',
    kind: FIRE,
    atk: 26,
    cd: 620,
    durhitcd: 110,
    duration: 1600,
    hitRange: 24,
    bulletSpeed: 10,
    repelSpeed: 4,
    repelTime: 90,
    specialEffect: 'sp_gc_fireball',
    drawn: 38,
    ups: [damage(116, 30), one(116), fast(116, 25), one(116), damage(116, 40)],
  },
  {
    id: 105,
    called: '环身火轮',
    says: '火轮绕身飞旋，灼伤碰到的敌人',
    kind: FIRE,
    atk: 15,
    cd: 5000,
    durhitcd: 350,
    bulletCount: 2,
    hitRange: 32,
    bulletSpeed: 7,
    repelSpeed: 3,
    repelTime: 60,
    specialEffect: 'sp_gc_wheel',
    drawn: 50,
    ups: [one(105), damage(105, 30), one(105), wide(105, 25), damage(105, 40)],
  },
  {
    id: 121,
    called: '炽焰吐息',
    says: '朝最近的敌人喷出一串火焰',
    kind: FIRE,
    atk: 15,
    cd: 1100,
    durhitcd: 60,
    duration: 600,
    bulletCount: 8,
    hitRange: 20,
    bulletSpeed: 9,
    repelSpeed: 2,
    repelTime: 60,
    specialEffect: 'sp_gc_flame',
    drawn: 38,
    ups: [
      ['火焰增加{0}团', [121, T.BulletCount, 3]],
      damage(121, 30),
      long(121, 30),
      ['火焰增加{0}团', [121, T.BulletCount, 4]],
      damage(121, 40),
    ],
  },
  {
    id: 111,
    called: '寒冰刺',
    says: '射出冰刺，命中后使敌人变慢',
    kind: ICE,
    atk: 20,
    cd: 1100,
    durhitcd: 150,
    duration: 1500,
    hitRange: 24,
    bulletSpeed: 11,
    specialEffect: 'sp_gc_shard',
    drawn: 40,
    ups: [one(111), damage(111, 30), fast(111, 25), one(111), damage(111, 40)],
  },
  {
    id: 154,
    called: '掌心雷',
    says: '雷光从掌心一路劈向敌人',
    kind: SPARK,
    atk: 26,
    cd: 2200,
    duration: 400,
    durhitcd: 500,
    bulletCount: 4,
    hitRange: 46,
    specialEffect: 'sp_gc_strike',
    drawn: 60,
    layer: 3,
    ups: [damage(154, 30), one(154), fast(154, 25), wide(154, 25), damage(154, 40)],
  },
  {
    id: 115,
    called: '玄冰阵',
    says: '脚下升起冰阵，持续冻伤并减慢周围的敌人',
    kind: ICE,
    from: 2,
    atk: 7,
    cd: 5000,
    duration: 3200,
    durhitcd: 400,
    hitRange: 120,
    specialEffect: 'sp_gc_frost',
    drawn: 108,
    layer: 1,
    ups: [wide(115, 20), damage(115, 35), long(115, 30), wide(115, 20), damage(115, 45)],
  },
  {
    id: 123,
    called: '天降流石',
    says: '燃烧的石头砸向敌群',
    kind: FIRE,
    from: 2,
    atk: 38,
    cd: 2600,
    durhitcd: 180,
    duration: 1600,
    bulletCount: 2,
    hitRange: 72,
    repelSpeed: 5,
    repelTime: 120,
    specialEffect: 'sp_gc_stone',
    drawn: 80,
    layer: 3,
    ups: [one(123), damage(123, 30), wide(123, 20), one(123), damage(123, 40)],
  },
  {
    id: 108,
    called: '雷珠',
    says: '雷珠盘旋而出，最后追向敌人',
    kind: SPARK,
    from: 2,
    atk: 16,
    cd: 3600,
    duration: 6000,
    durhitcd: 400,
    bulletCount: 1,
    hitRange: 26,
    bulletSpeed: 5,
    specialEffect: 'sp_gc_marble',
    drawn: 34,
    ups: [one(108), damage(108, 30), fast(108, 25), one(108), damage(108, 40)],
  },
  {
    id: 114,
    called: '冰莲',
    says: '冰莲在敌人脚下绽放，随即迸裂',
    kind: ICE,
    from: 3,
    atk: 34,
    cd: 2000,
    duration: 1500,
    durhitcd: 200,
    hitRange: 76,
    specialEffect: 'sp_gc_flower',
    drawn: 88,
    layer: 1,
    ups: [one(114), damage(114, 30), wide(114, 20), fast(114, 25), damage(114, 40)],
  },
  {
    id: 119,
    called: '引雷阵',
    says: '在敌人身边布下雷阵，反复电击阵中的敌人',
    kind: SPARK,
    from: 3,
    atk: 13,
    cd: 4200,
    duration: 3000,
    durhitcd: 450,
    hitRange: 96,
    specialEffect: 'sp_gc_array',
    drawn: 108,
    layer: 1,
    ups: [damage(119, 35), one(119), long(119, 30), wide(119, 20), damage(119, 45)],
  },
  {
    id: 151,
    called: '飞雪',
    says: '三片雪花绕身飞出，再折返回来',
    kind: ICE,
    from: 4,
    atk: 18,
    cd: 3000,
    duration: 2600,
    durhitcd: 300,
    hitRange: 38,
    bulletSpeed: 9,
    specialEffect: 'sp_gc_flake',
    drawn: 44,
    ups: [damage(151, 30), fast(151, 25), wide(151, 25), fast(151, 25), damage(151, 40)],
  },
  {
    id: 104,
    called: '青焰外环',
    says: '更远处的一圈青色火轮，反向飞旋',
    kind: FIRE,
    from: 4,
    atk: 18,
    cd: 5000,
    durhitcd: 350,
    bulletCount: 2,
    hitRange: 32,
    bulletSpeed: 8,
    repelSpeed: 5,
    repelTime: 100,
    specialEffect: 'sp_gc_wheel_blue',
    drawn: 50,
    ups: [one(104), damage(104, 30), one(104), wide(104, 25), damage(104, 40)],
  },
  {
    id: 122,
    called: '连珠火',
    says: '更快更密的小火球，追击最近的敌人',
    kind: FIRE,
    from: 5,
    atk: 14,
    cd: 1000,
    durhitcd: 80,
    duration: 1500,
    bulletCount: 3,
    hitRange: 18,
    bulletSpeed: 13,
    specialEffect: 'sp_gc_fireball',
    drawn: 38,
    ups: [one(122), damage(122, 30), one(122), fast(122, 25), damage(122, 40)],
  },
  {
    id: 124,
    called: '天谴',
    says: '雷霆接连劈中最近的敌人',
    kind: SPARK,
    from: 5,
    atk: 30,
    cd: 2400,
    duration: 400,
    durhitcd: 500,
    bulletCount: 2,
    hitRange: 50,
    specialEffect: 'sp_gc_strike',
    drawn: 60,
    layer: 3,
    ups: [one(124), damage(124, 30), fast(124, 25), one(124), damage(124, 40)],
  },
];

/** Skills that only change attributes. Their last upgrade can be repeated. */
const passive = (id: number, called: string, kind: number, from: number, ...ups: Step[]): SurviveSkillRow => ({
  ...nothing,
  id,
  name: words(called),
  dec: words(ups[0][0]),
  icon: png(`survive_skill_${id}`),
  castType: 2,
  skillKind: kind,
  weight: 70,
  openScene: from,
  ...steps(ups),
});

/**
 * The target decides the reach: 134 uses ALL for every skill, while 126 uses FIRE and leaves the
 * other kinds alone. The first step also supplies the description, so a passive needs at least
 * one.
 */
const passives = [
  passive(131, '疾行', BODY, 1, ['移动速度提高{0}%', [ALL, T.MoveSpeed, 10]]),
  passive(132, '强健', BODY, 1, ['最大生命提高{0}%', [ALL, T.MaxHpPer, 20]]),
  passive(133, '引灵', BODY, 1, ['拾取范围扩大{0}%', [ALL, T.PickDistance, 35]]),
  passive(134, '迅捷', BODY, 2, ['所有技能冷却加快{0}%', [ALL, T.SkillCdSpeed, 10]]),
  passive(135, '会心', BODY, 2, ['所有技能的暴击率提高{0}%', [ALL, T.CriticalHit, 10]]),
  passive(126, '御火', FIRE, 2, ['火系技能伤害提高{0}%', [FIRE, T.LastDamage, 25]]),
  passive(127, '凝冰', ICE, 2, ['冰系技能伤害提高{0}%', [ICE, T.LastDamage, 25]]),
  passive(125, '聚雷', SPARK, 3, ['雷系技能伤害提高{0}%', [SPARK, T.LastDamage, 25]]),
];

/** Skills of enemies, which are never offered to the player. */
const enemySkill = (id: number, values: Partial<SurviveSkillRow>, drawn = 40): SurviveSkillRow => ({
  ...nothing,
  ...values,
  id,
  name: 0,
  dec: 0,
  icon: '',
  castType: values.castType ?? 1,
  skillKind: 100,
  weight: 0,
  openScene: -1,
  scale: Math.round((100 * (values.hitRange ?? drawn)) / drawn),
  upLvAttribute: values.upLvAttribute ?? [[]],
  upLvDec: [0],
});

/**
 * The last argument is the drawn radius, as for attacks: 1009 hits within 16 and is drawn at 38,
 * giving a scale of 42. Skill 10001 has neither radius, so it falls back to 40 / 40 and stays at
 * 100. The monsters below refer to the other ids.
 */
const enemySkills = [
  /** Strength of a wave: each level adds 10 % to the enemies' damage. */
  enemySkill(10001, { castType: 2, upLvAttribute: [[{ id: ALL, attrId: T.Damage, value: 10 }]] }),
  enemySkill(
    1009,
    { atk: 13, cd: 3200, duration: 3500, hitRange: 16, bulletSpeed: 3.6, specialEffect: 'sp_gc_dark' },
    38,
  ),
  enemySkill(
    20001,
    { atk: 9, cd: 4200, duration: 4000, bulletCount: 10, hitRange: 20, bulletSpeed: 3.6, specialEffect: 'sp_gc_thorn' },
    34,
  ),
  enemySkill(
    20002,
    {
      atk: 16,
      cd: 3800,
      durhitcd: 350,
      duration: 2600,
      bulletCount: 3,
      hitRange: 78,
      specialEffect: 'sp_gc_stone',
      layer: 3,
    },
    80,
  ),
  enemySkill(
    20003,
    { atk: 6, cd: 2600, duration: 5000, durhitcd: 600, hitRange: 84, specialEffect: 'sp_gc_puddle', layer: 1 },
    108,
  ),
];

// ---- monsters

const monster = (id: number, row: Partial<SurviveMonsterRow>): SurviveMonsterRow => ({
  id,
  hp: 18,
  moveSp: 2,
  dodge: 0,
  colliderCd: 380,
  followCd: 400,
  atk: 8,
  animaId: 1,
  collisionRadius: 26,
  skillId: [],
  sizeScale: 0.78,
  resId: png(`survive_mon_${id}`),
  icon: png(`survive_mon_${id}`),
  isBoss: 0,
  score: 10,
  ...row,
});

/**
 * Three layers are merged: the defaults of monster, those for bosses, then the row. Health has no
 * boss default, so a row without hp would get the 18 of a common monster. Pictures are numbered
 * from 1, which makes 101 use survive_boss_1_png and requires ids above 100.
 */
const boss = (id: number, row: Partial<SurviveMonsterRow>): SurviveMonsterRow =>
  monster(id, {
    isBoss: 1,
    score: 500,
    animaId: 3,
    sizeScale: 1.1,
    collisionRadius: 62,
    colliderCd: 600,
    followCd: 1200,
    atk: 16,
    moveSp: 3.4,
    resId: png(`survive_boss_${id - 100}`),
    icon: png(`survive_boss_${id - 100}`),
    ...row,
  });

/**
 * Ids 1 to 6 are also positions in the lists inside horde, and 101 to 103 are what bossOf returns.
 * A further monster appears in waves only after those are extended.
 */
const monsters = [
  monster(1, {}),
  monster(2, { hp: 34, moveSp: 1.6, score: 14, atk: 9 }),
  monster(3, { hp: 26, moveSp: 2.9, followCd: 900, score: 16 }),
  monster(4, { hp: 80, moveSp: 1.5, atk: 10, animaId: 2, score: 30, collisionRadius: 30, sizeScale: 0.9 }),
  monster(5, { hp: 30, moveSp: 1.7, score: 24, animaId: 2, skillId: [{ id: 1009, lv: 1 }] }),
  monster(6, { hp: 150, moveSp: 1.1, atk: 14, animaId: 2, score: 45, collisionRadius: 32, sizeScale: 1 }),
  boss(101, { hp: 900, skillId: [{ id: 20001, lv: 1 }] }),
  boss(102, { hp: 1050, moveSp: 3.1, skillId: [{ id: 20003, lv: 1 }] }),
  boss(103, { hp: 1200, moveSp: 3.7, skillId: [{ id: 20002, lv: 1 }] }),
];

// ---- chapters: twelve waves each, with a boss in the middle and at the end

const CHAPTERS = 8;
/**
 * The last wave holds the final boss. Health grows by a fixed gain per wave, so more waves also
 * mean a tougher end.
 */
const WAVES = 12;
/**
 * Compared with the wave number counted from 1, and must be below WAVES for a chapter to have two
 * boss waves.
 */
const MIDDLE = 6;
/**
 * Used in rotation. Since maps, bosses and first skills each repeat after three, chapter 4
 * combines the same ones as chapter 1.
 */
const maps = ['gc_dusk', 'gc_autumn', 'gc_moon'];
/**
 * Chapters 1, 2 and 3 give 101, 102 and 103, then it starts again. The remainder also allows
 * chapter 9, which the middle wave of chapter 8 asks for and which gives 103.
 */
const bossOf = (chapter: number): number => 101 + ((chapter - 1) % 3);

/** This monster's slow projectiles hit only players who do not move. */
const SHOOTER = 5;

/** Monsters of a wave. Their types and number depend on chapter and wave. */
function horde(chapter: number, wave: number): WaveRow['monsters'] {
  // A base amount that is divided below, not the final total. Chapter 1 wave 1 gives 10.4 * 0.8,
  // rounded to 8, and chapter 8 wave 11 gives 44.4 * 1.85, rounded to 82.
  const many = Math.round((7 + wave * 3.4) * (0.8 + 0.15 * (chapter - 1)));
  // Tougher types join with every second chapter and every fourth wave. Chapter 1 starts with
  // types 1 and 2, and chapter 4 has all six from wave 8.
  const kinds = [1, 2, 3, 4, 5, 6].slice(0, Math.min(6, 2 + Math.floor(chapter / 2) + Math.floor(wave / 4)));
  // The remainder keeps both picks inside the list. They can name the same type, as in chapter 1
  // wave 1, where both are type 2 and the wave holds two entries for it.
  const [main, second] = [kinds[wave % kinds.length], kinds[(wave * 2 + 1) % kinds.length]];
  // Indexed by monster id, so the first number only fills position 0. Tough types come in smaller
  // groups: with 8 as base amount, type 2 as main gives 8 * 0.65 * 0.8 = 4.16, rounded up to 5.
  // Rounding up also keeps a group from becoming empty.
  const weight = (id: number): number => [1, 1, 0.8, 0.8, 0.45, 0.4, 0.3][id];
  return [
    { id: main, count: Math.ceil(many * 0.65 * weight(main)) },
    { id: second, count: Math.ceil(many * 0.5 * weight(second)) },
    ...(wave > 1 ? [{ id: SHOOTER, count: 3 }] : []),
  ];
}

/** Easier first chapters: monster health in the first wave, its increase per wave, and the strength of attacks. */
const GENTLE = [
  [0.85, 0.03, 0],
  [1, 0.07, 1],
];

/**
 * Takes the chapter counted from 1. It is passed directly to flatMap, which also supplies an
 * index, so a second parameter here would receive that index.
 */
const wavesOf = (sceneID: number): WaveRow[] =>
  Array.from({ length: WAVES }, (_, i) => {
    // Rows and horde count waves from 1, while the growth below uses i, so the first wave has
    // exactly the starting health.
    const wave = i + 1;
    // A number because the row stores it that way. It also shortens the interval and reduces the
    // horde to its main type beside the boss.
    const isBoss = wave === MIDDLE || wave === WAVES ? 1 : 0;
    // GENTLE covers chapters 1 and 2. Beyond it the lookup gives undefined and the formula takes
    // over: chapter 3 starts at 1.65 with attack 6, chapter 8 at 3.65 with attack 21.
    const [start, gain, attack] = GENTLE[sceneID - 1] ?? [0.45 + 0.4 * sceneID, 0.12, 3 * (sceneID - 1)];
    // The middle boss is the final boss of the next chapter, at half health. The ratio belongs to
    // the row, so the monsters beside it are halved too. In chapter 1, hpRatio is 85 in wave 1, 50
    // in wave 6 and 118 in wave 12. Attack strength stays 0 throughout that chapter and grows by a
    // third per wave in later ones.
    return {
      sceneID,
      wave,
      isBoss,
      waveInterval: isBoss ? 1000 : 12_000,
      surplusNum: -1,
      monsters: isBoss
        ? [
            { id: wave === WAVES ? bossOf(sceneID) : bossOf(sceneID + 1), count: 1 },
            ...horde(sceneID, wave).slice(0, 1),
          ]
        : horde(sceneID, wave),
      hpRatio: Math.round((isBoss && wave === MIDDLE ? 0.5 : 1) * (start + gain * i) * 100),
      attackRatio: Math.round(attack + (sceneID > 1 ? i / 3 : 0)),
    };
  });

/**
 * Shared by the wave table and the reward table, so both cover the same chapters. It yields 8 * 12
 * = 96 wave rows.
 */
const chapters = Array.from({ length: CHAPTERS }, (_, i) => i + 1);

// ---- other settings

const percent = [T.Damage, T.MoveSpeed, T.HitRange, T.SkillDuration, T.BulletMoveSpeed, T.PickDistance, T.MaxHealth];
/**
 * Attributes that start at 0 belong here, because a percentage of 0 would stay 0. An attribute in
 * neither list gets no row in SurviveAttributeConfig, and one in both would take the type from
 * this list.
 */
const flat = [
  T.BulletCount,
  T.AnimaDrop,
  T.CriticalHit,
  T.CriticalHitDamage,
  T.Dodge,
  T.DamageReduction,
  T.LastDamage,
  T.FloatingDamage,
  T.MaxHpPer,
  T.SkillCdSpeed,
  T.SkillPenetrate,
];

/** Initial attributes of the player. Attributes of 0 are included because skills raise them. */
const iniAttr = [
  [T.MaxHealth, 180],
  [T.MoveSpeed, 5],
  [T.PickDistance, 85],
  [T.FloatingDamage, 0],
  [T.MaxHpPer, 0],
  [T.SkillCdSpeed, 0],
  [T.CriticalHit, 0],
  [T.CriticalHitDamage, 0],
  [T.LastDamage, 0],
  [T.AnimaDrop, 0],
  [T.SkillPenetrate, 0],
  [T.DamageReduction, 0],
  [T.Dodge, 0],
].map(([id, value]) => ({ id, value }));

/** The first choice always contains attacks with a long range, so that a player who only flees can defeat a boss. */
const firstSkills = [
  [116, 111, 121],
  [111, 154, 121],
  [116, 111, 154],
];

/**
 * The experience needed rises faster with each level: 6, 10 and 14 for the first three, and 1924
 * for the last.
 */
const LEVELS = 60;

/**
 * Attacks, passives and enemy skills share one table, so an id must be unique across all three
 * lists. Tables made with byId rely on the ids written in their rows, while those made with
 * numbered depend on the order of the list. Rewards follow the chapter number: chapter 1 gives 50
 * jade and 4000 gold, chapter 8 gives 120 and 32000.
 */
export const tables = joined({
  SurviveSkillConfig: byId([...attacks.map(attack), ...passives, ...enemySkills]),
  SurviveMonsterConfig: byId(monsters),
  SurviveChapterConfig: numbered(chapters.flatMap(wavesOf)),
  SurviveRepeatRewardConfig: numbered(
    chapters.map((sceneID) => ({
      sceneID,
      iniSkill: firstSkills[(sceneID - 1) % firstSkills.length],
      map: maps[(sceneID - 1) % maps.length],
      // About half of all points in the first chapter, 59 % in the last one. Survivors leave many monsters behind there.
      passScore: 2500 + 500 * (sceneID - 1),
      rewards: stacks({ [Item.Jade]: 40 + 10 * sceneID, [Item.Gold]: 4000 * sceneID }),
      rebornCost: stacks({ 137: 1 }),
    })),
  ),
  SurviveLevelConfig: numbered(
    Array.from({ length: LEVELS }, (_, i) => ({ exp: Math.round(6 + 3 * i + 0.5 * i * i) })),
  ),
  SurviveRoleConfig: byId([
    { id: 1, name: words('阿青'), res: 'hero', icon: png('head_survivor_1') },
    { id: 2, name: words('小满'), res: 'heroine', icon: png('head_survivor_2') },
    { id: 3, name: words('白先生'), res: 'scholar', icon: png('head_survivor_3') },
  ]),
  SurviveAnimaConfig: numbered([
    { res: png('survive_drop_1'), magicValue: 3 },
    { res: png('survive_drop_2'), magicValue: 8 },
    { res: png('survive_drop_3'), magicValue: 40 },
  ]),
  SurviveAttributeConfig: Object.fromEntries([
    ...percent.map((id) => [id, { type: 2 }]),
    ...flat.map((id) => [id, { type: 1 }]),
  ]),
  SurviveBaseConfig: { iniDelay: 1000, iniAttr, dailyRewards: stacks({ [Item.Gold]: 6000 }) },
});
