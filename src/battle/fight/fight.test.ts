/*
 * Plays recorded fights on a simulated clock and checks what the fighters, windows, numbers and
 * sounds have become. `recordOf` wraps events into a record for two fighters, and `watch` starts
 * it and advances the frames until the fight ends or its limit is reached. The stage and the raid
 * manager are shared by the tests, so a fight left running is still there when the next test
 * starts one. Tests that need a clean end call `GameMap.onExitBattle` themselves.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { tables } from '../../../content/battle/tables';
import { skillRule } from '../../../sandbox/fights/skills';
import { GameModules } from '../../core/modules/GameModules';
import { RandomSure } from '../../core/random/SeededRandom';
import { SystemSetting } from '../../core/util/SystemSetting';
import { frame, Group, ProgressBar } from '../../engine';
import * as features from '../../features';
import { OpenBoxConst } from '../../launcher/app/OpenBoxConst';
import { startUi } from '../../ui/testStage';
import { GameMap } from '../map/GameMap';
import { BattleTurnDataParse } from '../record/BattleTurnDataParse';
import { fightOut } from '../record/rounds';
import { Attr, type EventRecord, EventType, type FightRecord, HitKind } from '../record/types';
import { BattleLayerName, BattleView } from '../show/BattleView';
import { BloodView } from '../show/BloodView';
import type { BUseSkillAction } from './actions/BUseSkillAction';
import type { BattleRaid } from './BattleRaid';
import { Fighter } from './Fighter';
import { FightType, kindOfFight } from './fightKinds';
import { BattleWin } from './windows/BattleWin';

let stage: ReturnType<typeof startUi>;
beforeAll(() => {
  stage = startUi(features, tables);
  // Ties the raid manager to the frame clock, so that `frame.advance` moves the fights on without
  // real time passing.
  frame.start(GameModules.RaidMgr.UpdateTime, GameModules.RaidMgr);
});
// Runs before each test because `vi.restoreAllMocks` in some of them also removes these console
// mocks.
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  SystemSetting.settingData.battleSpeed = 3;
});

/**
 * The 400 health is repeated as `maxHp` in `recordOf` and as a plain number in the expectations,
 * so these places must change together.
 */
const attrs = { [Attr.Hp]: 400, [Attr.Attack]: 40, [Attr.Defence]: 6 };

/**
 * Returns rolls as fractions in steps of 1/10,000. Equal seeds give equal sequences, which lets a
 * failing fight be repeated.
 */
function dice(seed: number): () => number {
  const random = new RandomSure();
  random.setSeed(seed);
  return () => random.random(0, 10_000) / 10_000;
}

const contenders = [
  { pos: 1, attrs, skills: [5010, 5013].map((id) => skillRule(id)) },
  { pos: -1, attrs, skills: [2001, 2002].map((id) => skillRule(id)) },
];

/**
 * Each side has one main fighter, at 1 or -1, and one part at 10,100 or -10,100. Both sides share
 * the same `attrs` object.
 */
const recordOf = (events: EventRecord[]): FightRecord => ({
  type: 1,
  win: 1,
  entitys: [1, -1].map((pos) => ({ pos, id: 2001, type: 2, maxHp: 400, vars: attrs, parts: { [pos * 10_100]: 2002 } })),
  events,
});

/** Plays a fight to its end. Returns how often it has ended. */
function watch(record: FightRecord, most = 150): { ends: number; raid: BattleRaid } {
  // Up to `most` advances of 1000 are made, fewer if the fight ends. The extra 400 afterwards give
  // a wrong second end the chance to be counted. A small `most` returns while the fight may still
  // be running, so that a test can work on its fighters.
  let ends = 0;
  const raid = GameModules.RaidModel.doBattleAction(record, () => ends++);
  for (let second = 0; second < most && !ends; second++) frame.advance(1000, 40);
  frame.advance(400, 40);
  return { ends, raid };
}

