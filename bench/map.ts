// What the home ground costs on a phone with thirty players who walk and ten creatures:
// node --import @oxc-node/core/register bench/map.ts [FOLDER OF ANOTHER CHECKOUT, WHICH TAKES TURNS]
import { openPhones, race, tell } from './map/measure';

const phones = await openPhones({ mapId: 1003, players: 30 });
const [own, other] = await race(phones, ['map', 'runtime']);
tell('Script of a frame', own.map.milliseconds, 4, 'ms', other?.map.milliseconds);
tell('Garbage of a frame', own.map.kilobytes, 110, 'KB', other?.map.kilobytes);
const times = own.map.milliseconds / own.runtime.milliseconds;
console.log(
  `The runtime needs ${own.runtime.milliseconds.toFixed(2)} ms for the same skeletons; this is ${times.toFixed(2)} of it`,
);
for (const phone of phones) await phone.close();
process.exit();
