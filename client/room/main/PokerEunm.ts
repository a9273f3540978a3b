/** Suffix of a suit's picture names. */
export const Pattern = {
  FangKuai: 'g1',
  MeiHua: 'g2',
  HongTao: 'g3',
  HeiTao: 'g4',
  /** A wild card, shown with the figure that it stands for. */
  LaiZi: 'g5',
} as const;

/** Suffix of a figure's picture names. Jokers and wild cards have none. */
export const PatternColor = {
  Red: '1',
  Black: '2',
} as const;
