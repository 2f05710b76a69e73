/*
 * Checks the import rules with pairs of paths, and the search for the drawing engine with a few
 * made-up files. The pairs need no files, as `forbidden` looks only at the text of the paths.
 */
import { expect, test } from 'vitest';
import { forbidden, wayToEngine } from './imports';

// Neighbouring pairs differ in one detail: `elves/tables` is open to other features because its
// name starts in lower case, `elves/ElfModel` and `elves/index` are not. For `growth/base`, even
// `pets/rules` is closed, since the check for a base comes before that exception.
test.each([
  ['src/core/bus/MessageCenter.ts', 'src/engine/index', true],
  ['src/core/bus/MessageCenter.ts', 'src/engine', true],
  ['src/engine/ui/Group.ts', 'src/core/util/Util', false],
  ['src/core/util/Util.ts', 'src/core/text/runs', true],
  ['src/growth/pets/PetMainView.ts', 'src/growth/pets/PetModel', true],
  ['src/growth/pets/PetMainView.ts', 'src/growth/elves/ElfModel', false],
  ['src/growth/pets/PetMainView.ts', 'src/growth/elves/index', false],
  ['src/growth/pets/PetMainView.ts', 'src/growth/stars', true],
  ['src/growth/pets/PetMainView.ts', 'src/growth/elves/tables', true],
  ['src/growth/pets/PetMainView.ts', 'src/social/mail/tables', true],
  ['src/growth/pets/PetMainView.ts', 'src/social/mail/MailModel', false],
  ['src/growth/pets/PetMainView.ts', 'src/growth/base/GrowthModel', true],
  ['src/growth/pets/PetMainView.ts', 'src/activity/base/passWindow', true],
  ['src/growth/base/GrowthModel.ts', 'src/growth/pets/rules', false],
  ['src/growth/pets/PetMainView.ts', 'src/ui/items/ItemIcon', true],
  ['src/growth/pets/PetMainView.ts', 'src/battle/raid/Raid', true],
  ['src/growth/pets/PetMainView.ts', 'src/activity/base/PassWindow', true],
  ['src/activity/base/PassWindow.ts', 'src/growth/pets/PetModel', false],
  ['src/battle/raid/Raid.ts', 'src/main/map/IdleMapRaid', false],
  ['src/login/entering/login.ts', 'src/login/screens/LoginUI', true],
  ['src/core/util/Util.ts', 'src/features', false],
])('%s may import %s: %s', (from, to, allowed) => {
  expect(forbidden(from, to) === undefined).toBe(allowed);
});

test('finds how a program loads the drawing engine', () => {
  // Each file that the search reads needs an entry, even an empty one, because `matchAll` is
  // called on its text.
  const texts: Record<string, string> = {
    'sandbox/mail/index.ts': `import type { List } from '../../src/engine';\nimport { lines } from '../../src/social/mail/rules';`,
    'src/social/mail/rules.ts': `import { encodeUtf8 } from '../../engine/bytes/utf8';\nimport { paper } from './paper';`,
    'src/social/mail/paper.ts': '',
    'src/engine/bytes/utf8.ts': '',
  };
  const way = () => wayToEngine(['sandbox/mail/index.ts'], (file) => texts[file]);
  // No way yet: `import type` does not count, and `engine/bytes` is exempt.
  expect(way()).toBeUndefined();
  texts['src/social/mail/paper.ts'] = `import {\n  Shape,\n} from '../../engine';`;
  // `targetOf` looks for `index.ts` on disk, not in `texts`, so the last entry relies on the
  // project's own engine folder.
  expect(way()).toEqual([
    'sandbox/mail/index.ts',
    'src/social/mail/rules.ts',
    'src/social/mail/paper.ts',
    'src/engine/index.ts',
  ]);
});
