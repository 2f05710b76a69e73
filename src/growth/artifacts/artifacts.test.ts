/*
 * Runs the artifact feature against a simulated client and server that share one process. Requests
 * leave through the client's model or through taps in its windows, `playing.pass` lets time run
 * until the reply is in, and the client's state is then compared with the server's record in
 * `playing.me`. The calculation rules are first checked alone, with a small hand-made table in
 * place of the real configuration. The other tests use one player who is carried over from test to
 * test, so artifacts and plans accumulate and the order matters: the upgrade test, for example,
 * counts exactly three artifacts at its end.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { forge } from '../../../sandbox/artifacts';
import { powerOf } from '../../../sandbox/core/strength';
import { hitterSide, playerSide } from '../../../sandbox/fights/contenders';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Pos } from '../../battle/record/positions';
import { BuffStateKind } from '../../battle/record/types';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { SeededRandom } from '../../core/random/SeededRandom';
import { type ArrayCollection, frame, TouchEvent } from '../../engine';
import { CostTipsView, WarnWin } from '../../ui/popups';
import type { AttrRowData } from '../../ui/popups/attributes/ShowTotalAttrView';
import { tap } from '../../ui/testStage';
import type { GrowthTile } from '../../ui/tiles';
import { ArtifactDecompose } from './ArtifactDecompose';
import type { ArtifactForgePanel } from './ArtifactForgePanel';
import { ArtifactMainWin } from './ArtifactMainWin';
import type { ArtifactUpgradePanel } from './ArtifactUpgradePanel';
import { ArtifactShowComp } from './cells';
import { canForge, forgeChances, levelMax, quenchCost } from './growing';
import { OtherPlayerArtifactDetailPanel } from './OtherPlayerArtifactDetailPanel';
import { type Artifact, type ArtifactTables, attributeLines, attributesOf } from './rules';
import { ArtifactSelect, type ArtifactSelectItem } from './selection';

const [SWORD, BEST] = [16_411, 16_711];
let playing: Playing;
// Runs once for the whole suite. Level and materials are granted here, in amounts large enough
// that later upgrades, forgings and quenchings need no further gifts.
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 40');
  await playing.pass(2);
  for (const item of [52, 53, 54, 191, 193, 197]) await playing.gm(`give ${item} 100000`);
});
// Clears only simulated network trouble and open windows. What the player owns and wears stays, so
// a test that alters the server's record directly has to put it back.
beforeEach(() => {
  playing.server.trouble = {};
  GameModules.ViewManager.closeAll();
});

/**
 * Both are functions because the game only starts in `beforeAll`, and because the equipped
 * artifact changes during a test. A stored result could describe the artifact worn earlier.
 */
const model = () => GameModules.ArtifactModel;
const main = () => model().getMainArtifactData()!;

