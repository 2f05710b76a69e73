import { askRunning, stay } from './shot/stay';
import { readWishes } from './shot/wishes';

// Draws windows in a real browser: npm run shot -- PetMainView 'WidgetGallery[1]' [--in] [--tall] [--out FILE] …
// The brackets contain the arguments with which the window opens. All options: tools/shot/wishes.ts.
// `npm run shot -- PetMainView --in --stay &` draws the window again after each save. While it is running, all other calls in this checkout
// are fast, because they use the same browser and player.
const wishes = readWishes(process.argv.slice(2));
if (wishes.stay) await stay(wishes);
else if (wishes.packed || !(await askRunning(wishes))) {
  const { Studio } = await import('./shot/Studio');
  const studio = await Studio.open(wishes.packed);
  try {
    await studio.draw(wishes, console.log);
  } finally {
    await studio.close();
  }
}
process.exit();
