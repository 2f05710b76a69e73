// Draws all pictures whose names fit a pattern next to each other: tools/art/contact.ts PATTERN FILE
import { writeFileSync } from 'node:fs';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { allPictures } from '../../content/art';
import { rasterise } from './rasterise';

const [pattern = '.', file = 'contact.png'] = process.argv.slice(2);
const pictures = allPictures.filter((p) => new RegExp(pattern).test(p.name));
const WIDTH = 1400;
const canvas = createCanvas(WIDTH, 2400);
const context = canvas.getContext('2d');
context.fillStyle = '#efe4ca';
context.fillRect(0, 0, WIDTH, 2400);
let x = 10;
let y = 10;
let tallest = 0;
for (const picture of pictures) {
  const scale = Math.min(1, 340 / picture.width, 600 / picture.height);
  const width = picture.width * scale;
  const height = picture.height * scale;
  if (x + Math.max(width, 90) > WIDTH) {
    x = 10;
    y += tallest + 26;
    tallest = 0;
  }
  context.drawImage(await loadImage(await rasterise(picture)), x, y, width, height);
  context.fillStyle = '#2f2a24';
  context.font = '11px sans-serif';
  context.fillText(picture.name, x, y + height + 13);
  x += Math.max(width, 90) + 12;
  tallest = Math.max(tallest, height);
}
writeFileSync(file, canvas.toBuffer('image/png'));
console.log(pictures.length, 'pictures', 'height', Math.round(y + tallest + 26));