test('healing and damage to the own side do not count as damage', () => {
  const { raid } = watch(recordOf([{ typ: EventType.Round, i: 1, es: [] }]), 1);
  // Only the first and the fourth row hurt the other side, so -50 and -20 remain. The third comes
  // from a part of side 1 and hits its own main fighter, and the positive ones are healing.
  for (const [caster, target, change] of [
    [1, -1, -50],
    [1, 1, 30],
    [10_100, 1, -5],
    [-1, 1, -20],
    [-1, -1, 20],
  ])
    raid.damegeRecord(caster, target, change);
  expect([raid.selfDamage, raid.enemyDamage]).toEqual([-50, -20]);
  GameMap.onExitBattle();
});

test('a fighter hit as its fight is left is not red in the next one', () => {
  const record = recordOf([{ typ: EventType.Round, i: 1, es: [] }]);
  const left = watch(record, 1).raid.fighter(1)!;
  left.flash(0xb44a3b, 9);
  // Leaves after only 80, while the flash should still be colouring the fighter.
  frame.advance(80, 40);
  GameMap.onExitBattle();
  const { raid } = watch(record, 1);
  // Checks the main fighters and their parts. Comparing sets demands that all four have the same
  // tint, 0xffffff, which leaves the colours of a picture unchanged.
  const tints = [1, -1, 10_100, -10_100].map((pos) => (raid.fighter(pos) as unknown as { body: Group }).body.tint);
  GameMap.onExitBattle();
  expect(new Set(tints)).toEqual(new Set([0xffffff]));
});

test('equal seeds produce equal fights, and the recorded damage adds up', () => {
  const [one, two] = [7, 7].map((seed) => fightOut(contenders[0], contenders[1], dice(seed)));
  expect(one).toEqual(two);
  const lost = { '1': 0, '-1': 0 };
  // Walks through nested events too, since hits and effects can hang below other events. A loss of
  // -50 adds 50 to the target's sum, and healing of 30 takes 30 off it.
  const add = (event: EventRecord): void => {
    const hp = event.vs?.[Attr.Hp] ?? 0;
    if (event.t) lost[String(event.t) as '1'] -= hp;
    for (const child of event.es?.flat() ?? []) add(child);
  };
  one.events.forEach(add);
  // The keys are crossed because `damage` is kept by the side that deals it and `lost` by the side
  // that suffers it.
  expect(one.damage).toEqual({ '1': lost['-1'], '-1': lost['1'] });
  expect(one.win).toBe(lost['-1'] >= 400 && lost['1'] < 400);
});

test('a fight ends once, with the recorded health', () => {
  const { events, damage } = fightOut(contenders[0], contenders[1], dice(3));
  const { ends, raid } = watch(recordOf(events));
  expect(ends).toBe(1);
  // Crossed as above: the damage dealt by side 1 is missing from the fighter at -1.
  expect(raid.fighter(-1)!.mAI.values[Attr.Hp]).toBe(400 - damage['1']);
  expect(raid.fighter(1)!.mAI.values[Attr.Hp]).toBe(400 - damage['-1']);
  GameMap.onExitBattle();
  expect([GameModules.RaidMgr.mBattleRaid, GameModules.ViewManager.isShow(BattleWin)]).toEqual([undefined, false]);
});

test('a fight that replaces another one closes its window, whatever their kinds', () => {
  // The values of a numeric enum also contain its names, which the filter drops.
  const types = Object.values(FightType).filter((type) => typeof type === 'number');
  const stageOf = (type: FightType): string => [kindOfFight(type).raid, kindOfFight(type).window].join();
  // The map keeps one type for each combination of raid and window class, the last one found. This
  // avoids playing pairs that would use the same classes.
  const kinds = [...new Map(types.map((type) => [stageOf(type), type])).values()].filter(
    (type) => type !== FightType.Demo,
  );
  const start = (type: FightType) => {
    GameModules.RaidModel.doBattleAction({ ...recordOf([{ typ: EventType.Round, i: 1, es: [] }]), type }, () => {});
    frame.advance(80, 40);
  };
  // Tries each ordered pair, including a kind followed by itself. A pair is reported if the second
  // window is not shown, or if the first window or any other open one is left after the exit.
  const left = kinds.flatMap((first) =>
    kinds.flatMap((second) => {
      start(first);
      const window = GameModules.RaidMgr.mBattleRaid!.battleWin!;
      start(second);
      const isShown = !!GameModules.RaidMgr.mBattleRaid?.battleWin?.parent;
      GameMap.onExitBattle();
      const stays = window.parent || GameModules.ViewManager.currOpenNumByLayer();
      return isShown && !stays ? [] : [`${first} → ${second}`];
    }),
  );
  // Without enough kinds the list of failures would be empty for lack of pairs, and the test would
  // pass without checking anything.
  expect(kinds.length).toBeGreaterThan(5);
  expect(left).toEqual([]);
});

