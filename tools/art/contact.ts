// Draws all pictures whose names match a pattern next to each other: tools/art/contact.ts PATTERN FILE [ZOOM]
import { writeFileSync } from 'node:fs';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { allPictures } from '../../content/art';
import { rasterise } from './rasterise';

/**
 * Without arguments, the pattern matches any name with at least one character. The pattern is a
 * regular expression.
 */
const [pattern = '.', file = 'contact.png', zoom = '1'] = process.argv.slice(2);
const WIDTH = 1400;
const LETTERS = 7;

let x = 10;
let y = 10;
let tallest = 0;
const places = allPictures
  .filter((picture) => new RegExp(pattern).test(picture.name))
  .map((picture) => {
    // The zoom is a wish, limited so that a picture stays within 680 by 600. With zoom 2, a
    // picture of 500 by 100 is scaled by 1.36 to 680 by 136.
    const scale = Math.min(+zoom, 680 / picture.width, 600 / picture.height);
    const [width, height] = [picture.width * scale, picture.height * scale];
    const room = Math.max(width, picture.name.length * LETTERS) + 12;
    if (x + room > WIDTH) {
      x = 10;
      y += tallest + 26;
      tallest = 0;
    }
    // Keeps the position before x moves on. The callback changes x, y and tallest, so the pictures
    // must be placed in order.
    const place = { picture, x, y, width, height };
    x += room;
    tallest = Math.max(tallest, height);
    return place;
  });

/**
 * The height is known only after the last picture is placed. The extra 26 px hold the names of the
 * last row.
 */
const canvas = createCanvas(WIDTH, Math.round(y + tallest + 26));
const context = canvas.getContext('2d');
context.fillStyle = '#efe4ca';
context.fillRect(0, 0, canvas.width, canvas.height);
context.font = '11px sans-serif';
for (const { picture, x, y, width, height } of places) {
  context.drawImage(await loadImage(await rasterise(picture)), x, y, width, height);
  context.fillStyle = '#2f2a24';
  context.fillText(picture.name, x, y + height + 13);
}
writeFileSync(file, canvas.toBuffer('image/png'));
console.log(places.length, 'pictures', file);
