/*
 * Collects picture names from a compiled skin, a snippet of code and tables, as three separate
 * finders see them, and checks which ones remain without a drawing.
 */
import { expect, it } from 'vitest';
import { Classes } from '../skins/classes';
import { SkinCompiler } from '../skins/compile';
import { parseSkins } from '../skins/parse';
import { shownIn } from './named';
import { missingDrawing, picturesIn, undrawn } from './undrawn';

it('reports pictures without a drawing in skins, code and tables', () => {
  const classes = new Classes();
  classes.refresh();
  const skin = '<Skin name="ASkin"><Image source="item_coin_png"/><Image source="in_skin_png"/></Skin>';
  const skins = parseSkins('a.skin.xml', skin, []).map((one) =>
    new SkinCompiler('a.skin.xml', classes, {}, {}, []).compile(one),
  );
  const code = `
    const MARKS = { source: 'in_member', musicOn: 'sound_on', name: 'a_name' };
    this.iconImg.source = state === 'is_open' ? 'item_coin' : 'in_condition';
    load('in_call_png');`;
  const tables = {
    MeadowConfig: { 1: { iconRes: 'in_row', mapBgm: 'meadow_mp3', bannerEff: 'sp_grass', imgRes: ['island_fort_1_'] } },
    // The other row shows that this column contains pictures.
    TalentConfig: { 1: { res: 'item_coin', icon: 'talent_root' }, 2: { res: 'in_column', icon: 'talent_root_1' } },
    // "lock" is also the name of a drawing.
    DoorConfig: { 1: { kind: 'lock', bgColor: 'a8643c' }, 2: { kind: 'key', bgColor: 'ffffff' } },
  };
  const names = [...skins.flatMap(({ pictures }) => pictures), ...shownIn(code), ...picturesIn(tables)];
  // 'is_open' is missing because it is compared, and 'island_fort_1_' because it ends with an
  // underscore. 'in_column' counts although `res` doesn't sound like pictures, since the drawn
  // 'item_coin' shares its column.
  expect(undrawn(names)).toEqual(['in_skin', 'in_call', 'in_member', 'in_condition', 'in_row', 'in_column']);
  // Holds only while this skin is the one file in `src` and `content` that quotes the name;
  // `tools` isn't searched.
  expect(missingDrawing('entry_desktop')).toBe(
    'src/main/panel/entries/Entries.skin.xml: there is no drawing "entry_desktop"',
  );
});