test('the result of a fight that was interrupted by another one waits until the player is free', () => {
  const results: unknown[][] = [];
  const record = recordOf([{ typ: EventType.Round, i: 1, es: [] }]);
  // The second fight starts after 80, before the first can report. The result must still be held
  // back after 2000 more, and arrive exactly once after the exit.
  GameModules.RaidModel.showCountedFight(record, (...result) => results.push(result));
  frame.advance(80, 40);
  GameModules.RaidModel.doBattleAction(record, () => {});
  frame.advance(2000, 40);
  expect(results).toEqual([]);
  GameMap.onExitBattle();
  frame.advance(1000, 40);
  expect(results).toEqual([[true, true]]);
});

test('a dodged attack causes no damage', () => {
  // The record carries a loss of 50 on purpose: the dodge must win over it.
  const blow = { typ: EventType.ChangeHp, c: 1, t: -1, as: [HitKind.Dodge], vs: { [Attr.Hp]: -50 } };
  const { raid } = watch(recordOf([{ typ: EventType.Round, i: 1, es: [[blow]] }]));
  expect(raid.fighter(-1)!.mAI.values[Attr.Hp]).toBe(400);
});

test('the damage of one kind in an attack is shown as one number', () => {
  const by = (value: number, id: number): EventRecord => ({
    typ: EventType.ChangeVar,
    i: id,
    c: 1,
    t: -1,
    vs: { [Attr.Hp]: value },
  });
  // Losses with id 7 are added up although other entries stand between them: 10 + 20 + 40 = 70. Id
  // 8 keeps its own number, and the healing of 5 is not set off against the losses. Health still
  // changes by the full sum: 50 + 70 + 30 - 5 = 145.
  const parts = [by(-10, 7), by(-20, 7), by(-30, 8), by(5, 7), by(-40, 7)];
  const blow = { typ: EventType.ChangeHp, c: 1, t: -1, as: [HitKind.Normal], vs: { [Attr.Hp]: -50 }, es: [parts] };
  const shown = vi.spyOn(BloodView.prototype, 'ShowBuffHp');
  const { raid } = watch(recordOf([{ typ: EventType.Round, i: 1, es: [[blow]] }]));
  expect(shown.mock.calls.map(([, value]) => value)).toEqual([-70, -30, 5]);
  expect(raid.fighter(-1)!.mAI.values[Attr.Hp]).toBe(400 - 145);
});

test('each stack of a buff plays its effects, but the lasting ones are shown only once', () => {
  const buff = { id: 3001, group: 1, type: 100, hitEffs: ['sp_skill_eye'], lastEffs: ['sp_skill_buff_burn'] };
  // Replaces only the effect table and copies the rest of the configuration. It must stand before
  // the fight starts, and `restoreAllMocks` takes it back at the end.
  vi.spyOn(GameModules, 'Config', 'get').mockReturnValue({ ...GameModules.Config, SkillEffectConfig: { 3001: buff } });
  const { raid } = watch(recordOf([{ typ: EventType.Round, i: 1, es: [] }]), 1);
  const fighter = raid.fighter(1)!;
  const [once, lasting] = [vi.spyOn(fighter, 'playEffect'), vi.spyOn(fighter.buffs, 'addLasting')];
  // The count rises from 1 to 3 for the same buff, so there are three single effects, but only the
  // first call may add the lasting one.
  for (const count of [1, 2, 3]) fighter.mAI.AddBuff(3001, true, count);
  expect([once.mock.calls.length, lasting.mock.calls.length]).toEqual([3, 1]);
  vi.restoreAllMocks();
});

