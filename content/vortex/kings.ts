/** Fish that count for the fish-king contest. `shape` is an index of `shapes`; `coat` has the colours of body, belly, fins and marks. */
export const KINGS = [
  {
    id: 5411,
    called: '玄冰鱼王',
    says: '冰湖之主，千年才浮上来一次',
    minKg: 12,
    shape: 9,
    coat: ['#8fc8ee', '#f2fbff', '#4f86c4', '#d4f0ff'],
  },
  {
    id: 5412,
    called: '赤珊鱼王',
    says: '礁湾之主，吞吐间潮水涨落',
    minKg: 15,
    shape: 1,
    coat: ['#f47a5c', '#fff0d0', '#c4483a', '#ffd27a'],
  },
  {
    id: 5413,
    called: '碧桃鱼王',
    says: '春江之主，游过之处落花成阵',
    minKg: 18,
    shape: 2,
    coat: ['#f4a6c4', '#fff4f8', '#6fb86a', '#ffe0ea'],
  },
  {
    id: 5414,
    called: '金枫鱼王',
    says: '秋水之主，摆尾便是一阵西风',
    minKg: 20,
    shape: 7,
    coat: ['#e8943a', '#fff0c8', '#b4482c', '#ffd85a'],
  },
] as const;
