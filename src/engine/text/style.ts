/** The style of a piece of text. Missing values are taken from the label. */
export interface TextStyle {
  size?: number;
  textColor?: number;
  /** Width of the outline in pixels. */
  stroke?: number;
  strokeColor?: number;
  bold?: boolean;
  italic?: boolean;
  underline?: boolean;
  fontFamily?: string;
  /** Target of the link. A tap sends it in `TextEvent.LINK`. */
  href?: string;
}

export interface TextRun {
  text: string;
  style?: TextStyle;
}

export type FullStyle = Required<Omit<TextStyle, 'href'>> & { href?: string };

export const fontOf = (style: FullStyle): string =>
  `${style.italic ? 'italic ' : ''}${style.bold ? 'bold ' : ''}${style.size}px ${style.fontFamily}`;
