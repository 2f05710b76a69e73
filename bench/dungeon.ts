// Frame time of a dungeon floor on a phone with forty walking players, and whether hiding distant players works
// immediately:
// node --import @oxc-node/core/register bench/dungeon.ts [FOLDER OF ANOTHER CHECKOUT TO COMPARE]
import { openPhones, race, tell, tellTime } from './map/measure';

const MOST_THINNED = 0.75;

const phones = await openPhones({ mapId: 20_002, players: 40, gm: ['level 40'] });
const [own, other] = await race(phones, ['map', 'runtime', 'reference']);
tellTime('Script of a frame', 'map', 2.3, own, other);
tell('Garbage of a frame', own.map.kilobytes, 110, 'KB', other?.map.kilobytes);
tell('Beside the runtime alone', own.map.milliseconds / own.runtime.milliseconds, 2.5, 'times');
const whole = (await phones[0].ask('thinOut()')) as number;
const [thin] = await race(phones.slice(0, 1), ['map']);
tell('Others who are whole in the frame after the choice', whole, 5, 'figures');
tell('A frame then', thin.map.milliseconds / own.map.milliseconds, MOST_THINNED, 'of before');
for (const phone of phones) await phone.close();
process.exit();
