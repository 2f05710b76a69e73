/*
 * Checks how appearance data becomes a list of spine files, and how an avatar built from such
 * files loads, swaps parts and animates. The tests share one stage and one set of registered file
 * names, both prepared before the first test, and a silenced `console.warn` that the last test
 * restores. The first tests only compare names. The last one replaces the figure factory, so that
 * its parts run on a small skeleton defined here, and then relies on the state left by each
 * earlier step.
 */
import { expect, it, vi } from 'vitest';
import { frame, readSkeleton, resources } from '../../engine';
import * as features from '../../features';
import { startUi } from '../testStage';
import { ShowDataKey as Key, ShowPartType as Part, pieces, type ShowData } from './avatarParts';
import { mountFigure } from './mountFigure';
import { RoleShowSpine } from './RoleShowSpine';
import { SkeletonAnimation } from './SkeletonAnimation';
import { SpineHelper } from './SpineHelper';

/**
 * Milliseconds per frame. Figures count in seconds, so the figure factory below divides it by
 * 1000.
 */
const STEP = 1000 / 60;
/**
 * The keys are the ids used in the looks below. Row 7 names `gone`, which is not among the
 * registered files, so it drives the cases where something unknown is replaced.
 */
const AppearanceConfig = {
  1: { appearance: 'sword', extraRes: 2 },
  2: { appearance: 'hat', extraRes: 1 },
  3: { appearance: 'band' },
  4: { appearance: 'robe', wuqiEff: 'glow' },
  5: { appearance: 'cloud', extraRes: 15 },
  6: { appearance: 'crane' },
  7: { appearance: 'gone', extraRes: 2 },
  8: { appearance: 'spear', extraRes: 1, wuqi: 'wuqi_3', wuqiEff: 'spark' },
};
const stage = startUi(features, { AppearanceConfig });
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});

/**
 * The trailing space in the first string keeps `spark_skel` and `cloud_png` apart when the list is
 * split.
 */
const files =
  'sword_png hat_skel hat_b_skel band_skel band_jingu_skel robe_skel robe_h_skel glow_f_skel crane_png spear_png spark_skel ' +
  'cloud_png cloud_b_png cloud_f_png cloud_m_png sp_equip_hand_001_png';
for (const name of files.split(' ')) resources.config.fileSystem.addFile({ name, type: 'image' });

it.each<[string, ShowData, string]>([
  ['a weapon in both hands', { [Key.wuqi]: 1 }, 'wuqi:sword otherWuqi:sword'],
  ['no weapon', { [Key.wuqi]: -1 }, ''],
  ['an unknown weapon is replaced', { [Key.wuqi]: 7 }, 'wuqi:sp_equip_30401 otherWuqi:sp_equip_30401'],
  ['a hat with a back part', { [Key.toukui]: 2 }, 'toukui:hat toukui_b:hat_b'],
  ['a gold band replaces the hat', { [Key.toukui]: 2, [Key.goldBand]: 3 }, 'toukui:band_jingu'],
  ['an unknown hat is replaced', { [Key.toukui]: 7 }, 'toukui:sp_equip_30402 toukui_b:sp_equip_30402_b'],
  ['a glowing robe', { [Key.shenti]: 4 }, 'shenti:robe shou:robe_h shenti_b:sp_equip_30113_b equipEff_f:glow_f'],
  ['a mount with all layers', { [Key.sword]: 5 }, 'sword_b:cloud_b sword_f:cloud_f sword_m:cloud_m sword:cloud'],
  ['a mount with one layer', { [Key.sword]: 6 }, 'sword:crane'],
  ['an unknown mount is replaced', { [Key.sword]: 7 }, 'sword:sp_sword_22101'],
  ['a torch', { [Key.huoba]: 1 }, 'huoba:sp_equip_hand_001'],
])('finds the files of the figure: %s', (_what, look, parts) => {
  // Keeps pieces with a truthy value under one of their keys. -1 is truthy, so "no weapon" still
  // asks the weapon piece, which has to return no files.
  const changed = pieces.filter(({ keys }) => keys.some((key) => look[key]));
  const found = changed.flatMap((piece) => piece.files(look)).map(([type, file]) => `${Part[type]}:${file}`);
  expect(found.join(' ')).toBe(parts);
});

it('uses the bones of its gender, and neither face nor bones in a complete suit', () => {
  const own = (look: ShowData) => pieces[0].files(look).map(([, file]) => file);
  expect(own({ [Key.gender]: 1 })).toEqual(['sp_bone_action_nv', 'sp_lian_3040']);
  expect(own({ [Key.isCompleteSuit]: 1 })).toEqual([]);
});

