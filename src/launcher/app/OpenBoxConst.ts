/** Languages, server areas and the sounds to load for each scene. */
export const OpenBoxConst = {
  Lang: { Chinese: 'cn', English: 'en', Taiwan: 'tw', Japanese: 'jp', Korean: 'kr' },
  LangDescId: { cn: '简体中文', tw: '繁體中文', en: 'English', jp: '日本語', kr: '한국어' } as Record<string, string>,
  ServerArea: { NorthAmerica: 'na', AsiaPacific: 'ap' },
  LoadingSound: ['bgm_loading_ethereal_mp3'],
  ProLoadSoundNew: [
    'effect_player_mp3',
    'effect_btn_click_1_mp3',
    'effect_getRewards_mp3',
    'effect_thunder_mp3',
    'effect_realmWin_mp3',
    'effect_landGrowup_mp3',
    'effect_attack_crit_1_mp3',
    'effect_attack_crit_2_mp3',
    'effect_attack_1_a_mp3',
    'effect_attack_1_b_mp3',
    'effect_alchemy_mp3',
    'effect_artifactForge_mp3',
    'effect_skill_common_mp3',
    'effect_fate_unlock_mp3',
    'common_levelup_1_mp3',
    'effect_popup_anniversary_mp3',
    'horseRace_countdown_mp3',
  ],
  LoadSound: ['effect_rotate_mp3', 'effect_open_mp3'],
  /** Map or window id → the sound effects to load when it opens. */
  LoadSoundNew: {
    // Home map.
    1: [
      'effect_equip_mp3',
      'effect_itme_drop_mp3',
      'effect_itemPickup_mp3',
      'effect_move_1_mp3',
      'effect_dash_1_2_mp3',
      'common_levelup_2_mp3',
      'effect_formation_enchant_mp3',
    ],
    // Ascent to the next realm.
    12: [
      'stage_role_10_mp3',
      'stage_role_11_mp3',
      'stage_role_20_mp3',
      'stage_role_21_mp3',
      'stage_role_30_mp3',
      'stage_role_31_mp3',
    ],
    // The square above the clouds.
    409: ['effect_temple_firework_mp3'],
    // Fishing.
    504: ['fish_paogan', 'fish_shougan', 'fish_xiaoyu', 'fish_dayu', 'fish_jinyulou'].map((name) => `${name}_mp3`),
    // Auction house.
    601: ['auction_sell_1_mp3', 'auction_sell_2_mp3'],
    // Team fight.
    4104: ['effect_tf_battleStart_mp3', 'effect_tf_setHero_mp3', 'effect_hit_1_mp3'],
    // Merge tower defence.
    5221: ['attack', 'bloodminus', 'blood', 'lose'].map((name) => `synthTower_${name}_mp3`),
    // Treasure search.
    5231: ['click', 'remove', 'recall', 'refresh'].map((name) => `effect_temple_mlgb_${name}_mp3`),
    // List of limited-time activities.
    904001: ['Sound_iconopen_mp3'],
  } as Record<number, string[]>,
  MapBgmList: [1, 2, 3, 4, 5, 6].map((n) => `mapBgm00${n}_mp3`),
};
