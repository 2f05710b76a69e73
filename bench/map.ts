// Frame time of the home map on a phone with thirty walking players and ten monsters, also below a covering window:
// node --import @oxc-node/core/register bench/map.ts [FOLDER OF ANOTHER CHECKOUT TO COMPARE]
import { openPhones, race, tell, tellTime } from './map/measure';

const phones = await openPhones({ mapId: 1003, players: 30 });
// Before the rounds, which clear the memory themselves.
const pauses = await phones[0].pauses(20);
const [own, other] = await race(phones, ['map', 'covered', 'runtime', 'reference']);
tellTime('Script of a frame', 'map', 1.35, own, other);
tellTime('Below a window that covers it', 'covered', 0.3, own, other);
tell('Garbage of a frame', own.map.kilobytes, 110, 'KB', other?.map.kilobytes);
tell('Beside the runtime alone', own.map.milliseconds / own.runtime.milliseconds, 2, 'times');
const { milliseconds: unit } = own.reference;
tell('Pauses that clear the memory, in 20 s', pauses.total / unit, 15, 'times the reference work');
tell('The longest of them', pauses.longest / unit, 8, 'times the reference work');
for (const phone of phones) await phone.close();
process.exit();
