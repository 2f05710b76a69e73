// Builds the named figures, for the build to find: node --expose-gc … tools/rigs/make.ts NAME …
import { buildRig } from '.';

/** After so many figures their drawings are freed at once; the engine itself takes them for small. */
const MANY = 25;

for (const [i, name] of process.argv.slice(2).entries()) {
  await buildRig(name);
  // Canvases are freed only when the event loop turns.
  await new Promise(setImmediate);
  if (i % MANY === MANY - 1) globalThis.gc?.();
}
