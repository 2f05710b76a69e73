/*
 * Checks the search for windows that nothing opens, first on a small invented program and then on
 * the real game. The first test has one window for each way of being reached or missed, so a
 * failure there points to the rule that broke. The second gives the real sources, skins and tables
 * to the same class, and compares the windows that it does not reach with the list of known
 * exceptions.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { BaseEuiView } from '../src/core/view/BaseEuiView';
import * as features from '../src/features';
import { builtTables } from './build/tables';
import { Entries } from './entries';
import { filesBelow, root } from './files';

/** Windows for developers, which the console opens. */
const FOR_DEVELOPERS = /editor|gallery|\/bench\/|\/tool\/|gmConsole/i;
/** Windows that nothing opens, with the reason. */
const unopened: Record<string, string> = {
  GameMsgBox: 'the name of StartMsgBox after the start; it adds nothing',
};

test('finds windows that are mentioned only by themselves, by other such windows, by unused jumps, or by parts that stay hidden', () => {
  const files = {
    'src/pond/feature.ts': `
      import { closeWindow } from '../ui/windows';
      export const pond = feature({ entries: { pondBtn: { rule: 'PondRule' } }, jumps: { 7: ['Frog'], 8: ['Heron'] } });
      export const PondRule = entry({ window: 'Pond', tap: () => closeWindow('Duck') });`,
    'src/pond/Pond.ts': `
      import type { Toad } from './Toad';
      export class Pond extends View {
        toad: Toad;
        initUI() {
          this.tap(() => openWindow('Carp'));
          this._AddClick(this.reed, () => openWindow('Otter'));
          this._AddClick(this.moss, () => openWindow('Snail'));
        }
        OnOpen() { this.moss.visible = this.isWet(); }
        unusedMethod() { openWindow('Newt'); }
      }
      export class View { constructor() { this.initUI(); } }
      export class Carp extends View {}
      export class Otter extends View {}
      export class Snail extends View {}
      export class Newt extends View {}`,
    'src/pond/Toad.ts': `
      export class Toad extends View { initUI() { openWindow('Tadpole'); } }
      export class Tadpole extends View {}
      export class Frog extends View {}
      export class Heron extends View {}
      export class Duck extends View {}`,
  };
  const hidden = { type: 'Button', props: { visible: false } };
  const PondSkin = {
    children: [
      { ...hidden, id: 'moss' },
      { ...hidden, id: 'reed' },
    ],
  };
  // The table uses jump 7 but not 8, so `Frog` counts as opened and `Heron` does not.
  const entries = new Entries(files, { PondSkin }, { TaskConfig: { 1: { jump: 7 } } });
  const found = ['Pond', 'Carp', 'Snail', 'Frog', 'Otter', 'Newt', 'Toad', 'Tadpole', 'Heron', 'Duck'].filter((name) =>
    entries.has(name),
  );
  // `Pond` is reached through its entry rule, and `Carp` through `initUI`, which the constructor
  // of `View` calls. `Snail` counts because `OnOpen` may show `moss`, while nothing but the tap
  // mentions the hidden `reed` of `Otter`. `Toad` occurs only as a type, so its `Tadpole` is not
  // reached either.
  expect(found).toEqual(['Pond', 'Carp', 'Snail', 'Frog']);
});

test('every window is opened by something that a player can reach', () => {
  const isCode = (file: string) =>
    /\.ts$/.test(file) && !/\.test\.ts$|\/samples\.ts$|^src\/generated\//.test(file) && !FOR_DEVELOPERS.test(file);
  const files = Object.fromEntries(
    filesBelow('src', isCode).map((file) => [file, readFileSync(join(root, file), 'utf8')]),
  );
  const skins = JSON.parse(readFileSync(join(root, 'resource/default.thm.json'), 'utf8'));
  const entries = new Entries(files, skins, builtTables());
  const windows = Object.entries(features).flatMap(([name, type]) =>
    typeof type === 'function' && type.prototype instanceof BaseEuiView ? [name] : [],
  );
  // Windows in files that `isCode` left out have no known file, and are skipped here.
  const missing = windows.filter((name) => entries.fileOf(name) && !entries.has(name));
  // The lists must be equal, so an exception also has to be removed once something opens its
  // window.
  expect(missing.sort()).toEqual(Object.keys(unopened).sort());
});