/**
 * The last key is at 0.1 s, which sets the length of the animations using it.
 */
const wave = { bones: { wuqi_1: { rotate: [{ value: 0 }, { time: 0.1, value: 40 }] } } };
const skeleton = readSkeleton(
  {
    bones: [
      { name: 'root' },
      { name: 'wuqi_1', parent: 'root', x: 10, y: 20 },
      { name: 'wuqi_3', parent: 'root', x: 5, y: 7 },
      { name: 'seat', parent: 'root', y: 50 },
    ],
    events: { e_gj: {} },
    animations: {
      m_stand_1: wave,
      m_move_1: wave,
      m_move_1_fj: wave,
      m_attack_1_a: { ...wave, events: [{ time: 0.05, name: 'e_gj' }] },
    },
  },
  null,
);

it('shows all layers of a mount without its rider, from back to front', () => {
  const create = vi.spyOn(SpineHelper, 'createAsyncSpine');
  mountFigure(5);
  expect(create.mock.calls).toEqual([['cloud_b'], ['cloud'], ['cloud_m'], ['cloud_f']]);
});

it('animates all parts together, keeps unchanged ones, and attaches items to bones', async () => {
  // A separate list instead of the spy's calls, so that it can be emptied between two looks.
  const made: string[] = [];
  vi.spyOn(SpineHelper, 'createAsyncSpine').mockImplementation((file) => {
    made.push(file);
    return new SkeletonAnimation(skeleton, file, () => STEP / 1000);
  });
  const avatar = stage.addChild(new RoleShowSpine());
  const ready = (look: ShowData) =>
    new Promise<void>((resolve) => {
      // Set before the data, so that a load that finishes at once is also noticed.
      avatar.setLoadCallBack(resolve);
      avatar.setData(look);
    });
  const look = { [Key.tui]: 4, [Key.wuqi]: 8, [Key.sword]: 6 };
  await ready(look);
  made.length = 0;
  await ready({ ...look, [Key.shenti]: 4 });
  expect(made).not.toContain('spear');
  expect(made).toContain('robe');

  const { shentiModelGroup } = avatar;
  const robe = () =>
    shentiModelGroup.children.map((figure) => [(figure as SkeletonAnimation).spineFileName, figure.alpha]);
  // Not awaited yet: the old robe must stay visible while the new clothes wait at alpha 0.
  const changing = ready({ ...look, [Key.shenti]: 2 });
  expect(robe()).toEqual([
    ['robe', 1],
    ['hat', 0],
  ]);
  await changing;
  expect(robe()).toEqual([['hat', 1]]);
  // With a different second argument the old clothes must disappear at once, even before the new
  // ones are ready.
  avatar.setData({ ...look, [Key.shenti]: 4 }, 'another player');
  expect(robe(), 'the clothes of somebody else').toEqual([
    ['hat', 0],
    ['robe', 0],
  ]);
  await ready({ ...look, [Key.shenti]: 4 });

  frame.advance(STEP, STEP);
  const { wuqiModelGroup, followUpdateGroup1, followUpdateGroup3 } = avatar;
  expect(followUpdateGroup3.getChildAt(0)).toBe(wuqiModelGroup);
  // Weapon 8 names the bone `wuqi_3` at (5, 7). The y axis points up in the skeleton but down on
  // the stage, hence -7.
  expect([wuqiModelGroup.x, wuqiModelGroup.y].map(Math.round)).toEqual([5, -7]);
  expect(Math.round(followUpdateGroup1.y)).toBe(-50);

  const heard: string[] = [];
  avatar.setHitCallBack(() => void heard.push('hit'));
  avatar.setAttackCallBack(() => void heard.push('struck'));
  avatar.setAnimtion(0, 'm_attack_1_a', false, () => void heard.push('over'));
  // 150 ms are nine steps, enough to pass both the event at 0.05 s and the end at 0.1 s.
  frame.advance(150, STEP);
  // Lets pending promise callbacks run before the list is compared.
  await Promise.resolve();
  expect(heard).toEqual(['hit', 'struck', 'over']);

  avatar.setAnimtion(0, 'm_move_1', true);
  // A part without an animation would add `undefined` to the set and fail the comparison.
  const playing = Object.values(avatar.showPartMap).map((figure) => figure.state.tracks[0]?.animation?.name);
  expect(new Set(playing)).toEqual(new Set(['m_move_1_fj']));

  avatar.Dispose();
  expect(avatar.getSpineBonePos('seat').pos.y).toBe(0);
  warn.mockRestore();
});
