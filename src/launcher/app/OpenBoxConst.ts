/**
 * Builds the names of sound resources and keeps them in constant tables beside the codes of
 * languages and areas. The two helpers run while the object is created, so readers get finished
 * lists of plain strings and no name is put together later. One helper adds the ending to a single
 * name, and the other uses it for a group with a common beginning. Literals in the tables bypass
 * both and are stored exactly as written. `LoadSoundNew` has entries only for some ids, so a
 * lookup with another id gives undefined, although its type promises a list.
 */
const mp3 = (name: string): string => `${name}_mp3`;
/**
 * Joins prefix and name with an underscore, so the prefix must not end with one:
 * `effects('effect_mine', 'boom')` gives `effect_mine_boom_mp3`. The order of the names is kept,
 * and without names the list is empty. For fights, `flatMap` first puts a `_crit` name after each
 * of the five hits, which makes ten sounds, beginning with `effect_hit_bite_mp3` and
 * `effect_hit_bite_crit_mp3`. For the shops of curios, four prefixes with six names each make 24.
 * Names without a common prefix go through `.map(mp3)`, which also passes the index, so a second
 * parameter of `mp3` would receive it.
 */
const effects = (prefix: string, ...names: string[]): string[] => names.map((name) => mp3(`${prefix}_${name}`));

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
      ...effects('effect_hit', 'arrow', 'arrow_crit', 'leaf', 'leaf_crit'),
    ],
    // Fights.
    2: effects('effect_hit', ...['bite', 'ice', 'fire', 'lightning', 'ground'].flatMap((hit) => [hit, `${hit}_crit`])),
    // Ascent to the next realm.
    12: [
      'stage_role_10_mp3',
      'stage_role_11_mp3',
      'stage_role_20_mp3',
      'stage_role_21_mp3',
      'stage_role_30_mp3',
      'stage_role_31_mp3',
    ],
    // Mine.
    204: effects('effect_mine', 'explore', 'boom', 'rocket'),
    // Homeland.
    205: [
      ...effects('effect_homeland', 'drawOpen', 'drawShow', 'pray', 'recycle', 'area'),
      ...['effect_gem_on_mp3', 'effect_homeland_lay', 'effect_homeland_turn'],
    ],
    // Dungeon.
    407: [
      ...effects('effect_dungeon', 'inout', 'boxopen', 'bossrefresh', 'safezoneInout'),
      ...effects('petSoul', 'in_gourd', 'catch_success', 'catch_fail', 'summon_show', 'summon_disappear'),
    ],
    // The square above the clouds.
    409: ['effect_temple_firework_mp3'],
    // Top arena.
    411: ['effect_topArena_promotion_mp3'],
    // Island war.
    412: [
      ...effects('effect_wdbh', 'duizhan', 'blzm', 'upgrade'),
      ...['10', '11', '20', '21', '30', '31'].map((role) => `bgm_role_${role}_wdbh`),
    ],
    // Rivals' land.
    413: [
      ...effects('effect_crossRival', 'bag', 'transfer', 'line', 'useProp', 'coreDie'),
      ...['attack_artifact_douxiao', 'attack_artifact_douxiao_crit'],
    ],
    // Horse race.
    415: effects(
      'horseRace',
      'deal',
      'cardUp',
      'cardDown',
      'gainCard',
      'revealCard',
      'speedUpNormal',
      'whipSpeedup',
      'slowdown',
    ),
    // Fishing, and the log of the ship.
    504: [...effects('fish', 'paogan', 'shougan', 'xiaoyu', 'dayu', 'jinyulou', 'yucaolaixi'), 'effect_gem_full_mp3'],
    5084: ['fish_shiplog_mp3'],
    // Gems.
    509: ['effect_gem_on_mp3', 'effect_gem_full_mp3'],
    // Heroes.
    511: ['effect_valhalla_25summon', 'effect_valhalla_legend', 'effect_homeland_pray', 'effect_gem_on'].map(mp3),
    // Curios and their shops.
    513: ['effect_curios_drawGet_mp3'],
    5134: ['stall', 'antiques', 'wonders', 'tower'].flatMap((shop) =>
      effects(`effect_${shop}`, 'enter', 'draw', 'great1', 'great2', 'twice', 'anew'),
    ),
    // Elves.
    514: effects('elf', 'callRotate', 'callOpen'),
    5144: effects('elf', 'callRotate', 'callOpen'),
    // Auction house.
    601: ['auction_come_mp3', 'auction_sell_1_mp3', 'auction_sell_2_mp3'],
    // Souls of pets.
    2060: ['petSoul_star_success_mp3', 'petSoul_star_fail_mp3', 'effect_homeland_pray_mp3'],
    // Team fight.
    4104: [...effects('effect_tf', 'battleStart', 'setHero', 'match'), 'effect_hit_1_mp3', 'pet_gain_mp3'],
    // Games of the square: blocks, miner, merge tower defence, treasure search, flight.
    5201: effects(
      'wood',
      'select_block',
      'set_holder',
      'set_block',
      'block_misplacing',
      'clear_1',
      'clear_2',
      'clear_3',
      'praise',
    ),
    5211: effects('hdmz', 'hit', 'boom', 'gain'),
    5221: [
      ...effects('synthTower', 'attack', 'bloodminus', 'blood', 'lose'),
      'pet_gain_mp3',
      'effect_curios_drawGet_mp3',
    ],
    5231: effects('effect_temple_mlgb', 'click', 'remove', 'recall', 'refresh'),
    5241: effects('effect_temple_yjcf', '321', 'tap', 'press', 'prop', 'score', 'crash'),
    // Games of the hub.
    5300: [
      'effect_knife_kill',
      'effect_heropath_hit',
      'effect_relation_right',
      'effect_relation_wrong',
      'effect_exorcise_throw',
      'effect_gem_on',
    ].map(mp3),
    // Events: eggs, costumes, hunt, new year, mooncakes, snowmen.
    10010: ['activity38_light', 'activity38_curtain', 'effect_attack_1_d'].map(mp3),
    10020: ['activity40_redCard_mp3'],
    10030: effects('activity41', 'open', 'openDown'),
    10040: [
      ...effects('activity43', 'roll', 'shake', 'shakeOpen'),
      ...effects('activity44', 'refresh', 'open_1', 'open_2', 'attack'),
    ],
    10050: ['effect_mooncakeSuccessful_mp3', 'effect_homeland_pray_mp3'],
    10060: ['activity54_lottery', 'effect_mooncakeSuccessful', 'effect_gem_on'].map(mp3),
    // List of limited-time activities.
    904001: ['Sound_iconopen_mp3'],
  } as Record<number, string[]>,
  MapBgmList: [1, 2, 3, 4, 5, 6].map((n) => `mapBgm00${n}_mp3`),
};
