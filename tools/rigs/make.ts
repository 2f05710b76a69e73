// Builds the named figures, for the build to find: tools/rigs/make.ts NAME …
import { buildRig } from '.';

for (const name of process.argv.slice(2)) await buildRig(name);
