/** Cells that a search still has to examine, the cheapest one last. */
export class OpenList<Cell extends { readonly FValue: number }> {
  private readonly cells: Cell[] = [];

  clear(): void {
    this.cells.length = 0;
  }

  /** Among equal costs, the newest cell comes first. */
  add(cell: Cell): void {
    const { cells } = this;
    let [from, to] = [0, cells.length];
    while (from < to) {
      const middle = (from + to) >> 1;
      if (cells[middle].FValue >= cell.FValue) from = middle + 1;
      else to = middle;
    }
    cells.splice(from, 0, cell);
  }

  /** Call this before changing the cost of a listed cell, then add it again. */
  remove(cell: Cell): void {
    this.cells.splice(this.cells.indexOf(cell), 1);
  }

  take(): Cell | undefined {
    return this.cells.pop();
  }
}
