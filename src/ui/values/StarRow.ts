import { Group, HorizontalLayout, Image } from '../../engine';
import { starKinds } from './stars';

/** Shows an upgrade level as stars. */
export class StarRow extends Group {
  /** Prefix of the picture names. The star type follows. */
  prefix = 'star_';
  /** Size of a star in px. */
  starSize = 32;
  /** Number of stars in the row, lit or empty. */
  places = 5;
  private count = 0;

  constructor() {
    super();
    const layout = new HorizontalLayout();
    layout.gap = 2;
    this.layout = layout;
  }

  get star(): number {
    return this.count;
  }

  set star(value: number) {
    this.count = value;
    while (this.children.length > this.places) this.removeChildAt(this.places);
    for (const [i, kind] of starKinds(value, this.places).entries()) {
      const image = (this.children[i] as Image | undefined) ?? this.addChild(new Image());
      image.source = this.prefix + kind;
      image.width = image.height = this.starSize;
    }
  }
}
