import { readFileSync } from 'node:fs';
import { root } from '../../tools/files';
import { MessageCenter } from '../core/bus/MessageCenter';
import { MessageDef } from '../core/bus/MessageDef';
import { GameModules } from '../core/modules/GameModules';
import { registry } from '../core/modules/registry';
import { server } from '../core/modules/server';
import { Refresher } from '../core/red/Refresher';
import { LayerManager } from '../core/view/LayerManager';
import { type DisplayObject, frame, type Point, Stage, theme } from '../engine';
import { ShowAllRootView } from '../launcher/screen/ShowAllRootView';
import { measurePictures } from './testPictures';

/** The height of the stage on a long phone. Faults of this size are easier to miss, so tests use it unless they check others. */
export const LONG = 1560;
/** The height of a browser's address bar. */
const BAR = 96;
/** The least height of the stage. */
export const SHORT = 1280;

function resize(stage: Stage, height: number): void {
  (stage.screenAdapter as ShowAllRootView).setScreenParam({ maxHeight: LONG });
  stage.setScreenSize(720, height);
  stage.validateNow();
}

/** Gives the stage the height of another screen, and keeps it. */
export function setStageHeight(stage: Stage, height: number): void {
  MessageCenter.ins().removeAll(stage);
  resize(stage, height);
}

/** After each opening of a window, the stage changes its height once, as if an address bar came or went. */
function changeHeights(stage: Stage): void {
  const change = () => resize(stage, stage.stageHeight === LONG ? LONG - BAR : LONG);
  const changeSoon = () => {
    frame.cancelAfterRender(stage);
    frame.afterRender(change, stage);
  };
  MessageCenter.ins().addListener(MessageDef.ANY_VIEW_OPEN, changeSoon, stage);
}

/** Creates all models. Throws an error if two of them handle the same push, because only the last one would receive it. */
function createModels(): void {
  const { AddHandler } = server;
  const owners = new Map<number, string>();
  const faults: string[] = [];
  server.AddHandler = (id, handler, owner) => {
    const { name } = owner!.constructor;
    if (owners.has(id)) faults.push(`${owners.get(id)} and ${name} both handle push ${id}`);
    owners.set(id, name);
    AddHandler.call(server, id, handler, owner);
  };
  GameModules.initModule();
  server.AddHandler = AddHandler;
  if (faults.length) throw new Error(faults.join('\n'));
}

/** For tests: creates a stage with all windows and skins, without a browser or server. */
export function startUi(classes: Record<string, unknown>, tables: object = {}): Stage {
  Refresher.BUDGET = Infinity;
  registry.add(classes);
  measurePictures();
  // Every test run begins with a build. Compiling the skins again would take seconds in each test file.
  theme.add(JSON.parse(readFileSync(`${root}resource/default.thm.json`, 'utf8')));
  // Tables may be members that are unpacked on first access.
  Object.defineProperties(GameModules.Config, Object.getOwnPropertyDescriptors(tables));
  const stage = new Stage();
  stage.addChild(new ShowAllRootView());
  createModels();
  LayerManager.Init();
  resize(stage, LONG);
  changeHeights(stage);
  return stage;
}

/** Simulates a tap on a visible object, by default in its centre. */
export function tap(target: DisplayObject, at?: { x: number; y: number }): void {
  const stage = target.stage!;
  frame.refresh();
  tapAt(stage, target.localToGlobal(at?.x ?? target.width / 2, at?.y ?? target.height / 2));
  frame.advance(20);
}

export const centreOf = (part: DisplayObject): Point => part.localToGlobal(part.width / 2, part.height / 2);

/** Simulates a tap at a place of the stage, whatever is there now. */
export function tapAt({ touches }: Stage, { x, y }: Point): void {
  touches.begin(1, x, y);
  touches.end(1, x, y);
}
