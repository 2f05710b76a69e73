// Runs in the browser: two text fields that record their events.
import { chooseFile, Event, Stage, saveFile, startPage, TextInput } from '../../src/engine';

document.body.style.cssText = 'margin:0;height:100vh;overflow:hidden';
const stage = new Stage();
await startPage(stage, document.querySelector('canvas')!);

const changes: string[] = [];
/**
 * Position and font size are fixed because the tests click on single characters by pixel.
 */
const fields = [100, 300].map((y) => {
  const field = stage.addChild(Object.assign(new TextInput(), { x: 60, y, width: 300, height: 60, size: 30 }));
  field.addEventListener(Event.CHANGE, () => changes.push(field.text));
  return field;
});

Object.assign(globalThis, {
  chooseFile,
  saveFile,
  // `splice(0)` hands over the recorded changes and clears them. `shown` describes the first field
  // only, and `focused` is -1 if neither field has the focus.
  look: () => ({
    texts: fields.map(({ text }) => text),
    focused: fields.findIndex(({ focused }) => focused),
    shown: fields[0].textDisplay!.textFlow,
    changes: changes.splice(0),
  }),
});
