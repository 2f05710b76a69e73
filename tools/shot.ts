import { askRunning, stay } from './shot/stay';
import { readWishes } from './shot/wishes';

// Draws windows in a real browser: npm run shot -- PetMainView 'PetInfoView[1,2]' [--in] [--tall] [--out FILE] …
// What stands in brackets is what the window opens with. All wishes: tools/shot/wishes.ts.
// `npm run shot -- PetMainView --in --stay &` draws it again after each save, and until it is stopped every other call of this
// checkout is quick: it finds the game open and the player logged in.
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
