// Builds the named figures, for the build to find: node --expose-gc … tools/rigs/make.ts NAME …
import { buildRig } from '.';

/**
 * The number of figures after which the memory of their drawings is freed. The JavaScript engine does not do it in time, because it does
 * not count this memory.
 */
const MANY = 25;

for (const [i, name] of process.argv.slice(2).entries()) {
  await buildRig(name);
  // Canvases are only freed between two runs of the event loop.
  await new Promise(setImmediate);
  if (i % MANY === MANY - 1) globalThis.gc?.();
}