test('an attack is critical because of its own hit, not because of a following combo', () => {
  // `next` hangs below the blow, which is where a combo follows in these records. A search through
  // the whole tree would therefore meet the blows of both casts.
  const cast = (kind: HitKind, ...next: EventRecord[]): EventRecord => {
    const blow = { typ: EventType.ChangeHp, c: 1, t: -1, as: [kind], vs: { [Attr.Hp]: -9 }, es: [next] };
    return { typ: EventType.UseSkill, i: 2001, c: 1, es: [[{ typ: EventType.SkillBehavior, c: 1, es: [[blow]] }]] };
  };
  const [plain, combo] = [HitKind.Normal, HitKind.Critical].map((kind) => cast(kind));
  // A normal blow followed by a critical combo, a critical blow followed by a normal combo, and a
  // normal blow alone.
  const casts = [cast(HitKind.Normal, combo), cast(HitKind.Critical, plain), plain];
  const turns = BattleTurnDataParse.Parse(recordOf(casts)) as BUseSkillAction[];
  expect(turns.map(({ isCrit }) => isCrit)).toEqual([false, true, false]);
});

test('a fight loads the sounds of its hits when it begins, because the first one would be late', () => {
  const load = vi.spyOn(GameModules.SoundManager!, 'LoadEffectAsyncWithSceneId');
  // The record has no events, so the sound can only have been requested by the start of the fight
  // and not by a hit.
  watch(recordOf([]), 1);
  expect(load.mock.calls.flatMap(([scene]) => OpenBoxConst.LoadSoundNew[scene])).toContain('effect_hit_bite_mp3');
  load.mockRestore();
});

test('a fighter shouts once in each critical cast', () => {
  // The fighters get a shout only through this mocked person and the row for id 2001, the id that
  // `recordOf` gives them.
  vi.spyOn(Fighter.prototype, 'isPerson', 'get').mockReturnValue(true);
  const RoleGenderConfig = { 2001: { 0: { critSoundEff: 'shout_mp3' } } };
  Object.assign(GameModules.Config, { RoleGenderConfig });
  const play = vi.spyOn(GameModules.SoundManager!, 'PlayEffect').mockReturnValue(null as never);
  const blow = { typ: EventType.ChangeHp, c: 1, t: -1, as: [HitKind.Critical], vs: { [Attr.Hp]: -9 } };
  const attack = { typ: EventType.SkillBehavior, c: 1, es: [[blow]] };
  // Two critical attacks in each of two casts make four critical hits, but only two shouts are
  // expected.
  const cast = { typ: EventType.UseSkill, i: 2001, c: 1, es: [[attack], [attack]] };
  watch(recordOf([{ typ: EventType.Round, i: 1, es: [[cast], [cast]] }]));
  expect(play.mock.calls.filter(([name]) => name === 'shout_mp3')).toHaveLength(2);
  vi.restoreAllMocks();
});

test('the icons of buffs do not cover the name below them', () => {
  const { raid } = watch(recordOf([{ typ: EventType.Round, i: 1, es: [] }]), 1);
  const fighter = raid.fighter(1)!;
  const name = fighter.getNamePart();
  name.text = '无名修士';
  fighter.buffs.addIcon(1, 'buff_burn_png', 1);
  frame.advance(100, 40);
  const icon = fighter.buffs.icons.getChildAt(0) as Group;
  // The comparison takes `icons.y` as the middle of the icons and `name.y` as the lower edge of
  // the name. Since y grows downwards, the lower edge of the icons must not exceed the upper edge
  // of the name.
  const half = icon.getChildAt(0)!.height / 2;
  expect(fighter.buffs.icons.y + half).toBeLessThanOrEqual(name.y - name.height * name.scaleY);
});

