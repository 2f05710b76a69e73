// Which functions of a full map take the time and make the garbage, alone and with all that they call:
// node --import @oxc-node/core/register bench/profile.ts [map|covered|dungeon] [FOLDER OF A CHECKOUT]
import { writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { type Called, Phone } from './map/measure';

const FRAMES = 600;
const SHOWN = 50;

const [wanted = 'map', folder = '.'] = process.argv.slice(2);
const ground = wanted === 'dungeon' ? { mapId: 20_002, players: 40, gm: ['level 40'] } : { mapId: 1003, players: 30 };
const phone = await Phone.open(resolve(folder), ground);
const trees = await phone.profile(wanted === 'covered' ? 'covered' : 'map', FRAMES);
if (process.env.TREES) writeFileSync(process.env.TREES, JSON.stringify(trees));
await phone.close();

for (const [what, unit, tree] of [
  ['Time', 'µs', trees.time],
  ['Garbage', 'bytes', trees.garbage],
] as const) {
  const alone = new Map<string, number>();
  const whole = new Map<string, number>();
  const visit = ({ callFrame, selfSize, children }: Called, above: ReadonlySet<string>): number => {
    const { functionName, url, lineNumber } = callFrame;
    const name = `${functionName || '=>'} ${url.replace(/^\w+:\/\/[^/]*\/|\?.*/g, '')}:${lineNumber + 1}`;
    const path = new Set(above).add(name);
    const sum = children.reduce((all, child) => all + visit(child, path), selfSize);
    alone.set(name, (alone.get(name) ?? 0) + selfSize);
    // A function that calls itself counts once.
    if (!above.has(name)) whole.set(name, (whole.get(name) ?? 0) + sum);
    return sum;
  };
  const all = visit(tree, new Set());
  for (const [how, sums] of Object.entries({ alone, 'with what it calls': whole })) {
    console.log(`\n${what} of a function ${how}; a frame has ${Math.round(all / FRAMES)} ${unit}`);
    for (const [name, sum] of [...sums].sort(([, a], [, b]) => b - a).slice(0, SHOWN))
      console.log(
        `${((100 * sum) / all).toFixed(1).padStart(5)} % ${Math.round(sum / FRAMES)
          .toString()
          .padStart(7)}  ${name}`,
      );
  }
}
process.exit();
