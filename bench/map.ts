// Frame time of the home map on a phone with thirty walking players and ten monsters, also below a covering window:
// node --import @oxc-node/core/register bench/map.ts [FOLDER OF ANOTHER CHECKOUT TO COMPARE]
import { openPhones, race, tell } from './map/measure';

const phones = await openPhones({ mapId: 1003, players: 30 });
const [own, other] = await race(phones, ['map', 'covered', 'runtime']);
tell('Script of a frame', own.map.milliseconds, 4, 'ms', other?.map.milliseconds);
tell('Below a window that covers it', own.covered.milliseconds, 1, 'ms', other?.covered.milliseconds);
tell('Garbage of a frame', own.map.kilobytes, 110, 'KB', other?.map.kilobytes);
tell('Beside the runtime alone', own.map.milliseconds / own.runtime.milliseconds, 2, 'times');
const pauses = await phones[0].pauses(20);
tell('Pauses that clear the memory, in 20 s', pauses.total, 50, 'ms');
tell('The longest of them', pauses.longest, 20, 'ms');
for (const phone of phones) await phone.close();
process.exit();