test('a fighter who was thrown off the field stands on it again when he is revived', () => {
  const { raid } = watch(recordOf([{ typ: EventType.Round, i: 1, es: [] }]), 1);
  const [thrown, other] = [raid.fighter(1)!, raid.fighter(-1)!];
  thrown.mAI.ChangeEnergy(50);
  // Takes exactly the full 400, so the fighter has no health left before he dies and is thrown.
  thrown.mAI.Hurt({ value: -400, wuxing: [], type: HitKind.Critical }, other);
  thrown.mAI.die();
  thrown.flyAnim(true, () => {});
  // Gives the flight time to finish. The revival then has to undo its final state: the shifted
  // model, the hidden bars and the place on the stage.
  frame.advance(2000, 40);
  const bars = () => thrown.children.filter((child) => child instanceof ProgressBar && child.visible).length;
  expect(bars()).toBe(0);
  thrown.mAI.Relive(100);
  expect([thrown.m_Model!.x, bars()]).toEqual([0, 2]);
  expect([thrown.parent === other.parent, thrown.visible, thrown.x, thrown.y]).toEqual([
    true,
    true,
    thrown.home.x,
    thrown.home.y,
  ]);
});

test('a boss that is hit on without health is defeated only once, and new bars show their own value at once', () => {
  const { raid } = watch(recordOf([{ typ: EventType.Round, i: 1, es: [] }]), 1);
  const [hero, boss] = [raid.fighter(1)!, raid.fighter(-1)!];
  const linger = vi.spyOn(raid, 'linger');
  // After three hits of 150 the 400 health are used up, and the fourth strikes a boss without any.
  // `linger` counts the defeats, so it may be called only once.
  for (let hits = 0; hits < 4; hits++) {
    boss.mAI.Hurt({ value: -150, wuxing: [], type: HitKind.Normal }, hero);
    frame.advance(1000, 40);
  }
  expect([linger.mock.calls.length, boss.m_Model!.x]).toEqual([1, 0]);
  const energyBar = () => hero.children.filter((child) => child instanceof ProgressBar)[2] as ProgressBar;
  hero.mAI.ChangeEnergy(80);
  // Initialises the same fighter again after his energy stood at 80. The bar must then show 20 at
  // once; an `animationValue` other than 20 would mean that it still moves from an older value.
  hero.Init(raid, hero.m_Info);
  hero.mAI.ChangeEnergy(20);
  expect([energyBar().value, energyBar().animationValue]).toEqual([20, 20]);
});

test('split damage numbers keep their larger size', () => {
  const { raid } = watch(recordOf([{ typ: EventType.Round, i: 1, es: [] }]), 1);
  frame.advance(3000, 40);
  const { blood } = raid;
  // Relies on the order of the children: the third one holds the numbers, with the critical one
  // first because it is shown first.
  const sizes = () => (blood!.children[2] as Group).children.map(({ scaleY }) => scaleY);
  blood!.ShowSkillChangeBlood(raid.fighter(1)!, HitKind.Critical, -5);
  blood!.ShowLieBianHp(raid.fighter(-1)!, Attr.EnergyDamage, -5);
  // Measures three times while the numbers are animated, because the ratio of 1.4 has to hold
  // during the movement and not just at its start.
  for (let i = 0; i < 3; i++) {
    frame.advance(60, 20);
    const [usual, larger] = sizes();
    expect(larger / usual).toBeCloseTo(1.4);
  }
});

