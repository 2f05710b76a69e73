import type { CDPSession } from 'playwright-core';

/** A function in a call tree. `selfSize` excludes the functions it calls. */
export interface Called {
  callFrame: { functionName: string; url: string; lineNumber: number };
  selfSize: number;
  children: Called[];
}

/** Runs `run` twice in a page and returns two call trees: with the time in µs, and with the garbage in bytes. */
export async function callTrees(devtools: CDPSession, run: () => Promise<unknown>): Promise<[Called, Called]> {
  await devtools.send('Profiler.enable');
  await devtools.send('Profiler.setSamplingInterval', { interval: 200 });
  await devtools.send('Profiler.start');
  await run();
  const { nodes, samples = [], timeDeltas = [] } = (await devtools.send('Profiler.stop')).profile;
  const calls = new Map(nodes.map(({ id, callFrame }) => [id, { callFrame, selfSize: 0, children: [] as Called[] }]));
  for (const { id, children = [] } of nodes) calls.get(id)!.children = children.map((child) => calls.get(child)!);
  for (const [i, id] of samples.entries()) calls.get(id)!.selfSize += timeDeltas[i];
  await devtools.send('HeapProfiler.startSampling', {
    samplingInterval: 4096,
    includeObjectsCollectedByMajorGC: true,
    includeObjectsCollectedByMinorGC: true,
  });
  await run();
  const { head } = (await devtools.send('HeapProfiler.stopSampling')).profile;
  return [calls.get(nodes[0].id)!, head];
}

/** Prints the most expensive functions, both alone and including the functions they call. */
export function printTree(what: string, unit: string, tree: Called, frames: number, most = 50): void {
  const alone = new Map<string, number>();
  const whole = new Map<string, number>();
  const visit = ({ callFrame, selfSize, children }: Called, above: ReadonlySet<string>): number => {
    const { functionName, url, lineNumber } = callFrame;
    const name = `${functionName || '=>'} ${url.replace(/^\w+:\/\/[^/]*\/|\?.*/g, '')}:${lineNumber + 1}`;
    const path = new Set(above).add(name);
    const sum = children.reduce((all, child) => all + visit(child, path), selfSize);
    alone.set(name, (alone.get(name) ?? 0) + selfSize);
    // Count recursive calls only once.
    if (!above.has(name)) whole.set(name, (whole.get(name) ?? 0) + sum);
    return sum;
  };
  const all = visit(tree, new Set());
  for (const [how, sums] of Object.entries({ alone, 'with what it calls': whole })) {
    console.log(`\n${what} of a function ${how}; a frame has ${Math.round(all / frames)} ${unit}`);
    for (const [name, sum] of [...sums].sort(([, a], [, b]) => b - a).slice(0, most))
      console.log(
        `${((100 * sum) / all).toFixed(1).padStart(5)} % ${Math.round(sum / frames)
          .toString()
          .padStart(7)}  ${name}`,
      );
  }
}
