/*
 * Drives check boxes, radio buttons, sliders, progress bars, images and item cells through
 * simulated touches, frames and picture loads. Events and values are collected in local logs, so
 * their order and number can be compared at once. The image tests replace the static loader and
 * keep its callbacks, which lets them decide when each picture arrives.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  CheckBox,
  Event,
  frame,
  Group,
  Image,
  ItemRenderer,
  ProgressBar,
  RadioButton,
  Slider,
  Stage,
  Texture,
  TouchEvent,
  theme,
  UIEvent,
} from '..';

let stage: Stage;
beforeEach(() => {
  stage = new Stage();
});
afterEach(() => stage.removeChildren());

theme.add({
  FilledSkin: {
    children: [
      { type: 'Image', id: 'thumb', props: { width: 20, height: 20 } },
      { type: 'Label', id: 'labelDisplay' },
    ],
  },
});

const tap = (x: number, y: number) => {
  stage.touches.begin(1, x, y);
  stage.touches.end(1, x, y);
};

test('a check box changes before its tap event, a listener can revert it, and changes by code send no event', () => {
  const box = Object.assign(new CheckBox(), { width: 40, height: 40 });
  stage.addChild(box);
  stage.validateNow();
  const log: unknown[] = [];
  box.addEventListener(Event.CHANGE, () => log.push('change'));
  box.addEventListener(TouchEvent.TAP, () => {
    log.push(box.selected);
    box.selected = false;
  });
  box.selected = true;
  box.selected = false;
  expect(log).toEqual([]);
  tap(10, 10);
  tap(10, 10);
  // The tap listener sees the new value and sets it back to false. The second tap therefore
  // selects the box again and gives the same pair of entries.
  expect(log).toEqual(['change', true, 'change', true]);
});

test('only one radio button per group is selected, by a tap or by code', () => {
  const buttons = [0, 1, 2].map((i) => Object.assign(new RadioButton(), { width: 40, height: 40, x: i * 50 }));
  for (const button of buttons) stage.addChild(button);
  // The third button has its own group, so its selection survives what happens to the other two.
  buttons[2].groupName = 'other';
  stage.validateNow();
  const chosen = () => buttons.map((b) => b.selected);
  buttons[2].selected = true;
  tap(10, 10);
  expect(chosen()).toEqual([true, false, true]);
  buttons[1].selected = true;
  expect(chosen()).toEqual([false, true, true]);
  // The second button covers x from 50 to 90. Tapping it while it is selected must not clear it.
  tap(60, 10);
  expect(chosen()).toEqual([false, true, true]);
});

test('a slider sends each change and the end of a drag, but no changes by code, and snaps to its interval', () => {
  const slider = Object.assign(new Slider(), { skinName: 'FilledSkin', width: 220, height: 20, snapInterval: 10 });
  stage.addChild(slider);
  const log: unknown[] = [];
  slider.addEventListener(Event.CHANGE, () => log.push(slider.value));
  slider.addEventListener(UIEvent.CHANGE_END, () => log.push('end'));
  slider.value = 50;
  stage.validateNow();
  // The thumb can travel 220 − 20 = 200 pixels, so the value 50 puts it at 100.
  expect([log, slider.thumb!.x]).toEqual([[], 100]);
  stage.touches.begin(1, 110, 10);
  // The finger moves 23 pixels, which is 11.5 in value. The sum of 61.5 snaps to 60, and the
  // vertical distance doesn't count.
  stage.touches.move(1, 133, 300);
  // A second finger during the drag must change nothing, neither now nor after the first has been
  // lifted. The move to 900 stops at the maximum of 100.
  stage.touches.begin(2, 20, 10);
  stage.touches.move(1, 900, 10);
  stage.touches.end(1, 900, 10);
  stage.touches.move(2, 30, 10);
  expect(log).toEqual([60, 100, 'end']);
});

test('a progress bar animates or jumps to its new value, and its thumb reports when it gets there', () => {
  const bar = Object.assign(new ProgressBar(), { skinName: 'FilledSkin', width: 200, slideDuration: 100 });
  bar.value = 20;
  stage.addChild(bar);
  stage.validateNow();
  const log: unknown[] = [];
  bar.thumb!.addEventListener(UIEvent.THUMB_CHANGE, () => log.push(bar.animationValue));
  expect(bar.labelDisplay!.text).toBe('20/100');
  bar.value = 100;
  frame.advance(50, 50);
  // The value is the target at once, while the label follows the animation: halfway from 20 to 100
  // is 60.
  expect([bar.value, bar.labelDisplay!.text]).toEqual([100, '60/100']);
  frame.advance(50, 50);
  expect(log).toEqual([60, 100]);
  bar.setValueNow(10);
  stage.validateNow();
  expect([bar.labelDisplay!.text, log.at(-1)]).toEqual(['10/100', 10]);
  // Slides from 50 to 10, so half of the duration shows 30 while the value is already 10.
  bar.slide(50, 10, 1000);
  frame.advance(500, 50);
  expect([bar.value, bar.labelDisplay!.text]).toEqual([10, '30/100']);
  // The value is 10 already, but the bar still shows 30, so this call has to end the slide.
  bar.setValueNow(10);
  stage.validateNow();
  bar.labelFunction = (value) => `${value}%`;
  stage.validateNow();
  expect(bar.labelDisplay!.text, 'a new label with the same value').toBe('10%');
});

test('a picture that loads late is ignored, and a missing one gets a placeholder until it is shown again', () => {
  const original = Image.getAsset;
  const waiting = new Map<string, (texture: Texture | null) => void>();
  Image.getAsset = (name, done) => waiting.set(name, done);
  const texture = (w: number) => new Texture(null, { x: 0, y: 0, w, h: 10 });
  Image.missing = texture(1);
  const image = new Image('slow');
  let loaded = 0;
  image.addEventListener(Event.COMPLETE, () => loaded++);
  image.source = 'quick';
  waiting.get('quick')!(texture(7));
  // The source is 'quick' by now, so this late texture must neither change the width nor send
  // another COMPLETE.
  waiting.get('slow')!(texture(99));
  expect([image.width, loaded]).toEqual([7, 1]);
  image.source = 'gone';
  waiting.get('gone')!(null);
  // The placeholder counts as a finished load too, hence the second event.
  expect([image.texture, loaded]).toEqual([Image.missing, 2]);
  stage.addChild(image);
  // With the image on the stage, a real texture for the same name takes the place of the
  // placeholder.
  waiting.get('gone')!(texture(5));
  expect(image.width).toBe(5);
  image.source = null;
  expect([image.texture, image.width]).toEqual([null, 0]);
  // The loader and the placeholder are static, so they would affect later tests if they were not
  // reset.
  Image.getAsset = original;
  Image.missing = null;
});

test('a parent with the height of its content leaves a picture its shape', () => {
  const parent = new Group();
  parent.width = 50;
  const image = new Image(new Texture(null, { x: 0, y: 0, w: 100, h: 80 }));
  Object.assign(image, { keepsShape: true, left: 0, right: 0, top: 0, bottom: 10 });
  parent.addChild(image);
  stage.addChild(parent);
  stage.validateNow();
  // The width of 50 gives a height of 50 × 80 / 100 = 40, and the bottom margin of 10 makes the
  // parent 50 high.
  expect([image.width, image.height, parent.height]).toEqual([50, 40, 50]);
});

test('a cell never shows the picture of another record, but keeps the old look of the same one', () => {
  const { getAsset } = Image;
  const waiting = new Map<string, () => void>();
  Image.getAsset = (name, done) => waiting.set(name, () => done(new Texture(null, { x: 0, y: 0, w: 10, h: 10 })));
  class Cell extends ItemRenderer<{ id: number; look: string }> {
    readonly icon = this.addChild(new Image());
    protected override dataChanged(): void {
      this.icon.source = this.data.look;
    }
  }
  const cell = new Cell();
  const show = (id: number, look: string) => {
    cell.data = { id, look };
    return !!cell.icon.texture;
  };
  show(1, 'young');
  waiting.get('young')!();
  // Both calls ask for a picture that has not arrived. The first record has the same id as before
  // and keeps the old texture, the second has a new id and clears it.
  expect([show(1, 'old'), show(2, 'other')]).toEqual([true, false]);
  waiting.get('other')!();
  expect(cell.icon.texture).toBeTruthy();
  cell.icon.source = 'new clothes';
  expect(cell.icon.texture).toBeTruthy();
  // Unlike setting the source, replace drops the old texture without waiting for the new one.
  cell.icon.replace('another offer');
  expect(cell.icon.texture).toBeNull();
  Image.getAsset = getAsset;
});
