/*
 * Turns the grid and a `TacticalMap` into shapes and labels for the editor. The two grids are
 * drawn independently of the board, while points and connections are built anew from the map on
 * each call. Nothing here changes the map: taps on numbers and marks are passed to the caller's
 * callbacks.
 */
import { Label, type Listener, Shape, type TouchEvent } from '../../../engine';
import {
  COLUMN,
  COLUMNS,
  combs,
  cornersAround,
  LEFT,
  nameOfType,
  type Place,
  PointType,
  placeOfKey,
  ROW,
  ROWS,
  type TacticalMap,
  TOP,
} from './TacticalMap';

/**
 * Fill by point type. Loaded tables may hold other numbers, which `drawPoints` paints black.
 */
const COLORS: Record<number, number> = {
  [PointType.Start]: 0x00ff00,
  [PointType.Skill]: 0x0000ff,
  [PointType.Normal]: 0xff00ff,
  [PointType.Punish]: 0x00ffff,
  [PointType.Empty]: 0xff8000,
};

export function drawRectangles(): Shape {
  const shape = new Shape();
  shape.graphics.lineStyle(3, 0xadd8e6);
  // Inclusive, as 20 columns need 21 lines.
  for (let i = 0; i <= COLUMNS; i++)
    shape.graphics.moveTo(LEFT + i * COLUMN, TOP).lineTo(LEFT + i * COLUMN, TOP + ROWS * ROW);
  for (let i = 0; i <= ROWS; i++)
    shape.graphics.moveTo(LEFT, TOP + i * ROW).lineTo(LEFT + COLUMNS * COLUMN, TOP + i * ROW);
  return shape;
}

export function drawCombs(): Shape {
  const shape = new Shape();
  shape.graphics.lineStyle(2, 0, 0.8).beginFill(0xffffff, 0.6);
  for (const { x, y } of combs) {
    const corners = cornersAround(x, y);
    // Starting at the last corner lets the loop over all six close the outline.
    shape.graphics.moveTo(corners[5].x, corners[5].y);
    for (const corner of corners) shape.graphics.lineTo(corner.x, corner.y);
  }
  shape.graphics.endFill();
  return shape;
}

function label(text: string, size: number, x: number, y: number): Label {
  return Object.assign(new Label(), { text, size, x, y, textColor: 0x000000, stroke: 2, strokeColor: 0xffffff });
}

/** Makes a drawn object react to taps. */
function tappable<Part extends Label | Shape>(part: Part, tapped: () => void): Part {
  const listener: Listener = (event: TouchEvent) => {
    // Keeps the tap from also reaching the objects around the part, where it could count as a tap
    // on the grid.
    event.stopPropagation();
    tapped();
  };
  part.touchEnabled = true;
  part.addClickEvent(listener);
  return part;
}

/** Draws points with their numbers, and connections with a mark in the middle for removing them. */
export function drawPoints(
  { placedPoints, connectionLines }: TacticalMap,
  onId: (label: Label, id: number, place: Place) => void,
  onLine: (start: Place, end: Place) => void,
): (Label | Shape)[] {
  const shape = new Shape();
  // The shared shape comes first, so labels and marks lie above it.
  const parts: (Label | Shape)[] = [shape];
  for (const [key, { id, type }] of placedPoints) {
    const place = placeOfKey(key);
    const { x, y } = place;
    shape.graphics
      .beginFill(COLORS[type] ?? 0)
      .drawCircle(x, y, 15)
      .endFill();
    const number = label(String(id), 20, x + 20, y - 25);
    number.bold = true;
    parts.push(
      tappable(number, () => onId(number, id, place)),
      label(nameOfType(type), 16, x + 20, y + 5),
    );
  }
  // Set after the circles, which therefore have no outline.
  shape.graphics.lineStyle(3, 0xff0000, 0.8);
  for (const { start, end } of connectionLines) {
    shape.graphics.moveTo(start.x, start.y).lineTo(end.x, end.y);
    // A shape of its own for each line, so that a tap tells which one is meant.
    const mark = new Shape();
    mark.graphics
      .beginFill(0xff0000, 0.3)
      .drawCircle(Math.round((start.x + end.x) / 2), Math.round((start.y + end.y) / 2), 8)
      .endFill();
    parts.push(tappable(mark, () => onLine(start, end)));
  }
  return parts;
}
