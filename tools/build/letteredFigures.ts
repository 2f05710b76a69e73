import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { figureFor, figureNames } from '../../content/rigs';
import type { Figure } from '../../content/rigs/figure';
import { digest, kept, versionOf, withImports } from '../cache';
import { drawParts, packPage } from '../rigs/drawing';
import { inTraditionalLetters } from './lettering';

type Translate = (text: string) => string;

const drawer = versionOf('tools/rigs/drawing.ts', 'tools/build/lettering.ts', 'tools/build/letteredFigures.ts');

/** Returns a figure with traditional words, or undefined if its words look the same. */
function translated(figure: Figure, traditional: Translate): Figure | undefined {
  const svgs = figure.parts.map(({ svg }) => inTraditionalLetters(svg, traditional));
  if (!svgs.some(Boolean)) return undefined;
  return { ...figure, parts: figure.parts.map((part, i) => ({ ...part, svg: svgs[i] ?? part.svg })) };
}

function resized(canvas: Canvas, { width, height }: Canvas): Canvas {
  const fitting = createCanvas(width, height);
  fitting.getContext('2d').drawImage(canvas, 0, 0, width, height);
  return fitting;
}

/** Draws a figure with traditional words. Each part keeps its size, so that the skeleton and the atlas fit both pictures. */
async function draw(name: string, traditional: Translate): Promise<Buffer> {
  const figure = figureFor(name);
  const [usual, other] = await Promise.all([drawParts(figure), drawParts(translated(figure, traditional)!)]);
  const parts = usual.map((drawn, i) => ({ ...drawn, canvas: resized(other[i].canvas, drawn.canvas) }));
  return packPage(`${name}.png`, parts).png;
}

/** Returns the pictures of all figures whose words look different in traditional Chinese, by name. */
export async function letteredFigures(traditional: Translate): Promise<[name: string, png: Buffer][]> {
  const find = (): [string, string][] =>
    figureNames.flatMap((name) => {
      const figure = translated(figureFor(name), traditional);
      return figure ? [[name, digest(drawer, JSON.stringify(figure.parts.map(({ svg }) => svg)))]] : [];
    });
  const version = digest(drawer, versionOf(...withImports('content/rigs/index.ts')));
  const found: [string, string][] = JSON.parse(
    String(await kept('lettered', version, () => Buffer.from(JSON.stringify(find())))),
  );
  return Promise.all(
    found.map(async ([name, look]) => [name, await kept(`lettered/${name}`, look, () => draw(name, traditional))]),
  );
}
