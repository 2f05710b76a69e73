/** The flags that a guild can choose: their character and colours. */
export const flags = [
  { name: 'guild_flag_1', word: '云', cloth: '#4b9585', trim: '#e2bd6a' },
  { name: 'guild_flag_2', word: '剑', cloth: '#40607f', trim: '#d9e2e8' },
  { name: 'guild_flag_3', word: '雨', cloth: '#5f8fb5', trim: '#f3e3b6' },
  { name: 'guild_flag_4', word: '花', cloth: '#c7718d', trim: '#fbe6c4' },
  { name: 'guild_flag_5', word: '海', cloth: '#2f7f8f', trim: '#a9e0d4' },
  { name: 'guild_flag_6', word: '竹', cloth: '#6c9a4c', trim: '#f0e2a8' },
  { name: 'guild_flag_7', word: '火', cloth: '#c5523f', trim: '#f6c25f' },
  { name: 'guild_flag_8', word: '月', cloth: '#6f5a9b', trim: '#e8dcf6' },
];
