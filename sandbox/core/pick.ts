/** Picks an item with a probability proportional to its weight. */
export function pick<Item>(
  random: () => number,
  items: readonly Item[],
  weightOf: (item: Item) => number = () => 1,
): Item {
  let left = random() * items.reduce((sum, item) => sum + weightOf(item), 0);
  const chosen = items.find((item) => {
    left -= weightOf(item);
    return left < 0;
  });
  return chosen ?? items[items.length - 1];
}