/** Checks that client and server have the same artifacts and power. */
function agree(when: string): void {
  const { artifacts } = playing.me.artifacts;
  const { artifactMap, equipMap } = model().artifactInfo!;
  // The client keeps its artifacts in groups and the server in one list, so their orders can
  // differ. Both are sorted by uid before comparison, the server's as a copy because `sort` would
  // reorder its own array.
  const byUid = (a: Artifact, b: Artifact) => a.uid - b.uid;
  expect(Object.values(artifactMap).flat().sort(byUid), when).toEqual([...artifacts].sort(byUid));
  // Compares with the first plan only, so `agree` may be called only while that plan is active.
  expect(equipMap, when).toEqual(playing.me.equip.choices[0].artifact);
  expect(model().getArtifactMaxLevel(), when).toBe(playing.me.artifacts.maxLevel);
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

/** Gives the player an upgraded artifact and equips it. */
async function wearGrown(words: string): Promise<Artifact> {
  // The words are an artifact id followed by optional values, the first of which is the level. The
  // new artifact is found as the last in the server's list, so nothing else may be added between
  // the command and that lookup.
  await playing.gm(`artifact ${words}`);
  await playing.pass(0.5);
  const { uid } = playing.me.artifacts.artifacts.at(-1)!;
  model().sendArtifactEquip(uid);
  await playing.pass(0.5);
  return main();
}

const attribute = (type: number, value: number, level = 1) => ({ type, value, level });
/**
 * Level 1, never forged, never quenched. Tests spread it and override single fields; the copies
 * still share `attr` and `extraAttrs`, so these must be replaced as a whole and not changed in
 * place.
 */
const plain: Artifact = {
  uid: 1,
  id: 1,
  attr: attribute(105, 50),
  extraAttrs: [{ type: 1, value: 10 }],
  count: 0,
  forgeTime: 0,
  forgeName: '',
  skillGroup: 0,
  skillLv: 0,
  lock: 0,
  quenchLv: 0,
  element: 0,
  eSkillGroup: 0,
  refreshCache: null,
  auctionLimit: 0,
};

describe('rules', () => {
  const base = {
    quenchQuality: 6,
    skillLvLimit: { 7: [2, 6] },
    quenchMatchAttrs: { 5: 300 },
    forgeCountMax: 2,
    forgeLevel: 3,
  };
  // Just enough rows for one artifact of quality 7 and type 1. Its main attribute 105 leads to
  // skill group 8, which leads to attribute 12, worth 20 at two stars and 30 at three. Element 2
  // suits element skill group 4. Thirty levels exist, more than either limit of the quench rows,
  // so the limits 10 and 20 come from those rows.
  const tables = {
    ArtifactConfig: { 1: { quality: 7, type: 1 } },
    ArtifactBaseConfig: { ...base, quenchPieceCount: { 11: { id: 99, count: 4 } } },
    ArtifactForgeSkillConfig: { 105: { 7: { 1: { skillGroupId: 8, attr: [1] } } } },
    ArtifactForgeAttrsConfig: { 1: { attrId: 12, value: { 2: 20, 3: 30 } } },
    ArtifactElementSkillConfig: { 4: { 1: { elementType: 2, skillId: 1 } } },
    ArtifactConsumeConfig: { 7: Object.fromEntries(Array.from({ length: 30 }, (_, i) => [i + 1, {}])) },
    ArtifactQuenchConfig: {
      0: { levelmax: 10 },
      1: {
        level: 10,
        levelmax: 20,
        attrs1: { 11: 100 },
        addAttrs1: { 11: 5 },
        consumes: [
          { id: 11, count: 5 },
          { id: 12, count: 2 },
          { id: 13, count: 4 },
        ],
      },
    },
  } as unknown as ArtifactTables;

  // In the quenched cases attribute 11 starts at 100 from level 10 and gains 5 a level: level 14
  // gives 100 + 4 × 5 = 120. Level 40 counts only up to the row's maximum of 20, so it gives 100 +
  // 10 × 5 = 150. The last number counts the inactive lines: one for the bonus of the matching
  // skill and, once quenched, one for the matching element.
  test.each<[string, Partial<Artifact>, Record<number, number>, locked: number]>([
    ['not forged', {}, { 1: 10, 105: 50 }, 1],
    ['forged with the skill of another artifact', { skillGroup: 9, skillLv: 3 }, { 1: 10, 105: 50 }, 1],
    ['forged with its own skill', { skillGroup: 8, skillLv: 3 }, { 1: 10, 105: 50, 12: 30 }, 0],
    [
      'quenched with an unsuitable element',
      { quenchLv: 1, element: 3, eSkillGroup: 4, attr: attribute(105, 50, 14) },
      { 1: 10, 105: 50, 11: 120 },
      2,
    ],
    [
      'quenched with a suitable element, above the maximum value',
      { quenchLv: 1, element: 2, eSkillGroup: 4, attr: attribute(105, 50, 40) },
      { 1: 10, 105: 50, 11: 150, 5: 300 },
      1,
    ],
  ])('attributes of an artifact: %s', (_what, change, gives, locked) => {
    const artifact = { ...plain, ...change };
    // The totals contain active attributes only, while the lines also include the inactive ones,
    // marked with `lock`. Checking both shows that a missing bonus is still listed for the player.
    expect(attributesOf(tables, artifact)).toEqual(gives);
    expect(attributeLines(tables, artifact).filter(({ lock }) => lock)).toHaveLength(locked);
  });

  test('universal pieces replace missing ones; quenching raises the level limit; forging ends by time and attempts', () => {
    const held: Record<number, number> = { 12: 7, 13: 1 };
    // Five pieces of item 11 are needed and none is held, so each becomes four of item 99: 5 × 4 =
    // 20, with 5 reported as replaced. Item 13 is also short, 1 of 4, but has no substitute in the
    // table, so its cost stays 4.
    const { costs, replaced } = quenchCost(tables, plain, (id) => held[id] ?? 0);
    expect([Object.fromEntries(costs.map(({ id, count }) => [id, count])), replaced]).toEqual([
      { 99: 20, 12: 2, 13: 4 },
      5,
    ]);
    expect([0, 1].map((quenchLv) => levelMax(tables, { ...plain, quenchLv }))).toEqual([10, 20]);
    const grown = { ...plain, attr: attribute(105, 50, 3) };
    // The current time is 1000, the required level 3 and the maximum two attempts. A `forgeTime`
    // of 0 means that forging has not begun, which is allowed; 900 has passed and 1001 is still
    // ahead. The last case falls back to level 1, which is too low.
    const cases: Partial<Artifact>[] = [
      {},
      { forgeTime: 900 },
      { forgeTime: 1001 },
      { count: 2 },
      { attr: plain.attr },
    ];
    expect(cases.map((change) => canForge(tables, { ...grown, ...change }, 1000))).toEqual([
      true,
      false,
      true,
      false,
      false,
    ]);
  });
});

// A fixed seed makes the result repeatable. With 100,000 attempts the standard error of a
// percentage is at most about 0.16 points, so a tolerance of 0.6 accepts ordinary scatter but not
// a wrong chance.
test('forging succeeds with the displayed chances', () => {
  const random = new SeededRandom(7);
  const artifact = { ...plain, id: BEST, skillGroup: 11, skillLv: 3 };
  const { star, fit } = forgeChances(GameModules.Config, artifact);
  const times = 100_000;
  const sum = { star: 0, fit: 0 };
  for (let i = 0; i < times; i++) {
    // Every attempt starts from a fresh copy with three stars. Otherwise the gains would build on
    // each other and the chances would no longer be those computed for `artifact`.
    const forged = { ...artifact };
    forge(GameModules.Config, forged, () => random.nextVal());
    sum.star += forged.skillLv - artifact.skillLv;
    if (forged.skillGroup === 1) sum.fit++;
  }
  expect(Math.abs((sum.star / times) * 100 - star)).toBeLessThan(0.6);
  expect(Math.abs((sum.fit / times) * 100 - fit)).toBeLessThan(0.6);
});

test('a first artifact can be upgraded and quenched, and each step uses its materials', async () => {
  const { me, pass } = playing;
  agree('at first');
  // Both slots are filled from the start. Together with the one added below, that makes the three
  // artifacts counted at the end.
  expect([main().id, Object.keys(model().getCurEquipUidMap())]).toEqual([SWORD, ['1', '2']]);
  // With charms the upgrade always succeeds. Level 5 adds an attribute.
  for (let i = 0; i < 4; i++) {
    model().sendArtifactUpgrade(main().uid, 1, () => {});
    await pass(0.4);
  }
  // Four successful upgrades lead from level 1 to level 5.
  expect([main().attr.level, main().extraAttrs.length]).toEqual([5, 3]);
  agree('after four levels');

  const best = await wearGrown(`${BEST} 50`);
  agree('with another one');
  const { uid } = best;
  model().sendArtifactForge(uid);
  // A second tap before the answer has no effect.
  model().sendArtifactForge(uid);
  await pass(0.6);
  // A count of 1 after two requests shows that the second one was dropped. The first attempt also
  // sets the skill and the time at which forging ends.
  expect([main().count, main().skillLv > 0, main().forgeTime > 0]).toEqual([1, true, true]);
  agree('forged');
  GameModules.ViewManager.open(ArtifactMainWin);
  await pass(1);
  expect(GameModules.GuideUtil.isPointingAt(5062, 5051)).toBe(true);
  GameModules.GuideUtil.HideGuideHand();
  GameModules.ViewManager.closeAll();
  expect(playerSide(playing.context()).entity.parts).toMatchObject({ 10301: BEST });

  expect(model().sendArtifactQuench(uid, 4, 0)).toBe(true);
  await pass(0.6);
  // Quenching raises the level limit to 60, so this artifact of level 50 can be upgraded further.
  expect([main().quenchLv, main().element, levelMax(GameModules.Config, main())]).toEqual([1, 4, 60]);
  expect(attributesOf(GameModules.Config, main())[5]).toBe(300);
  agree('quenched');
  const before = main().eSkillGroup;
  model().sendArtifactQuenchRefresh(uid, 0, () => {});
  await pass(0.6);
  // A refresh only stores its result in `refreshCache`, and the current skill group stays in
  // force. Only the confirmation below applies the result and empties the cache.
  expect([main().eSkillGroup, !!main().refreshCache]).toEqual([before, true]);
  model().sendArtifactQuenchRefreshConfirm(uid, () => {});
  await pass(0.6);
  expect(main().refreshCache).toBeNull();
  agree('with another element');
  expect(me.artifacts.artifacts).toHaveLength(3);
});

test('a matching element adds its effect to that of the skill, and neither takes a share of a boss', async () => {
  const { uid } = await wearGrown('16741 50 4 1');
  const own = playing.me.artifacts.artifacts.find((one) => one.uid === uid)!;
  // Changes the server's record directly, since the fight is built from the server's context, and
  // returns the effect of the forged skill followed by that of the element.
  const effects = (element: number, sideOf: typeof playerSide) => {
    // The groups of the main artifacts are numbered by element.
    Object.assign(own, { element, eSkillGroup: 10 + element });
    const { skill } = sideOf(playing.context()).contender.helpers!.find(({ pos }) => pos === Pos.artifact)!;
    return [skill.leaves, skill.alsoLeaves];
  };
  const before = { ...own };
  const stun = { kind: BuffStateKind.Stun, chance: 0.4 };
  expect(effects(3, playerSide)).toMatchObject([stun, { kind: BuffStateKind.Freeze, chance: 0.14 }]);
  expect(effects(4, playerSide)).toMatchObject([stun, { kind: BuffStateKind.Burn, share: 0.03 }]);
  // The same burn that takes a share of 0.03 elsewhere has a share of 0 here, while the stun is
  // unchanged.
  expect(effects(4, hitterSide)).toMatchObject([stun, { kind: BuffStateKind.Burn, share: 0 }]);
  // Restores the element and its skill group. Left as they are, they would make the server differ
  // from the client in each later `agree`.
  Object.assign(own, before);
});

test('a quenched artifact floats without jumps', () => {
  // It has to be on the stage and quenched, or the animation does not start.
  const shown = playing.stage.addChild(new ArtifactShowComp());
  shown.show({ ...plain, id: SWORD, quenchLv: 1 });
  let most = 0;
  // 300 frames of 16 ms are 4800 ms, more than one full loop of about 2666 ms, so the point where
  // the loop starts over is covered too. The fastest step is about 0.38 px, between the two bounds
  // below.
  for (let i = 0; i < 300; i++) {
    const before = shown.picture.verticalCenter;
    frame.advance(16);
    most = Math.max(most, Math.abs(shown.picture.verticalCenter - before));
  }
  shown.removeFromParent();
  expect(most).toBeGreaterThan(0.1);
  expect(most).toBeLessThan(1);
});

test('equipped, locked and planned artifacts cannot be dismantled, whatever the client requests', async () => {
  const { me, pass } = playing;
  // Every plan contains the first artifact from the start.
  const planned = me.equip.choices[1].artifact![1];
  const { uid: worn } = await wearGrown('16411');
  await playing.gm('give 16421 2');
  await pass(0.5);
  // The two artifacts just given are the last in the list. One gets locked, the other stays
  // unprotected as a control.
  const [locked, free] = me.artifacts.artifacts.slice(-2).map(({ uid }) => uid);
  model().sendArtifactLock(locked, 1);
  await pass(0.5);
  for (const uid of [planned, worn, locked]) {
    // Each request pairs the unprotected artifact with a protected one. As the check below expects
    // both to remain, one protected artifact makes the server refuse the whole request instead of
    // skipping that entry.
    model().sendArtifactDecompose([free, uid]);
    await pass(0.5);
  }
  const left = () => me.artifacts.artifacts.map(({ uid }) => uid);
  expect(left()).toEqual(expect.arrayContaining([planned, worn, locked, free]));
  model().sendArtifactDecompose([free]);
  await pass(0.5);
  expect(left()).not.toContain(free);
  agree('after taking one apart');
});

test('dismantling a highly upgraded artifact requires typing a number', async () => {
  const { uid } = await wearGrown('16721 40 3');
  // Equipping a second artifact takes the first one off; while worn, it could not be dismantled.
  await wearGrown('16511 1');
  const { ViewManager: views } = GameModules;
  const { box } = views.open(ArtifactDecompose)!;
  await playing.pass(1);
  const at = box.itemList.numChildren - 1;
  // The order of the list is not assumed, so the tile is found by its level label.
  const tile = [...Array(at + 1).keys()].find(
    (i) => (box.itemList.getElementAt(i) as GrowthTile).levelLab.text === '40级',
  )!;
  tap(box.itemList.getElementAt(tile)!);
  tap(box.decomposeBtn);
  await playing.pass(1);
  tap(views.getView(CostTipsView)!.sureBtn);
  await playing.pass(1);
  tap(views.getView(WarnWin)!.sureBtn);
  await playing.pass(1);
  const last = views.getView(WarnWin)!;
  // Two confirmations have been given, yet the artifact still exists: the third dialog waits for
  // input.
  expect([last.currentState, !!model().getArtifactDataByUId(uid)]).toEqual(['input', true]);
  // The number to type is different text each time the dialog says so, so it is read from the
  // prompt as its first four digits in a row.
  last.input.text = /\d{4}/.exec(last.labTip.text)![0];
  tap(last.sureBtn);
  await playing.pass(1);
  expect(model().getArtifactDataByUId(uid)).toBeNull();

  views.closeAll();
  // Simulates an artifact that yields no materials. The spy sits on the shared model and is
  // removed below, so later tests get real results again.
  const returns = vi.spyOn(model(), 'getArtifactsDecomposeMaterial').mockReturnValue([]);
  const { itemList, decomposeBtn } = views.open(ArtifactDecompose)!.box;
  await playing.pass(1);
  tap(itemList.getElementAt(itemList.dataProvider!.length - 1)!);
  tap(decomposeBtn);
  await playing.pass(1);
  expect(views.isShow(WarnWin), 'also asks if nothing is returned').toBe(true);
  returns.mockRestore();
  views.closeAll();
});

test('each plan has its own artifacts', async () => {
  const { me, pass } = playing;
  const [first, second] = [0, 1].map((plan) => me.equip.choices[plan].artifact![1]);
  expect(first).not.toBe(second);
  // The second plan comes first so that the loop ends in the first plan, the one `agree` compares
  // with.
  for (const [plan, worn] of [
    [1, second],
    [0, first],
  ]) {
    GameModules.PresetModel.sendChangeMainPlan(plan);
    await pass(0.6);
    expect(main().uid).toBe(worn);
    expect(GameModules.RoleModel.calAllPower()).toBe(powerOf(playing.context()));
  }
  agree('back in the first plan');
});

test('the best artifacts are already forged, and those that exceed the bag are sent by letter', async () => {
  await playing.gm('give 16712 1');
  await playing.pass(0.5);
  const { skillGroup, skillLv } = playing.me.artifacts.artifacts.at(-1)!;
  expect([skillGroup, skillLv >= 3]).toEqual([1, true]);
  const PLAIN = 16_311;
  // The bag holds 100, so 100 − `owned` of the 200 fit and 100 + `owned` go into the letter. With
  // 12 owned, 88 would fit and 112 be sent.
  const owned = playing.me.artifacts.artifacts.length;
  await playing.gm(`give ${PLAIN} 200`);
  await playing.pass(0.5);
  expect(playing.me.artifacts.artifacts).toHaveLength(100);
  expect(playing.me.mail.letters.at(-1)?.rewardData).toEqual([{ id: PLAIN, count: 100 + owned }]);
  agree('after a gift too large');
  // Dismantling these makes room again for the artifacts that the window tests add.
  const plain = playing.me.artifacts.artifacts.filter(({ id }) => id === PLAIN);
  GameModules.ArtifactModel.sendArtifactDecompose(plain.map(({ uid }) => uid));
  await playing.pass(0.5);
  agree('after the bag was emptied');
});

describe('the artifact window', () => {
  const open = async (): Promise<ArtifactUpgradePanel> => {
    const win = GameModules.ViewManager.open(ArtifactMainWin)!;
    await playing.pass(1);
    return win.getSubViewByIndex(0) as ArtifactUpgradePanel;
  };

  test.each([
    ['a refusal', { artifactUpgrade: 'refused' }],
    ['a missing reply', { artifactUpgrade: 'silent' }],
  ] as const)('the upgrade button works again after %s', async (_what, trouble) => {
    await wearGrown('16511 1');
    const panel = await open();
    playing.server.trouble = trouble;
    tap(panel.upgradeBtn);
    // Long enough for the client to give up waiting for a reply that never comes.
    await playing.pass(17);
    expect(main().attr.level).toBe(1);
    playing.server.trouble = {};
    // Unlike forging, two quick taps here count as two upgrades, from level 1 to level 3.
    tap(panel.upgradeBtn);
    tap(panel.upgradeBtn);
    await playing.pass(1);
    expect(main().attr.level).toBe(3);
    agree('after the trouble');
  });

  test('while nothing can be forged, the selection leads to the artifact that comes next', async () => {
    await wearGrown('16311 20');
    await playing.gm('artifact 16411 9');
    // The selection shows its hint only when nothing can be forged, which is not so for this
    // player. The empty list is needed just while the window opens and is removed right after.
    const forgeable = vi.spyOn(model(), 'getAllCanForgeArtifact').mockReturnValue([]);
    const panel = await open();
    const select = GameModules.ViewManager.open(ArtifactSelect) as ArtifactSelect;
    forgeable.mockRestore();
    // Takes the artifact's name out of the hint, which says to raise it to level 10.
    const [, name] = /把(.+)升至10级/.exec(select.emptyGroup.text)!;
    expect(panel.showComp.nameLab.text).not.toContain(name);
    tap(select.raiseBtn);
    await playing.pass(1);
    expect(GameModules.ViewManager.isShow(ArtifactSelect)).toBe(false);
    expect(panel.showComp.nameLab.text).toContain(name);
  });

  test('the forge opens with the selected artifact, and works again after a missing answer', async () => {
    const { uid } = await wearGrown('16521 30');
    const panel = await open();
    tap(panel.forgeBtn);
    await playing.pass(1);
    const win = GameModules.ViewManager.getView(ArtifactMainWin)!;
    const forge = win.getSubViewByIndex(1) as ArtifactForgePanel;
    expect([forge.currentState, forge.freeLab.visible]).toEqual(['selected', true]);
    forge.changeBtn.dispatchEventWith(TouchEvent.TAP);
    await playing.pass(0.5);
    const select = GameModules.ViewManager.getView(ArtifactSelect) as ArtifactSelect;
    const cell = (select.list.children as ArtifactSelectItem[]).find(({ data }) => data.artifact.uid === uid)!;
    expect(cell.data.isChosen).toBe(true);
    const active = attributeLines(GameModules.Config, cell.data.artifact).filter(({ lock }) => !lock);
    expect(active.length).toBeGreaterThan(3);
    // Every attribute is written as name, plus sign and value. There is one plus for each active
    // line and one for the main attribute, which `attributeLines` leaves out, and splitting gives
    // one piece more than there are signs: four active lines make six pieces.
    expect(cell.attrLab.text.split('+')).toHaveLength(active.length + 2);
    // Another choice stays when the player changes the tab.
    await wearGrown('16511 20');
    MessageCenter.ins().dispatchImmediate(MessageDef.ARTIFACT_FORGE_SELECTED, main().uid);
    for (const tab of [0, 1]) {
      win.SetTableIndex(tab);
      await playing.pass(0.5);
    }
    // Level 20 identifies the later choice, since the artifact selected at first has level 30.
    expect(forge.showComp.nameLab.text).toContain('20级');
    MessageCenter.ins().dispatchImmediate(MessageDef.ARTIFACT_FORGE_SELECTED, uid);
    select.CloseSelf();
    playing.server.trouble = { artifactForge: 'silent' };
    tap(forge.forgeBtn);
    await playing.pass(17);
    playing.server.trouble = {};
    tap(forge.forgeBtn);
    tap(forge.forgeBtn);
    await playing.pass(3);
    // The unanswered request left no attempt behind, and of the two quick taps only one counted.
    expect(model().getArtifactDataByUId(uid)!.count).toBe(1);
    // The skill stays unchanged one day later.
    playing.server.advance(25 * 3_600_000);
    await playing.pass(2);
    tap(forge.forgeBtn);
    await playing.pass(2);
    // Forging ended during the 25 hours, so the tap adds no attempt.
    expect(playing.me.artifacts.artifacts.find((artifact) => artifact.uid === uid)!.count).toBe(1);
  });

  test('the result of an attempt is shown briefly, and the name of the forger permanently', async () => {
    const { uid } = await wearGrown('16511 1');
    // Written into the client's data before the window opens, so that the panel reads it when
    // first shown. The name is a key for a generated name and must not appear as it stands.
    Object.assign(model().getArtifactDataByUId(uid)!, { forgeName: 'ArtifactForgeRobotIndex_1', skillLv: 2 });
    const panel = await open();
    expect(panel.makerLab.text).toMatch(/由.+锻造/);
    expect(panel.makerLab.text).not.toContain('Robot');
    tap(panel.upgradeBtn);
    await playing.pass(0.4);
    const { bannerSp } = panel;
    expect([bannerSp.visible, bannerSp.res]).toEqual([true, 'sp_ui_shenbing_qianghua_cg']);
    await playing.pass(2);
    // The banner stays for 850 ms and fades for 200 ms, so it is gone by now.
    expect(bannerSp.visible).toBe(false);
  });

  test('a breakthrough that can fail asks for confirmation', async () => {
    await wearGrown('16511 4');
    const panel = await open();
    tap(panel.upgradeBtn);
    await playing.pass(0.3);
    // The step from level 4 to 5 is the breakthrough. The level is unchanged because the question
    // is still unanswered.
    expect([GameModules.ViewManager.isShow(WarnWin), main().attr.level]).toEqual([true, 4]);
  });
});

test('up to two artifacts of another player are shown; without any the panel closes', async () => {
  const open = (...args: Parameters<OtherPlayerArtifactDetailPanel['describe']>) => {
    GameModules.ViewManager.closeAll();
    return GameModules.ViewManager.open(OtherPlayerArtifactDetailPanel, ...args)!;
  };
  const values = ({ attrList }: OtherPlayerArtifactDetailPanel) =>
    (attrList.dataProvider as ArrayCollection<AttrRowData>).source.flatMap(({ attrs }) => attrs.map(({ id }) => id));
  const [first, second] = [
    { ...plain, id: SWORD },
    { ...plain, id: 16_351, attr: attribute(104, 9) },
  ];
  const panel = open({ 1: first, 2: second }, { attrMap: { 3: 7 } });
  // The first artifact's main attribute, 105, heads the list. The extra group is visible with the
  // first artifact and hidden with the second, whose main attribute is 104.
  expect([values(panel)[0], panel.moreGroup.visible]).toEqual([105, true]);
  (panel.slotList.dataProvider as ArrayCollection<{ tap(): void }>).source[1].tap();
  expect([values(panel)[0], panel.moreGroup.visible]).toEqual([104, false]);
  open({});
  expect(GameModules.ViewManager.isShow(OtherPlayerArtifactDetailPanel)).toBe(false);
});