test('a fight with a damaged record still ends once', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Wrong types, empty containers, and numbers that are out of range or not numbers at all.
  const junk = [undefined, null, -1, 0, 99, 1e9, 'x', [], [[]], {}, [null], [{}], Number.NaN, true];
  const ends: Record<number, number> = {};
  // Set the environment variable `FIGHTS` to 5000 for a longer test.
  for (let seed = 1; seed <= Number(process.env.FIGHTS ?? 100); seed++) {
    const roll = dice(seed);
    // The remainder keeps the index inside the list: a roll of exactly 1 would otherwise point one
    // past its end.
    const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length) % list.length];
    // Copied because the damage below would otherwise reach the shared `attrs` and spoil the later
    // fights. Four events keep each one short.
    const record = structuredClone(recordOf(fightOut(contenders[0], contenders[1], roll).events.slice(0, 4)));
    const places: [holder: Record<string, unknown>, key: string][] = [];
    // Collects each key at any depth together with its holder, so that whole branches can be
    // replaced as well as single values.
    const gather = (holder: object): void => {
      for (const [key, value] of Object.entries(holder)) {
        places.push([holder as Record<string, unknown>, key]);
        if (typeof value === 'object' && value) gather(value);
      }
    };
    gather(record);
    // Makes one to six changes: seed 6 gives 1, seed 5 gives 6.
    for (let i = 0; i < 1 + (seed % 6); i++) {
      const [holder, key] = pick(places);
      holder[key] = pick(junk);
    }
    // Kept by seed, so that a failure names the fights that did not end exactly once.
    ends[seed] = watch(record).ends;
    GameMap.onExitBattle();
  }
  expect(Object.entries(ends).filter(([, count]) => count !== 1)).toEqual([]);
});

test('an elf or a bloodline leaves after its attack, even if a buff or a hit interrupts the animation', () => {
  const [ELF, BLOODLINE] = [10_901, 10_700];
  // Both events strike the main fighter in the middle of his helper's attack: one removes a buff
  // from him, the other hurts him.
  const endsBuff = { typ: EventType.RemoveBuff, i: 3001, c: 1, t: 1, as: [0] };
  const isHit = { typ: EventType.ChangeHp, c: -1, t: 1, as: [HitKind.Normal], vs: { [Attr.Hp]: -1 } };
  for (const [position, event] of [ELF, BLOODLINE].flatMap((id) =>
    [endsBuff, isHit].map((event) => [id, event] as const),
  )) {
    const blow = {
      typ: EventType.ChangeHp,
      c: position,
      t: -1,
      as: [HitKind.Normal],
      vs: { [Attr.Hp]: -9 },
      es: [[event]],
    };
    const attack = { typ: EventType.SkillBehavior, c: position, es: [[blow]] };
    const cast = { typ: EventType.UseSkill, i: 2001, c: position, es: [[attack]] };
    // Nine more groups follow the cast, so the round goes on while the helper is supposed to
    // leave.
    const record = recordOf([{ typ: EventType.Round, i: 1, es: [[cast], ...Array(9).fill([endsBuff])] }]);
    // Replaces the usual part, so that the helper under test is the only one.
    record.entitys[0].parts = { [position]: 2002 };
    // With a limit of 0 only the closing 400 pass, and the loop below can watch the attack frame
    // by frame.
    const { raid } = watch(record, 0);
    const { elf } = raid.fighter(1)!;
    const seen: boolean[] = [];
    for (let i = 0; i < 50; i++) {
      frame.advance(40, 40);
      // An elf is shown through the main fighter, while a bloodline is a fighter with its own
      // position.
      seen.push(position === ELF ? elf.isShown : raid.fighter(position)!.visible);
    }
    // It must have been visible at some time and be gone at the last look. Without the first
    // condition, a helper that never appeared would pass.
    expect([seen.includes(true), seen.at(-1)], `${position} ${event.typ}`).toEqual([true, false]);
    GameMap.onExitBattle();
  }
});

test('a skill darkens the whole screen, also if all fighters stand on one side', () => {
  const view = (stage.children[0] as Group).addChild(new BattleView(''));
  // A single small figure near the left edge: a dark area measured by the fighters would not reach
  // the other side.
  const fighter = Object.assign(new Group(), { x: 100, y: 700, width: 80, height: 120 });
  view.AddDisplayObject(fighter, BattleLayerName.entityLayer);
  view.darken(fighter);
  frame.advance(400, 40);
  // The dark area is expected as the first child, behind the raised fighter. Its corners are
  // compared in global coordinates because the view may be shifted or scaled on the stage.
  const [dark] = view.entityLayer.children;
  const [from, to] = [dark.localToGlobal(0, 0), dark.localToGlobal(dark.width, dark.height)];
  expect([from.x <= 0, from.y <= 0, to.x >= stage.stageWidth, to.y >= stage.stageHeight]).toEqual(Array(4).fill(true));
  view.Clear();
});
