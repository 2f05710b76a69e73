// Makes the named sounds, for the build to find: node … tools/sounds/make.ts NAME …
import { mp3Of } from './sounds';

for (const file of process.argv.slice(2)) await mp3Of(file);
