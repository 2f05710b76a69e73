/*
 * Selects the picture of the icon by putting the quality into its name.
 */
import { Component } from '../../../engine';

export interface QualityIcon extends QualityIconSkin {}

/** Icon of a quality. */
export class QualityIcon extends Component {
  set quality(value: number) {
    this.icon.source = `common_bm_quality_${value}`;
  }
}
