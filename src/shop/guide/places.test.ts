/*
 * Runs guide steps in one started game and collects what their hints overlap, so that a single run
 * reports every fault found. For each distinct target, the window is opened, the step started and
 * the overlap measured at both heights. All rounds share the game, so each must restore the height
 * and close its windows before the next.
 */
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { beforeAll, expect, test } from 'vitest';
import { readBuiltFiles } from '../../../sandbox/testing/builtFiles';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { filesBelow, root } from '../../../tools/files';
import { loadSamples } from '../../../tools/samples';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import type { Samples } from '../../core/view/samples';
import { fills } from '../../core/view/ViewManager';
import { Button, Container, type DisplayObject, Rectangle } from '../../engine';
import { LONG, SHORT, setStageHeight } from '../../ui/testStage';
import { windowOf } from '../../ui/windows';
import { GuideViewTable } from './GuideViewTable';
import type { GuideRow } from './rows';

// Shows each step of each guide in its window, on a usual and on a tall screen.

const HEIGHTS = [SHORT, LONG];

let playing: Playing;
const samples: Record<string, Samples[ClassName]> = {};

beforeAll(async () => {
  await readBuiltFiles();
  playing = await startPlaying();
  GameModules.RoleModel.sendKungfuSwitch(1, 0);
  await playing.gm('level 60');
  for (const file of filesBelow('src', (path) => path.endsWith('/samples.ts')))
    Object.assign(samples, (await loadSamples(pathToFileURL(join(root, file)))).samples);
  GameModules.GuideUtil.Init();
});

async function open(name: string): Promise<void> {
  const sample = samples[name] ?? {};
  // A bare function only supplies arguments; with `start`, the sample opens the window itself and
  // the arguments are not passed on.
  const { with: args, start } = typeof sample === 'function' ? { with: sample } : sample;
  const given = args?.() ?? [];
  // The arguments may depend on the running game, so it advances before they are awaited.
  if (given instanceof Promise) await playing.pass(0.5);
  if (start) start();
  else GameModules.ViewManager.open(windowOf(name as never), ...(await given));
  await playing.pass(3);
}

function setHeight(height: number): void {
  setStageHeight(playing.stage, height);
}

function areaOf(part: DisplayObject): Rectangle {
  // Converting both corners includes the scaling of parents: at 0.5 in total, a width of 100
  // becomes 50.
  const [from, to] = [part.localToGlobal(0, 0), part.localToGlobal(part.width, part.height)];
  return new Rectangle(from.x, from.y, to.x - from.x, to.y - from.y);
}

/**
 * A hidden part drops its whole subtree, and a button or cell is returned without its children, so
 * that it is reported once.
 */
const buttonsIn = (part: DisplayObject): DisplayObject[] => {
  if (!part.visible) return [];
  if (part instanceof Button || 'itemIndex' in part) return [part];
  return part instanceof Container ? part.children.flatMap(buttonsIn) : [];
};

/** What the hint of the running step covers: its target, or buttons and cells of the pop-up that it explains. */
function covered(): string[] {
  // Needs a running step with a config and a target, since neither lookup is checked for
  // undefined.
  const { hand } = GameModules.GuideUtil as unknown as { hand: { hintBox: DisplayObject; visible: boolean } };
  const { m_GuideId: id } = GameModules.GuideUtil as unknown as { m_GuideId: number };
  const { panel, pos } = GameModules.GuideUtil.getConfig(id, GameModules.GuideUtil.RunningStep!)!;
  const { window, target } = GuideViewTable.GetTarget(panel, pos)!;
  if (!hand.visible) return [];
  const hint = areaOf(hand.hintBox);
  const isCovered = (part: DisplayObject) => hint.intersects(areaOf(part));
  const object = target && 'target' in target ? target.target : target!;
  const isWholeScreen = object.height > 1000;
  const frame = (window as { mCommonWindowBg?: DisplayObject }).mCommonWindowBg;
  // Buttons count only in a window that leaves room beside it. The limit comes from the short
  // screen at both heights; a window without a frame passes if it does not fill the screen.
  const hasRoom = !fills(window) && !(frame && areaOf(frame).height > HEIGHTS[0] - 300);
  return [
    ...(isCovered(object) && !isWholeScreen ? ['its target'] : []),
    ...(hasRoom ? buttonsIn(window).filter(isCovered) : []).map(({ name, constructor }) => name || constructor.name),
  ];
}

test('a hint covers neither its target nor the pop-up that it explains', async () => {
  const { GuideUtil: guide, ViewManager: views, Config } = GameModules;
  const faults: string[] = [];
  let shown = 0;
  const seen = new Set<string>();
  const steps = Object.entries(Config.GuideConfig ?? {}).flatMap(([id, rows]) =>
    Object.entries(rows ?? {}).map(([step, row]) => [Number(id), Number(step), row as GuideRow] as const),
  );
  for (const [id, step, { panel, pos, langId, guideType }] of steps) {
    const [name = ''] = GuideViewTable.GetViewList()[panel] ?? [];
    const place = `${panel} ${pos}`;
    // Only steps with a text and type 0 or none are shown, once per target. Skipped steps are not
    // recorded, so a later step with a text at the same place still runs.
    if (!langId || guideType || seen.has(place)) continue;
    seen.add(place);
    await open(name);
    // `DoGuide` receives only the step, and `covered` reads the guide's id from this field, so it
    // must be set first.
    Object.assign(guide, { m_GuideId: id });
    guide.DoGuide(step);
    for (const height of HEIGHTS) {
      if (guide.RunningStep !== step) continue;
      setHeight(height);
      await playing.pass(0.4);
      // The step can end while the game adapts to the new height, so it is checked again before it
      // counts.
      if (guide.RunningStep === step) shown++;
      else continue;
      faults.push(...covered().map((what) => `${name}, guide ${id}, step ${step}, height ${height}: covers ${what}`));
    }
    setHeight(HEIGHTS[0]);
    guide.HideGuideHand();
    views.closeAll();
    await playing.pass(1);
  }
  expect(faults).toEqual([]);
  // Without this, the test would also pass if no step ran. Each target counts at most twice, so at
  // least 41 targets are needed.
  expect(shown).toBeGreaterThan(80);
});
